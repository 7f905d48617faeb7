using Silk.NET.OpenGL;

namespace Nerith.Engine;

public enum PixelKind
{
    /// <summary>8 bits for each of red, green, blue and opacity.</summary>
    Color,
    /// <summary>Colours that may be brighter than white.</summary>
    Bright,
    /// <summary>One precise number.</summary>
    Number,
    /// <summary>How far away things are, from 0 near to 1 far.</summary>
    Depth,
    /// <summary>Depth that shaders compare with their own, to see what lies in shadow.</summary>
    Shadow
}

/// <summary>A picture that cameras and image passes draw into, and that materials and the interface can show.</summary>
public sealed class RenderTexture : Texture
{
    Display? display;
    uint framebuffer, attached;

    public RenderTexture(int width, int height, PixelKind kind = PixelKind.Color, bool isSmooth = true)
    {
        (Kind, IsSmooth) = (kind, isSmooth);
        Resize(width, height);
    }

    public PixelKind Kind { get; }

    /// <summary>Whether it is smoothed where it is shown larger or smaller.</summary>
    public bool IsSmooth { get; }

    public bool IsDepth => Kind is PixelKind.Depth or PixelKind.Shadow;

    public override uint Id
    {
        get
        {
            Prepare();
            return base.Id;
        }
    }

    /// <summary>Takes on a new size; what was drawn is lost.</summary>
    public void Resize(int width, int height)
    {
        (width, height) = (Math.Max(width, 1), Math.Max(height, 1));
        if ((width, height) == (Width, Height))
            return;
        Release();
        (Width, Height) = (width, height);
    }

    /// <summary>Gives the memory back until it is used again.</summary>
    public void Release()
    {
        if (display is not null && display == Display.Current)
        {
            display.Gl.DeleteFramebuffer(framebuffer);
            display.Gl.DeleteTexture(base.Id);
        }
        (display, framebuffer, attached) = (null, 0, 0);
        Show(0, Width, Height);
    }

    /// <summary>Draws another picture over this one before the call returns, through a material if one is given.</summary>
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

    /// <summary>Makes OpenGL draw into this picture, and into that depth if one is given.</summary>
    internal void Bind(RenderTexture? depth)
    {
        Prepare();
        var gl = display!.Gl;
        var wanted = depth?.Id ?? 0;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        if (!IsDepth && attached != wanted)
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, attached = wanted, 0);
    }

    internal void BindForReading()
    {
        Prepare();
        display!.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
    }

    unsafe void Prepare()
    {
        if (display == Display.Current)
            return;
        display = Display.Current ?? throw new InvalidOperationException("There is no display to draw with.");
        var gl = display.Gl;
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        var (format, pixels) = Kind switch
        {
            PixelKind.Bright => (InternalFormat.Rgba16f, PixelFormat.Rgba),
            PixelKind.Number => (InternalFormat.R32f, PixelFormat.Red),
            PixelKind.Color => (InternalFormat.Rgba8, PixelFormat.Rgba),
            _ => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent)
        };
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)Width, (uint)Height, 0, pixels, PixelType.UnsignedInt, null);
        var filter = (int)(IsSmooth && Kind != PixelKind.Depth ? GLEnum.Linear : GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        if (Kind == PixelKind.Shadow)
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);

        // It may be asked for while another picture is drawn.
        var current = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, IsDepth ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        if (IsDepth)
        {
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, current);
        Show(texture, Width, Height);
    }
}
