using System.Collections.Concurrent;
using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Effects;

/// <summary>Paints pictures of effects and lays them into one texture.</summary>
static class PicturePacker
{
    /// <summary>Pixels around each picture, so that its neighbours do not show where it is drawn small.</summary>
    const int Margin = 8;

    const int Widest = 2048;

    static readonly ConcurrentDictionary<(string Name, int Frame), Lazy<SKImage>> painted = [];

    public static EffectPack Pack(IEnumerable<string> names, string content)
    {
        var frames = names
            .Select(name => (Name: name, Picture: EffectPicture.Find(name, content)))
            .SelectMany(one => Enumerable.Range(0, one.Picture.Frames)
                .Select(frame => (one.Name, Image: Painted(one.Name, one.Picture, frame))))
            .OrderByDescending(frame => frame.Image.Height).ToList();
        var cells = new List<EffectPack.Cell>();
        var places = new Skyline(Widest, 2 * Margin);
        var width = 0;
        var height = 0;
        foreach (var (name, image) in frames)
        {
            var (x, y) = places.Place(image.Width, image.Height);
            cells.Add(new(name, x + Margin, y + Margin, image.Width - 2 * Margin, image.Height - 2 * Margin));
            width = Math.Max(width, x + image.Width);
            height = Math.Max(height, y + image.Height);
        }
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        surface.Canvas.Clear(SKColors.Black);
        foreach (var (cell, frame) in cells.Zip(frames))
            surface.Canvas.DrawImage(frame.Image, cell.X - Margin, cell.Y - Margin, SKSamplingOptions.Default);
        using var whole = surface.Snapshot();
        return new EffectPack(cells, whole.ToPng());
    }

    static SKImage Painted(string name, EffectPicture picture, int frame) =>
        painted.GetOrAdd((name, frame), _ => new(() => Paint(picture, frame))).Value;

    static SKImage Paint(EffectPicture picture, int frame)
    {
        var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        var inside = new Vector2(info.Width, info.Height) - new Vector2(2 * Margin);
        var pixel = 2 / MathF.Min(inside.X, inside.Y);
        var time = (float)frame / picture.Frames;
        var pixels = new byte[info.BytesSize];
        for (var i = 0; i < info.Width * info.Height; i++)
        {
            var share = (new Vector2(i % info.Width, i / info.Width) + new Vector2(0.5f - Margin)) / inside;
            // The margin goes on with the picture's other side where it is tiled, else with its edge.
            share = new(picture.IsTiled ? share.X - MathF.Floor(share.X) : Math.Clamp(share.X, 0, 1), Math.Clamp(share.Y, 0, 1));
            var texel = picture.Paint(new PicturePoint(share.X * 2 - 1, 1 - share.Y * 2, pixel, time));
            pixels[i * 4] = Byte(texel.Cover);
            pixels[i * 4 + 1] = Byte(texel.Heat);
            pixels[i * 4 + 2] = Byte(texel.Lasts);
            pixels[i * 4 + 3] = 255;
        }
        return SKImage.FromPixelCopy(info, pixels);
    }

    static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + 0.5f);
}
