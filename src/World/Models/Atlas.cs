using System.Numerics;
using SkiaSharp;

namespace Nerith.World.Models;

/// <summary>A part of the atlas, in shares of its size.</summary>
public readonly record struct Region(float Left, float Top, float Width, float Height)
{
    public Vector2 At(Vector2 uv) => new(Left + uv.X * Width, Top + uv.Y * Height);
}

/// <summary>The one painted picture of a model. Painters draw into a box from (0, 0) to the size that they ask for.</summary>
public sealed class Atlas(int width, int height) : IDisposable
{
    // Neighbours must not bleed into each other when the picture is drawn small.
    const int Gap = 4;

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
    int x = Gap, y = Gap, rowHeight;

    public Region Paint(int across, int down, Action<SKCanvas> draw)
    {
        if (x + across + Gap > width)
            (x, y, rowHeight) = (Gap, y + rowHeight + 2 * Gap, 0);
        if (y + down + Gap > height)
            throw new InvalidOperationException($"The atlas of {width} × {height} is full: paint fewer or smaller pictures.");
        using var tile = SKSurface.Create(new SKImageInfo(across, down, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(tile.Canvas);
        using var image = tile.Snapshot();
        // Its edge pixels are drawn on into the gap.
        var canvas = surface.Canvas;
        for (var ring = Gap; ring >= 0; ring--)
            canvas.DrawImage(image, new SKRect(x - ring, y - ring, x + across + ring, y + down + ring), new SKSamplingOptions(SKFilterMode.Nearest));
        var region = new Region((float)x / width, (float)y / height, (float)across / width, (float)down / height);
        x += across + 2 * Gap;
        rowHeight = Math.Max(rowHeight, down);
        return region;
    }

    public SKImage Snapshot() => surface.Snapshot();

    public void Dispose() => surface.Dispose();
}
