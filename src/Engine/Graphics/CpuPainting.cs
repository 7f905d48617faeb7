using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A picture that Skia paints on the processor, where there is no graphics card. That takes a fifth of the time that it
/// would take through OpenGL, compiles nothing, and lets all processors paint bands of the picture while the game's
/// thread goes on.
/// </summary>
sealed partial class CpuPainting : IDisposable
{
    /// <summary>Rows of pixels that one thread paints at a time.</summary>
    const int Band = 32;

    /// <param name="Ground">
    /// The recording of the ground below the drawing, which is painted first and kept; 0 where it has not changed.
    /// </param>
    readonly record struct Part(IntPtr Ground, IntPtr Drawing, SKRectI Area);

    readonly record struct Tile(int Part, int Top);

    readonly SKPictureRecorder recorder = new();
    readonly List<Part> parts = [];
    readonly List<Tile> tiles = [];
    readonly SharedWork painting;
    readonly ConcurrentBag<SKSurface> onPixels = [], onGround = [];
    SKBitmap? pixels, ground;
    bool isOnGround;

    public CpuPainting() => painting = new(number => Paint(tiles[number]));

    /// <summary>The part of the drawing that is painted, in the drawing's pixels.</summary>
    public SKRectI Area { get; private set; }

    public bool IsPainting => !painting.IsDone;

    /// <summary>Chooses the part of the drawing that is painted. Another part than before loses all pixels.</summary>
    public void Show(SKRectI area)
    {
        if (area == Area)
            return;
        Dispose();
        pixels = PictureMemory.Take(area.Width, area.Height);
        Area = area;
    }

    /// <summary>Starts to paint some places again. The last painting must have been finished.</summary>
    /// <param name="draw">Draws what touches a place. It is called before this returns; the pixels follow.</param>
    /// <param name="drawGround">Draws the ground: what lies below the drawing and may stay as it is for a while.</param>
    /// <param name="isNewGround">Whether the ground of a place must be drawn now; elsewhere its pixels are kept.</param>
    /// <param name="isUrgent">False when nobody waits for the painting yet.</param>
    public void Start(IReadOnlyList<SKRect> areas, Action<SKCanvas, SKRect> draw,
        Action<SKCanvas, SKRect>? drawGround = null, Predicate<SKRect>? isNewGround = null, bool isUrgent = true)
    {
        isOnGround = drawGround is not null;
        if (isOnGround)
            ground ??= PictureMemory.Take(Area.Width, Area.Height);
        try
        {
            for (var i = 0; i < areas.Count; i++)
            {
                var area = areas[i];
                // An element that begins to grow, or has left the picture, covers no pixels.
                var seen = SKRectI.Intersect(SKRectI.Ceiling(area, outwards: true), Area);
                if (seen.Width <= 0 || seen.Height <= 0)
                    continue;
                var part = new Part(isNewGround?.Invoke(area) == true ? Record(drawGround!, area) : 0,
                    Record(draw, area), seen);
                for (var top = part.Area.Top; top < part.Area.Bottom; top += Band)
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
        painting.Start(tiles.Count, isUrgent);
    }

    /// <summary>Returns when everything is painted that was started.</summary>
    /// <param name="take">Receives each place that was painted, and the address of its first pixel.</param>
    public void Finish(Action<SKRectI, IntPtr>? take = null)
    {
        if (parts.Count == 0)
            return;
        painting.Finish();
        foreach (var (_, _, area) in parts)
            take?.Invoke(area, AddressOf(pixels!, area.Left, area.Top));
        Clear();
    }

    /// <summary>The painted picture. It shares the pixels.</summary>
    public SKImage ToImage() => SKImage.FromPixels(pixels!.PeekPixels());

    /// <summary>Releases the memory of the ground.</summary>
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
            if (part.Ground != 0)
                Release(part.Ground);
            Release(part.Drawing);
        }
        parts.Clear();
        tiles.Clear();
    }

    /// <returns>The recording without an SKPicture around it, which would leave garbage in every frame.</returns>
    IntPtr Record(Action<SKCanvas, SKRect> draw, SKRect area)
    {
        // With a search tree, a band draws only what touches it.
        draw(recorder.BeginRecording(area, true), area);
        return EndRecording(recorder.Handle);
    }

    void Paint(Tile tile)
    {
        var (below, drawing, area) = parts[tile.Part];
        var band = area with { Top = tile.Top, Bottom = Math.Min(tile.Top + Band, area.Bottom) };
        if (below != 0)
            Paint(ground!, onGround, band, below);
        if (isOnGround)
            for (var y = band.Top; y < band.Bottom; y++)
                Row(ground!, band, y).CopyTo(Row(pixels!, band, y));
        Paint(pixels!, onPixels, band, drawing, clears: !isOnGround);
    }

    /// <param name="surfaces">
    /// The target's surfaces that no thread is using. Making one leaves a kilobyte of garbage.
    /// </param>
    void Paint(SKBitmap target, ConcurrentBag<SKSurface> surfaces, SKRectI band, IntPtr drawing, bool clears = true)
    {
        if (!surfaces.TryTake(out var surface))
            surface = SKSurface.Create(target.Info, target.GetPixels(), target.RowBytes);
        var canvas = surface.Canvas;
        canvas.Save();
        canvas.Translate(-Area.Left, -Area.Top);
        canvas.ClipRect(band);
        if (clears)
            canvas.Clear();
        Draw(canvas.Handle, drawing, 0, 0);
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

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_recorder_end_recording")]
    private static partial IntPtr EndRecording(IntPtr recorder);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_picture")]
    private static partial void Draw(IntPtr canvas, IntPtr recording, IntPtr matrix, IntPtr paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_unref")]
    private static partial void Release(IntPtr recording);
}
