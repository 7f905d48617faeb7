using System.Buffers;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Nerith.Engine;

public enum PixelKind
{
    /// <summary>8 bits for each of red, green, blue and opacity.</summary>
    Color,
    /// <summary>Colours that may be brighter than white.</summary>
    Bright,
    /// <summary>One number in single precision.</summary>
    Number,
    /// <summary>The distance of objects, from 0 near to 1 far.</summary>
    Depth,
    /// <summary>Depth that shaders compare with their own, to find what lies in shadow.</summary>
    Shadow,
    /// <summary>Several colours for each pixel, which are joined by copying. No shader can read them.</summary>
    ColorSamples,
    /// <summary>Several depths for each pixel, to go with the colours.</summary>
    DepthSamples
}

/// <summary>A picture that cameras and image passes draw into, and that materials and the interface can show.</summary>
public sealed class RenderTexture : Texture
{
    Display? display;
    uint framebuffer;
    int samples;
    (RenderTexture? Depth, uint Id) attached;

    public RenderTexture(int width, int height, PixelKind kind = PixelKind.Color, bool isSmooth = true)
    {
        (Kind, IsSmooth) = (kind, isSmooth);
        Resize(width, height);
    }

    public PixelKind Kind { get; }

    /// <summary>Whether the picture is interpolated where it is shown larger or smaller.</summary>
    public bool IsSmooth { get; }

    public bool IsDepth => Kind is PixelKind.Depth or PixelKind.Shadow or PixelKind.DepthSamples;

    TextureTarget Form =>
        Kind is PixelKind.ColorSamples or PixelKind.DepthSamples
            ? TextureTarget.Texture2DMultisample
            : TextureTarget.Texture2D;

    public override uint Id
    {
        get
        {
            Prepare();
            return base.Id;
        }
    }

    /// <summary>Changes the size. What was drawn is lost.</summary>
    public void Resize(int width, int height)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        if ((width, height) == (Width, Height))
            return;
        Release();
        Width = width;
        Height = height;
    }

    /// <summary>Releases the memory until the picture is used again.</summary>
    public void Release()
    {
        if (display is not null && display == Display.Current)
        {
            display.Gl.DeleteFramebuffer(framebuffer);
            display.Gl.DeleteTexture(base.Id);
        }
        display = null;
        framebuffer = 0;
        attached = default;
        Show(0, Width, Height);
    }

    /// <summary>
    /// Fills this picture with another one, stretched to its size, through a material if one is given. It is done when the
    /// call returns, not with the frame's cameras.
    /// </summary>
    public void Draw(Texture source, Material? material = null, int pass = 0)
    {
        using (Gpu.Use())
            if (material is null && source is RenderTexture { IsDepth: false } picture)
                Gpu.Copy(picture, this);
            else
                Gpu.Pass(source, this, material ?? new Material("Copy"), pass);
    }

    public override void Dispose()
    {
        Release();
        base.Dispose();
    }

    /// <summary>
    /// Called when a camera has drawn into the picture. The interface caches pictures that it shows smaller, so it must
    /// be given a new one.
    /// </summary>
    internal void Renew()
    {
        Show(base.Id, Width, Height);
        MarkChanged();
    }

    /// <summary>Makes OpenGL draw into this picture, and into a depth picture if there is one.</summary>
    internal void Bind(RenderTexture? depth)
    {
        Prepare();
        var gl = display!.Gl;
        var wanted = depth?.Id ?? 0;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        if (IsDepth || attached == (depth, wanted))
            return;
        // The number alone is not enough: that of a deleted texture is used again.
        attached = (depth, wanted);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, Form, wanted, 0);
    }

    internal void BindForReading()
    {
        Prepare();
        display!.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
    }

    private protected override SKImage Drawn()
    {
        if (Display.Current!.PaintsItself)
            return ReadBack();
        const uint texture2D = 0x0DE1, rgba8 = 0x8058;
        using var backend = new GRBackendTexture(Width, Height, false, new GRGlTextureInfo(texture2D, Id, rgba8));
        return SKImage.FromTexture(Display.Current.Skia, backend, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888,
            SKAlphaType.Premul);
    }

    SKImage ReadBack()
    {
        using var picture = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = ArrayPool<byte>.Shared.Rent(picture.ByteCount);
        BindForReading();
        display!.Gl.ReadPixels<byte>(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        // OpenGL counts rows from below.
        for (var y = 0; y < Height; y++)
            pixels.AsSpan(y * picture.RowBytes, picture.RowBytes)
                .CopyTo(picture.GetPixelSpan()[((Height - 1 - y) * picture.RowBytes)..]);
        ArrayPool<byte>.Shared.Return(pixels);
        picture.SetImmutable();
        return SKImage.FromBitmap(picture);
    }

    void Prepare()
    {
        var isMultisampled = Form == TextureTarget.Texture2DMultisample;
        if (display == Display.Current && (!isMultisampled || samples == RenderQuality.Samples))
            return;
        Release();
        samples = RenderQuality.Samples;
        display = Display.Current ?? throw new InvalidOperationException("There is no display to draw with.");
        var gl = display.Gl;
        var texture = gl.GenTexture();
        gl.BindTexture(Form, texture);
        Reserve(gl);

        // This may be called while another picture is drawn.
        var current = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        var attachment = IsDepth ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0;
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, Form, texture, 0);
        if (IsDepth)
        {
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, current);
        Show(texture, Width, Height);
    }

    unsafe void Reserve(GL gl)
    {
        var (format, pixels) = Kind switch
        {
            PixelKind.Bright => (InternalFormat.Rgba16f, PixelFormat.Rgba),
            PixelKind.Number => (InternalFormat.R32f, PixelFormat.Red),
            PixelKind.Color or PixelKind.ColorSamples => (InternalFormat.Rgba8, PixelFormat.Rgba),
            // The light's rays are parallel, so its depth has even steps: a millimetre over 60 metres.
            PixelKind.Shadow => (InternalFormat.DepthComponent16, PixelFormat.DepthComponent),
            _ => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent)
        };
        if (Form == TextureTarget.Texture2DMultisample)
        {
            var most = Math.Min(gl.GetInteger(GetPName.MaxColorTextureSamples),
                gl.GetInteger(GetPName.MaxDepthTextureSamples));
            gl.TexImage2DMultisample(Form, (uint)Math.Clamp(samples, 1, most), format, (uint)Width, (uint)Height, true);
            return;
        }
        gl.TexImage2D(Form, 0, format, (uint)Width, (uint)Height, 0, pixels, PixelType.UnsignedInt, null);
        var filter = (int)(IsSmooth && Kind != PixelKind.Depth ? GLEnum.Linear : GLEnum.Nearest);
        gl.TexParameter(Form, TextureParameterName.TextureMinFilter, filter);
        gl.TexParameter(Form, TextureParameterName.TextureMagFilter, filter);
        gl.TexParameter(Form, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(Form, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        if (Kind == PixelKind.Shadow)
            gl.TexParameter(Form, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
    }
}
