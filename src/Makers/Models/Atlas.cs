using System.Numerics;
using SkiaSharp;

namespace Nerith.Makers.Models;

/// <summary>
/// The one painted picture of a model. Painters draw into a box from (0, 0) to the size that they ask for.
/// </summary>
public sealed class Atlas(int width, int height) : IDisposable
{
    /// <summary>How often the picture can be halved before neighbours bleed into each other.</summary>
    public const int Halvings = 3;

    const int Gap = 1 << Halvings;

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    // How far down each column of cells is taken; a picture goes where it ends highest.
    readonly int[] taken = new int[width / (2 * Gap)];

    public Region Paint(int across, int down, Action<SKCanvas> draw)
    {
        var (x, y) = OriginOf(across + 2 * Gap, down + 2 * Gap);
        using var tile = SKSurface.Create(new SKImageInfo(across, down, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(tile.Canvas);
        using var image = tile.Snapshot();
        // The edge pixels are repeated in the gap.
        var canvas = surface.Canvas;
        for (var ring = Gap; ring >= 0; ring--)
            canvas.DrawImage(image, new SKRect(x - ring, y - ring, x + across + ring, y + down + ring),
                new SKSamplingOptions(SKFilterMode.Nearest));
        return new Region((float)x / width, (float)y / height, (float)across / width, (float)down / height);
    }

    public Region Fill(SKColor colour) => Paint(8, 8, canvas => canvas.Clear(colour));

    (int X, int Y) OriginOf(int across, int down)
    {
        var cells = (across + 2 * Gap - 1) / (2 * Gap);
        var (top, first) = Enumerable.Range(0, taken.Length - cells + 1).Min(cell => (taken.Skip(cell).Take(cells).Max(), cell));
        if (top + down > height)
            throw new InvalidOperationException($"The atlas of {width} × {height} is full: paint fewer or smaller pictures.");
        taken.AsSpan(first, cells).Fill(top + down);
        return (first * 2 * Gap + Gap, top + Gap);
    }

    public SKImage Snapshot() => surface.Snapshot();

    public void Dispose() => surface.Dispose();
}

/// <summary>A part of the atlas, in shares of its size.</summary>
public readonly record struct Region(float Left, float Top, float Width, float Height)
{
    public Vector2 At(Vector2 uv) => new(Left + uv.X * Width, Top + uv.Y * Height);
}
