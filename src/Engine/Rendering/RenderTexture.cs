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
    /// <summary>Nothing but depth.</summary>
    Depth
}

/// <summary>A picture that cameras and image passes draw into, and that materials and the interface can show.</summary>
public sealed class RenderTexture : Texture
{
    Display? display;
    uint framebuffer;
    DepthTexture? depth;

    public RenderTexture(int width, int height, PixelKind kind = PixelKind.Color, bool hasDepth = false, bool isSmooth = true)
    {
        (Kind, HasDepth, IsSmooth) = (kind, hasDepth || kind == PixelKind.Depth, isSmooth);
        Resize(width, height);
    }

    public PixelKind Kind { get; }

    public bool HasDepth { get; }

    /// <summary>Whether it is smoothed where it is shown larger or smaller.</summary>
    public bool IsSmooth { get; }

    /// <summary>The depth that was drawn with it, from 0 near to 1 far; null without any.</summary>
    public Texture? Depth
    {
        get
        {
            Prepare();
            return depth;
        }
    }

    /// <summary>What OpenGL draws into.</summary>
    internal uint Framebuffer
    {
        get
        {
            Prepare();
            return framebuffer;
        }
    }

    /// <summary>Takes on a new size; what was drawn is lost.</summary>
    public void Resize(int width, int height)
    {
        if ((width, height) == (Width, Height))
            return;
        Release();
        (Width, Height) = (Math.Max(width, 1), Math.Max(height, 1));
        Prepare();
    }

    public override void Dispose()
    {
        Release();
        base.Dispose();
    }

    /// <summary>Gives the memory back until it is drawn into again.</summary>
    public void Release()
    {
        if (display is not null && display == Display.Current)
        {
            display.Gl.DeleteFramebuffer(framebuffer);
            display.Gl.DeleteTexture(base.Id);
            if (depth is not null)
                display.Gl.DeleteTexture(depth.Id);
        }
        (display, framebuffer, depth) = (null, 0, null);
        Show(0, Width, Height);
    }

    unsafe void Prepare()
    {
        if (display == Display.Current)
            return;
        display = Display.Current;
        if (display is null)
            return;
        var gl = display.Gl;
        framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        if (Kind != PixelKind.Depth)
        {
            var color = Make(gl, Kind switch
            {
                PixelKind.Bright => InternalFormat.Rgba16f,
                PixelKind.Number => InternalFormat.R32f,
                _ => InternalFormat.Rgba8
            }, PixelFormat.Rgba, PixelType.UnsignedByte, IsSmooth);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, color, 0);
            Show(color, Width, Height);
        }
        if (HasDepth)
        {
            var made = Make(gl, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt, false);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, made, 0);
            depth = new DepthTexture(made, Width, Height);
            if (Kind == PixelKind.Depth)
                Show(made, Width, Height);
        }
    }

    unsafe uint Make(GL gl, InternalFormat format, PixelFormat pixels, PixelType type, bool smooth)
    {
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)Width, (uint)Height, 0, pixels, type, null);
        var filter = (int)(smooth ? GLEnum.Linear : GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        return texture;
    }

    sealed class DepthTexture : Texture
    {
        public DepthTexture(uint id, int width, int height) => Show(id, width, height);
    }
}
