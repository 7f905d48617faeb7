using System.Collections.Concurrent;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A picture that Skia's own code paints, where there is no graphics card. It needs a fifth of the time that it takes through
/// OpenGL, compiles nothing, and lets every processor paint a few rows while the game's thread goes on.
/// </summary>
sealed class CpuPainting : IDisposable
{
    /// <summary>Rows that one thread paints at a time.</summary>
    const int Band = 32;

    /// <param name="Ground">Is painted first, and kept.</param>
    readonly record struct Part(SKPicture? Ground, SKPicture Drawing, SKRectI Place);

    readonly record struct Tile(int Part, int Top);

    readonly SKPictureRecorder recorder = new();
    readonly List<Part> parts = [];
    readonly List<Tile> tiles = [];
    readonly SharedWork painting;
    readonly ConcurrentBag<SKSurface> onPixels = [], onGround = [];
    SKBitmap? pixels, ground;
    bool isOnGround;

    public CpuPainting() => painting = new(number => Paint(tiles[number]));

    /// <summary>What it shows of the drawing's space.</summary>
    public SKRectI Area { get; private set; }

    public bool IsPainting => !painting.IsDone;

    /// <summary>Chooses the part of the drawing's space. What was painted of another one is lost.</summary>
    public void Show(SKRectI area)
    {
        if (area == Area)
            return;
        Dispose();
        pixels = PictureMemory.Take(area.Width, area.Height);
        Area = area;
    }

    /// <summary>Paints some places anew. The last painting must have been finished.</summary>
    /// <param name="draw">Draws what touches a place. It is called before this returns; the pixels follow.</param>
    /// <param name="drawGround">Draws what lies below that and may stay as it is for a while.</param>
    /// <param name="isNewGround">Whether a place wants that drawn now; elsewhere it is what it was.</param>
    /// <param name="isBeside">Nobody waits for it yet.</param>
    public void Start(IReadOnlyList<SKRect> places, Action<SKCanvas, SKRect> draw,
        Action<SKCanvas, SKRect>? drawGround = null, Predicate<SKRect>? isNewGround = null, bool isBeside = false)
    {
        isOnGround = drawGround is not null;
        if (isOnGround)
            ground ??= PictureMemory.Take(Area.Width, Area.Height);
        try
        {
            foreach (var place in places)
            {
                // What grows out of a point, or has left the picture, has no pixels yet.
                var seen = SKRectI.Intersect(SKRectI.Ceiling(place, outwards: true), Area);
                if (seen.Width <= 0 || seen.Height <= 0)
                    continue;
                var part = new Part(isNewGround?.Invoke(place) == true ? Record(drawGround!, place) : null, Record(draw, place), seen);
                for (var top = part.Place.Top; top < part.Place.Bottom; top += Band)
                    tiles.Add(new(parts.Count, top));
                parts.Add(part);
            }
        }
        catch
        {
            // Nobody will paint what was recorded, so there is nothing to finish.
            Clear();
            throw;
        }
        painting.Start(tiles.Count, isBeside);
    }

    /// <summary>Returns when all is painted that was started.</summary>
    /// <param name="take">Is handed each place that was painted anew, and its first pixel.</param>
    public void Finish(Action<SKRectI, IntPtr>? take = null)
    {
        if (parts.Count == 0)
            return;
        painting.Finish();
        foreach (var (_, _, place) in parts)
            take?.Invoke(place, AddressOf(pixels!, place.Left, place.Top));
        Clear();
    }

    /// <summary>The painted picture, which shares the pixels.</summary>
    public SKImage ToImage() => SKImage.FromPixels(pixels!.PeekPixels());

    /// <summary>Gives the ground's memory back.</summary>
    public void ForgetGround()
    {
        Finish();
        Forget(onGround);
        ground?.Dispose();
        ground = null;
    }

    public void Dispose()
    {
        ForgetGround();
        Forget(onPixels);
        pixels?.Dispose();
        pixels = null;
        Area = SKRectI.Empty;
    }

    void Clear()
    {
        foreach (var part in parts)
        {
            part.Ground?.Dispose();
            part.Drawing.Dispose();
        }
        parts.Clear();
        tiles.Clear();
    }

    SKPicture Record(Action<SKCanvas, SKRect> draw, SKRect place)
    {
        // With a search tree, a band looks only at what touches it.
        draw(recorder.BeginRecording(place, true), place);
        return recorder.EndRecording();
    }

    void Paint(Tile tile)
    {
        var (below, drawing, place) = parts[tile.Part];
        var band = place with { Top = tile.Top, Bottom = Math.Min(tile.Top + Band, place.Bottom) };
        if (below is not null)
            Paint(ground!, onGround, band, below);
        if (isOnGround)
            for (var y = band.Top; y < band.Bottom; y++)
                Row(ground!, band, y).CopyTo(Row(pixels!, band, y));
        Paint(pixels!, onPixels, band, drawing, clears: !isOnGround);
    }

    /// <param name="surfaces">Those of the target that no thread paints on now. To make one leaves a kilobyte of garbage.</param>
    void Paint(SKBitmap target, ConcurrentBag<SKSurface> surfaces, SKRectI band, SKPicture drawing, bool clears = true)
    {
        if (!surfaces.TryTake(out var surface))
            surface = SKSurface.Create(target.Info, target.GetPixels(), target.RowBytes);
        var canvas = surface.Canvas;
        canvas.Save();
        canvas.Translate(-Area.Left, -Area.Top);
        canvas.ClipRect(band);
        if (clears)
            canvas.Clear();
        canvas.DrawPicture(drawing);
        canvas.Restore();
        surfaces.Add(surface);
    }

    static void Forget(ConcurrentBag<SKSurface> surfaces)
    {
        while (surfaces.TryTake(out var surface))
            surface.Dispose();
    }

    unsafe Span<uint> Row(SKBitmap bitmap, SKRectI band, int y) => new((void*)AddressOf(bitmap, band.Left, y), band.Width);

    IntPtr AddressOf(SKBitmap bitmap, int x, int y) => bitmap.GetAddress(x - Area.Left, y - Area.Top);
}
