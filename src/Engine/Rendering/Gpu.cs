using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>The few things that are ever asked of the graphics card: a target, clearing, copying, drawing.</summary>
static class Gpu
{
    static readonly List<RenderTexture> free = [];
    static GL gl = null!;

    /// <summary>Takes OpenGL over from Skia, which leaves its own settings behind.</summary>
    public static void Begin(GL current)
    {
        gl = current;
        for (var unit = 0u; unit < 16; unit++)
            gl.BindSampler(unit, 0);
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.FrontFace(FrontFaceDirection.Ccw);
        gl.ColorMask(true, true, true, true);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
    }

    /// <summary>A picture to draw into for a while; <see cref="Return"/> it.</summary>
    public static RenderTexture Temporary(int width, int height, PixelKind kind = PixelKind.Color, bool hasDepth = false, bool isSmooth = true)
    {
        var found = free.FindIndex(texture => texture.Width == width && texture.Height == height && texture.Kind == kind && texture.HasDepth == hasDepth && texture.IsSmooth == isSmooth);
        if (found < 0)
            return new RenderTexture(width, height, kind, hasDepth, isSmooth);
        var texture = free[found];
        free.RemoveAt(found);
        return texture;
    }

    public static void Return(RenderTexture texture) => free.Add(texture);

    /// <summary>None is the display.</summary>
    public static void SetTarget(RenderTexture? target)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target?.Framebuffer ?? 0);
        gl.Viewport(0, 0, (uint)(target?.Width ?? Display.Current!.Width), (uint)(target?.Height ?? Display.Current!.Height));
    }

    public static void Clear(Color? color, bool depth)
    {
        ClearBufferMask what = 0;
        if (color is { } c)
        {
            gl.ColorMask(true, true, true, true);
            gl.ClearColor(c.R, c.G, c.B, c.A);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            gl.DepthMask(true);
            what |= ClearBufferMask.DepthBufferBit;
        }
        gl.Clear(what);
    }

    public static void Copy(RenderTexture source, RenderTexture? target)
    {
        var (width, height) = target is null ? (Display.Current!.Width, Display.Current.Height) : (target.Width, target.Height);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source.Framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target?.Framebuffer ?? 0);
        gl.BlitFramebuffer(0, 0, source.Width, source.Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit,
            (width, height) == (source.Width, source.Height) ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    public static void Draw(VertexArray array, Mesh mesh, Range part, in Matrix4x4 world, Material material, ShaderPass pass, ShaderValues? values)
    {
        gl.DepthMask(material.Blend == Blend.None && !pass.KeepsDepth);
        gl.ColorMask(!pass.KeepsColour, !pass.KeepsColour, !pass.KeepsColour, !pass.KeepsColour);
        if (material.IsDoubleSided && !pass.DrawsBacks)
            gl.Disable(EnableCap.CullFace);
        else
        {
            gl.Enable(EnableCap.CullFace);
            // A mirrored thing shows its triangles from the other side.
            gl.CullFace(pass.DrawsBacks == world.GetDeterminant() > 0 ? TriangleFace.Front : TriangleFace.Back);
        }
        if (material.Blend == Blend.None)
            gl.Disable(EnableCap.Blend);
        else
        {
            gl.Enable(EnableCap.Blend);
            var (source, target) = material.Blend switch
            {
                Blend.Alpha => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
                Blend.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
                _ => (BlendingFactor.DstColor, BlendingFactor.Zero)
            };
            gl.BlendFuncSeparate(source, target, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        }
        pass.Program(material.Variant).Use(values, material, world);
        array.Draw(part, mesh.Indices.Length);
    }
}
