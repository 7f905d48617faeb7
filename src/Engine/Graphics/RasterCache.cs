using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Keeps the pixels of a drawing that is painted repeatedly without a change: because it moves, fades, or lies under
/// something that does. Without a graphics card, painting curves, shadows and masks takes many times as long as copying
/// pixels.
/// </summary>
sealed class RasterCache : IDisposable
{
    /// <summary>After how many paintings a drawing is kept, and how many pixels it may have at most.</summary>
    const int Repeats = 3, MostPixels = 256 * 1024;

    /// <summary>
    /// How many pixels may be made in one frame. Elements that appear together would otherwise all be due at once.
    /// </summary>
    const int PixelsAFrame = 64 * 1024;

    /// <summary>How far kept pixels may be shrunk before they flicker, and enlarged before they blur.</summary>
    const float LeastStretch = 0.45f, MostStretch = 1.6f;

    static readonly SKSamplingOptions between = new(SKFilterMode.Linear);

    static (int Frame, int Pixels) work;

    SKImage? image;
    int digest, paints;
    bool wasStretched;

    /// <summary>The distance from the drawing's origin to the first of its pixels.</summary>
    SKPoint corner;

    public static bool IsWorthwhile => Display.Current is { PaintsItself: true };

    /// <summary>
    /// Counts a painting. True once, when the same drawing has come often enough and should be handed to <see
    /// cref="Keep"/>.
    /// </summary>
    /// <param name="look">A hash of everything on which the pixels depend.</param>
    /// <param name="atOnce">Whether the drawing is known to come again.</param>
    public bool IsDue(int look, bool atOnce = false)
    {
        if (look != digest)
            Dispose();
        digest = look;
        if (atOnce || wasStretched)
            paints = Math.Max(paints, Repeats - 1);
        wasStretched = false;
        if (work.Frame != Time.Frame)
            work = (Time.Frame, 0);
        if (paints == Repeats - 1 && work.Pixels > PixelsAFrame && !atOnce)
            return false;
        return ++paints == Repeats;
    }

    /// <param name="paint">Paints the drawing, shifted by so many pixels.</param>
    public void Keep(SKRect area, SKPoint origin, Action<SKCanvas, SKPoint> paint)
    {
        var bounds = SKRectI.Ceiling(area, outwards: true);
        if ((long)bounds.Width * bounds.Height is <= 0 or > MostPixels)
            return;
        work.Pixels += bounds.Width * bounds.Height;
        var form = new SKImageInfo(bounds.Width, bounds.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(form);
        surface.Canvas.Clear();
        paint(surface.Canvas, new(-bounds.Left, -bounds.Top));
        image = surface.Snapshot();
        corner = new SKPoint(bounds.Left, bounds.Top) - origin;
    }

    /// <summary>Draws the kept pixels; false if there are none. They move in whole pixels, and so stay sharp.</summary>
    public bool TryDraw(SKCanvas canvas, SKPoint origin, SKPaint? fading = null)
    {
        if (image is null)
            return false;
        canvas.ResetMatrix();
        canvas.DrawImage(image, MathF.Round(origin.X + corner.X), MathF.Round(origin.Y + corner.Y),
            SKSamplingOptions.Default, fading);
        return true;
    }

    /// <summary>Draws the kept pixels at another size. False if there are none, or if they would look poor.</summary>
    public bool TryStretch(SKCanvas canvas, SKPoint origin, float growth, SKPaint? fading)
    {
        if (image is null || growth is not (>= LeastStretch and <= MostStretch))
            return false;
        canvas.SetMatrix(SKMatrix.CreateScaleTranslation(growth, growth, origin.X, origin.Y));
        canvas.DrawImage(image, corner.X, corner.Y, between, fading);
        wasStretched = true;
        return true;
    }

    public void Dispose()
    {
        image?.Dispose();
        image = null;
        paints = 0;
    }
}
