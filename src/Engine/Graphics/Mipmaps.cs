using Silk.NET.OpenGL;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A picture with its mipmap levels for the 3D renderer. Any thread may make them, so that the game's thread only has
/// to upload them.
/// </summary>
sealed class Mipmaps : IDisposable
{
    readonly List<SKBitmap> levels = [];

    Mipmaps(SKBitmap whole, int halvings)
    {
        whole.SetImmutable();
        levels.Add(whole);
        while (levels.Count <= halvings && levels[^1] is { Width: > 1 } or { Height: > 1 })
            levels.Add(Halve(levels[^1]));
    }

    public static Mipmaps Of(SKImage image, int halvings)
    {
        var whole = Blank(image.Width, image.Height);
        image.ReadPixels(whole.Info, whole.GetPixels(), whole.RowBytes, 0, 0);
        return new Mipmaps(whole, halvings);
    }

    /// <summary>Reads a picture file; null if it is not one.</summary>
    public static Mipmaps? Decode(SKData file, int halvings)
    {
        using var codec = SKCodec.Create(file);
        if (codec is null)
            return null;
        var whole = Blank(codec.Info.Width, codec.Info.Height);
        return codec.GetPixels(whole.Info, whole.GetPixels()) == SKCodecResult.Success
            ? new Mipmaps(whole, halvings)
            : null;
    }

    /// <summary>The picture at its full size. It shares the pixels, and may outlive this object.</summary>
    public SKImage ToImage() => SKImage.FromBitmap(levels[0]);

    /// <summary>Makes an OpenGL texture of the levels.</summary>
    public unsafe uint Upload(GL gl)
    {
        const TextureTarget target = TextureTarget.Texture2D;
        var texture = gl.GenTexture();
        gl.BindTexture(target, texture);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        // If the driver knows the number of levels first, it allocates all of them at once.
        gl.TexParameter(target, TextureParameterName.TextureMaxLevel, levels.Count - 1);
        // Reading two levels takes a processor twice as long.
        var filter = Display.Current!.IsSoftware
            ? TextureMinFilter.LinearMipmapNearest
            : TextureMinFilter.LinearMipmapLinear;
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)filter);
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        foreach (var (number, level) in levels.Index())
            gl.TexImage2D(target, number, InternalFormat.Rgba8, (uint)level.Width, (uint)level.Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, (void*)level.GetPixels());
        return texture;
    }

    public void Dispose() => levels.ForEach(static level => level.Dispose());

    /// <summary>
    /// An empty bitmap. Unlike Skia, the 3D renderer takes colours that are not multiplied by their opacity.
    /// </summary>
    static SKBitmap Blank(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    static SKBitmap Halve(SKBitmap large)
    {
        var small = Blank(Math.Max(large.Width / 2, 1), Math.Max(large.Height / 2, 1));
        // Declared as premultiplied, each channel is averaged by itself, as on a graphics card.
        using SKPixmap from = AsPremultiplied(large), to = AsPremultiplied(small);
        from.ScalePixels(to, new SKSamplingOptions(SKFilterMode.Linear));
        return small;
    }

    static SKPixmap AsPremultiplied(SKBitmap bitmap) =>
        new(bitmap.Info.WithAlphaType(SKAlphaType.Premul), bitmap.GetPixels(), bitmap.RowBytes);
}
