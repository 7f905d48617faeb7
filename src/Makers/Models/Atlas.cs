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

    readonly Skyline places = new(width, 2 * Gap);

    /// <summary>Where each picture lies, with the gap around it.</summary>
    readonly List<SKRectI> painted = [];

    public Region Paint(int across, int down, Action<SKCanvas> draw)
    {
        var (left, top) = places.Place(across + 2 * Gap, down + 2 * Gap);
        if (top + down + 2 * Gap > height)
            throw new InvalidOperationException($"The atlas of {width} × {height} is full: paint fewer or smaller pictures.");
        painted.Add(SKRectI.Create(left, top, across + 2 * Gap, down + 2 * Gap));
        var (x, y) = (left + Gap, top + Gap);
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

    public SKImage Snapshot() => surface.Snapshot();

    /// <summary>
    /// Lays all pictures once more, the highest first, into the smallest texture that holds them. Whoever draws the model keeps
    /// every pixel of it in memory.
    /// </summary>
    /// <param name="move">Where a texture coordinate of this atlas has gone.</param>
    public SKImage Tighten(out Func<Vector2, Vector2> move)
    {
        List<SKRectI> from =
            [.. painted.OrderByDescending(static picture => picture.Height).ThenByDescending(static picture => picture.Width)];
        var narrowest = from.Max(static picture => picture.Width);
        var (size, to) = Enumerable.Range(0, (width - narrowest) / (2 * Gap) + 1).Select(cell => Lay(from, width - cell * 2 * Gap))
            .MinBy(static layout => layout.Size.Width * layout.Size.Height);
        using var tight = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var all = surface.Snapshot();
        foreach (var (old, place) in from.Zip(to))
            tight.Canvas.DrawImage(all, old, SKRect.Create(place.X, place.Y, old.Width, old.Height),
                new SKSamplingOptions(SKFilterMode.Nearest));
        move = uv =>
        {
            var pixel = uv * new Vector2(width, height);
            var picture = from.FindIndex(old => old.Left <= pixel.X && pixel.X < old.Right && old.Top <= pixel.Y && pixel.Y < old.Bottom);
            if (picture < 0)
                throw new InvalidOperationException($"The texture coordinate {uv} lies in none of the model's pictures.");
            return (pixel + new Vector2(to[picture].X - from[picture].Left, to[picture].Y - from[picture].Top))
                / new Vector2(size.Width, size.Height);
        };
        return tight.Snapshot();
    }

    static (SKSizeI Size, List<SKPointI> Places) Lay(List<SKRectI> pictures, int width)
    {
        var skyline = new Skyline(width, 2 * Gap);
        List<SKPointI> places = [];
        foreach (var picture in pictures)
        {
            var (x, y) = skyline.Place(picture.Width, picture.Height);
            places.Add(new(x, y));
        }
        // Every level must have whole pixels.
        var height = pictures.Zip(places, static (picture, place) => place.Y + picture.Height).Max();
        return (new(width, (height + Gap - 1) / Gap * Gap), places);
    }

    public void Dispose() => surface.Dispose();
}

/// <summary>A part of the atlas, in shares of its size.</summary>
public readonly record struct Region(float Left, float Top, float Width, float Height)
{
    public Vector2 At(Vector2 uv) => new(Left + uv.X * Width, Top + uv.Y * Height);
}
