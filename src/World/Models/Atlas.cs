using System.Numerics;
using SkiaSharp;

namespace Nerith.World.Models;

/// <summary>A part of the atlas, in shares of its size.</summary>
public readonly record struct Region(float Left, float Top, float Width, float Height)
{
    public Vector2 At(Vector2 uv) => new(Left + uv.X * Width, Top + uv.Y * Height);
}

/// <summary>The one painted picture of a model. Painters draw into a box from (0, 0) to the size that they ask for.</summary>
public sealed class Atlas(int size) : IDisposable
{
    // Neighbours must not bleed into each other when the picture is drawn small.
    const int Gap = 4;

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
    int x = Gap, y = Gap, rowHeight;

    public int Size => size;

    public Region Paint(int width, int height, Action<SKCanvas> draw)
    {
        if (x + width + Gap > size)
            (x, y, rowHeight) = (Gap, y + rowHeight + 2 * Gap, 0);
        if (y + height + Gap > size)
            throw new InvalidOperationException($"The atlas of {size} × {size} is full: paint fewer or smaller pictures.");
        using var tile = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(tile.Canvas);
        using var image = tile.Snapshot();
        // Its edge pixels are drawn on into the gap.
        var canvas = surface.Canvas;
        for (var ring = Gap; ring >= 0; ring--)
            canvas.DrawImage(image, new SKRect(x - ring, y - ring, x + width + ring, y + height + ring), new SKSamplingOptions(SKFilterMode.Nearest));
        var region = new Region((float)x / size, (float)y / size, (float)width / size, (float)height / size);
        x += width + 2 * Gap;
        rowHeight = Math.Max(rowHeight, height);
        return region;
    }

    public SKImage Snapshot() => surface.Snapshot();

    public void Dispose() => surface.Dispose();
}
