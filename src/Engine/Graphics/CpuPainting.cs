using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Paints parts of a picture where there is no graphics card. Skia's own code needs a fifth of the time that it takes through
/// OpenGL, compiles nothing, and lets every processor paint a few rows while the game's thread goes on.
/// </summary>
sealed class CpuPainting
{
    /// <summary>Rows that one thread paints at a time.</summary>
    const int Band = 32;

    /// <param name="Start">Where its pixels begin, row by row.</param>
    readonly record struct Part(SKPicture Drawing, SKRectI Place, int Start);

    readonly record struct Tile(int Part, int Top);

    readonly SKPictureRecorder recorder = new();
    readonly List<Part> parts = [];
    readonly List<Tile> tiles = [];
    readonly SharedWork painting;
    uint[] pixels = [];

    public CpuPainting() => painting = new(number => Paint(tiles[number]));

    /// <param name="draw">Draws what touches a part. It is called before this returns; the pixels follow.</param>
    public void Start(IReadOnlyList<SKRect> places, Action<SKCanvas, SKRect> draw)
    {
        var length = 0;
        try
        {
            foreach (var place in places)
            {
                // With a search tree, a band looks only at what touches it.
                draw(recorder.BeginRecording(place, true), place);
                var part = new Part(recorder.EndRecording(), SKRectI.Ceiling(place, outwards: true), length);
                for (var top = part.Place.Top; top < part.Place.Bottom; top += Band)
                    tiles.Add(new(parts.Count, top));
                parts.Add(part);
                length += part.Place.Width * part.Place.Height;
            }
        }
        catch
        {
            // Nobody will paint what was recorded, so there is nothing to finish.
            Clear();
            throw;
        }
        if (pixels.Length < length)
            pixels = GC.AllocateUninitializedArray<uint>(length, pinned: true);
        painting.Start(tiles.Count);
    }

    /// <summary>Puts what was started into a texture whose first row is the upper one.</summary>
    public void Finish(RenderTexture texture)
    {
        if (parts.Count == 0)
            return;
        painting.Finish();
        var gl = Display.Current!.Gl;
        gl.BindTexture(TextureTarget.Texture2D, texture.Id);
        foreach (var (_, place, start) in parts)
            gl.TexSubImage2D<uint>(TextureTarget.Texture2D, 0, place.Left, place.Top, (uint)place.Width, (uint)place.Height,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan(start));
        Clear();
    }

    void Clear()
    {
        foreach (var part in parts)
            part.Drawing.Dispose();
        parts.Clear();
        tiles.Clear();
    }

    void Paint(Tile tile)
    {
        var (drawing, place, start) = parts[tile.Part];
        var height = Math.Min(Band, place.Bottom - tile.Top);
        var form = new SKImageInfo(place.Width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var first = Marshal.UnsafeAddrOfPinnedArrayElement(pixels, start + (tile.Top - place.Top) * place.Width);
        using var surface = SKSurface.Create(form, first, form.RowBytes);
        surface.Canvas.Clear();
        surface.Canvas.Translate(-place.Left, -tile.Top);
        surface.Canvas.DrawPicture(drawing);
    }
}
