using Silk.NET.OpenGL;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A picture that both sides can use: the interface as a Skia image, the 3D renderer as an OpenGL texture.
/// Each form is made when it is first asked for.
/// </summary>
public class Texture : IDisposable
{
    SKImage? image, packed;
    uint id;
    readonly bool ownsId;

    public Texture(SKImage image) => (this.image, Width, Height, ownsId) = (image, image.Width, image.Height, true);

    /// <summary>For a kind that makes, draws into and deletes an OpenGL texture; it names it with <see cref="Show"/>.</summary>
    protected Texture() { }

    public string Name { get; init; } = "";

    /// <summary>How often it is halved for being drawn small; the pictures in an atlas would run into each other.</summary>
    public int Halvings { get; set; } = 16;

    public int Width { get; protected set; }

    public int Height { get; protected set; }

    /// <summary>Somebody drew into the texture; whoever shows it draws anew.</summary>
    public event Action? Changed;

    public void MarkChanged() => Guard.Raise(Changed, this);

    /// <summary>For the interface.</summary>
    public SKImage Image => image ??= Wrap();

    /// <summary>For the 3D renderer.</summary>
    public virtual uint Id => id != 0 || !ownsId ? id : id = Upload();

    public static Texture Decode(ReadOnlySpan<byte> file, string name = "") =>
        new(Pixels(file) ?? throw new InvalidDataException($"\"{name}\" is not a picture that can be read.")) { Name = name };

    /// <summary>For a picture that only the 3D renderer is likely to want: once that has the pixels, only the file is kept.</summary>
    internal static Texture DecodeForSurfaces(ReadOnlySpan<byte> file, string name)
    {
        var texture = Decode(file, name);
        texture.packed = SKImage.FromEncodedData(file);
        return texture;
    }

    /// <summary>The texture as the content of a PNG file.</summary>
    public byte[] ToPng()
    {
        using var file = Image.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    protected void Show(uint texture, int width, int height)
    {
        image?.Dispose();
        (image, id, Width, Height) = (null, texture, width, height);
    }

    /// <summary>Takes another picture in place of the one it was made with.</summary>
    protected void Show(SKImage picture)
    {
        if (id != 0)
            Display.Current?.Gl.DeleteTexture(id);
        Show(0, picture.Width, picture.Height);
        image = picture;
    }

    /// <summary>Nobody has the texture any more; what it holds on the graphics card goes with the next frame.</summary>
    ~Texture()
    {
        if (ownsId && id != 0)
            MainThread.Post(Dispose);
    }

    public virtual void Dispose()
    {
        image?.Dispose();
        packed?.Dispose();
        image = packed = null;
        if (ownsId && id != 0)
            Display.Current?.Gl.DeleteTexture(id);
        id = 0;
        GC.SuppressFinalize(this);
    }

    /// <summary>Unpacks the picture now, perhaps beside the game, and not when it is first drawn.</summary>
    static SKImage? Pixels(ReadOnlySpan<byte> file)
    {
        using var packed = SKImage.FromEncodedData(file);
        return packed?.ToRasterImage(ensurePixelData: true);
    }

    SKImage Wrap()
    {
        const uint texture2D = 0x0DE1, rgba8 = 0x8058;
        using var backend = new GRBackendTexture(Width, Height, false, new GRGlTextureInfo(texture2D, id, rgba8));
        return SKImage.FromTexture(Display.Current!.Skia, backend, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
    }

    unsafe uint Upload()
    {
        var gl = Display.Current!.Gl;
        // Unlike Skia, the 3D renderer mixes colours that are not multiplied with their opacity.
        using var pixels = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        image!.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, (void*)pixels.GetPixels());
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, Halvings);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        if (packed is not null)
        {
            image.Dispose();
            (image, packed) = (packed, null);
        }
        return texture;
    }
}
