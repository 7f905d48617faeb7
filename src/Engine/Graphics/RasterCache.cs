using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The pixels of a drawing that is painted again and again as it is: because it moves, fades, or lies under something that does.
/// Without a graphics card, its curves, shadows and masks cost many times what a copy of their pixels does.
/// </summary>
sealed class RasterCache : IDisposable
{
    /// <summary>What is painted fewer times than this is not worth keeping; what has more pixels, not worth the memory.</summary>
    const int Repeats = 3, MostPixels = 256 * 1024;

    /// <summary>What appears together would all fall due in one frame. After so many pixels, the rest waits for the next.</summary>
    const int PixelsAFrame = 64 * 1024;

    /// <summary>How far pixels can be shrunk before they flicker, and enlarged before they blur.</summary>
    const float LeastStretch = 0.45f, MostStretch = 1.6f;

    static readonly SKSamplingOptions between = new(SKFilterMode.Linear);

    static (int Frame, int Pixels) work;

    SKImage? image;
    int digest, paints;
    bool wasStretched;

    /// <summary>From the drawing's origin to the corner of its pixels.</summary>
    SKPoint corner;

    public static bool IsWorthwhile => Display.Current is { PaintsItself: true };

    /// <summary>Counts a painting. True once, when the same has come often enough and should be handed to <see cref="Keep"/>.</summary>
    /// <param name="look">A digest of all that the pixels depend on.</param>
    /// <param name="atOnce">It is known to come again.</param>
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

    /// <param name="paint">Paints the drawing, moved by so many pixels.</param>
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

    /// <summary>False when nothing is kept. The pixels move in whole steps, and so stay sharp.</summary>
    public bool TryDraw(SKCanvas canvas, SKPoint origin, SKPaint? fading = null)
    {
        if (image is null)
            return false;
        canvas.ResetMatrix();
        canvas.DrawImage(image, MathF.Round(origin.X + corner.X), MathF.Round(origin.Y + corner.Y), SKSamplingOptions.Default, fading);
        return true;
    }

    /// <summary>Draws what is kept so many times as large. False when nothing is, or it would look poor.</summary>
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
