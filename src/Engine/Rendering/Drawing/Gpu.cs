using Silk.NET.OpenGL;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The few operations that are ever asked of the graphics card: choosing a target, clearing, copying, drawing.
/// </summary>
static class Gpu
{
    /// <summary>
    /// The largest number of free pictures, which is more than a frame needs. The oldest go first: they may have sizes
    /// that the window no longer has.
    /// </summary>
    const int MostFree = 24;

    /// <summary>The number of triangles for which it is worth waking the driver's threads.</summary>
    const int Batch = 12000;

    /// <summary>
    /// Frames after which a free picture is released. A size that is used only now and then, as behind a veil, finds
    /// its pictures again, because the first drawing into new memory is slow.
    /// </summary>
    const int LongestFree = 60;

    static readonly List<(RenderTexture Texture, int Since)> free = [];
    static GL gl = null!;
    static bool isInUse;
    static int waiting;

    /// <summary>
    /// Prepares OpenGL after Skia, which leaves its own settings behind, and lets Skia know when the result is
    /// disposed.
    /// </summary>
    public static Session Use()
    {
        if (isInUse)
            return default;
        isInUse = true;
        TakeOver();
        return new Session(true);
    }

    /// <summary>Resets the state that Skia may have changed.</summary>
    public static void TakeOver()
    {
        gl = Display.Current?.Gl ?? throw new InvalidOperationException("There is no display to draw with.");
        for (var unit = 0u; unit < 16; unit++)
            gl.BindSampler(unit, 0);
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.Enable(EnableCap.Multisample);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.FrontFace(FrontFaceDirection.Ccw);
        gl.ColorMask(true, true, true, true);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
    }

    public readonly struct Session(bool isOuter) : IDisposable
    {
        public void Dispose()
        {
            if (!isOuter)
                return;
            isInUse = false;
            Display.Current!.ResetSkia();
        }
    }

    /// <summary>Borrows a picture to draw into. <see cref="Return"/> it afterwards.</summary>
    public static RenderTexture Temporary(int width, int height, PixelKind kind = PixelKind.Color, bool isSmooth = true)
    {
        var wanted = (Math.Max(width, 1), Math.Max(height, 1), kind, isSmooth);
        for (var i = free.Count - 1; i >= 0; i--)
        {
            var texture = free[i].Texture;
            if ((texture.Width, texture.Height, texture.Kind, texture.IsSmooth) != wanted)
                continue;
            free.RemoveAt(i);
            return texture;
        }
        return new RenderTexture(width, height, kind, isSmooth);
    }

    public static void Return(RenderTexture texture) => free.Add((texture, Time.Frame));

    /// <summary>Releases pictures that have long been free. To be called once a frame.</summary>
    public static void ForgetUnused()
    {
        while (free.Count > MostFree || free.Count > 0 && Time.Frame - free[0].Since is > LongestFree or < 0)
        {
            free[0].Texture.Dispose();
            free.RemoveAt(0);
        }
    }

    /// <summary>
    /// Frees the memory of pictures that were deleted. Where the processor draws, the driver works on several frames at
    /// a time, and each keeps everything that it shows, deleted or not, until another takes its place. This draws as
    /// many that show nothing.
    /// </summary>
    public static void ForgetDeleted()
    {
        // The driver has about six frames. It starts the next one only while it is still working on those before, so
        // the first is slow.
        const int pictures = 8, slowPasses = 8;
        using var session = Use();
        var width = Display.Current!.Width;
        var height = Display.Current.Height;
        var source = Temporary(width, height);
        var target = Temporary(width, height);
        // Passes that blend with those before them cannot be skipped by the driver.
        var mixed = new Material("Copy") { Blend = Blend.Add };
        for (var i = 0; i < pictures; i++)
        {
            for (var pass = i == 0 ? slowPasses : 1; pass > 0; pass--)
                Pass(source, target, mixed, 0);
            gl.Flush();
        }
        Return(source);
        Return(target);
    }

    /// <summary>Makes the following calls draw into a texture, or on the display for null.</summary>
    public static void SetTarget(RenderTexture? target, RenderTexture? depth = null)
    {
        if (target is null)
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, Display.Current!.Framebuffer);
        else
            target.Bind(depth);
        gl.Viewport(0, 0, (uint)(target?.Width ?? Display.Current!.Width),
            (uint)(target?.Height ?? Display.Current!.Height));
    }

    public static void Clear(Vector4? color, bool depth)
    {
        ClearBufferMask what = 0;
        if (color is { } c)
        {
            gl.ColorMask(true, true, true, true);
            gl.ClearColor(c.X, c.Y, c.Z, c.W);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            gl.DepthMask(true);
            what |= ClearBufferMask.DepthBufferBit;
        }
        gl.Clear(what);
    }

    /// <summary>Copies a picture; null is the display, on both sides.</summary>
    public static void Copy(RenderTexture? source, RenderTexture? target)
    {
        var from = SizeOf(source);
        var to = SizeOf(target);
        SetTarget(target);
        if (source is null)
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Display.Current!.Framebuffer);
        else
            source.BindForReading();
        gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, to.Width, to.Height,
            source is { IsDepth: true } ? ClearBufferMask.DepthBufferBit : ClearBufferMask.ColorBufferBit,
            from == to ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);

        static (int Width, int Height) SizeOf(RenderTexture? picture) =>
            picture is null ? (Display.Current!.Width, Display.Current.Height) : (picture.Width, picture.Height);
    }

    /// <summary>Copies a depth picture into a wider one, which becomes the target.</summary>
    public static void CopyDepth(RenderTexture source, RenderTexture target, int left)
    {
        SetTarget(target);
        source.BindForReading();
        gl.BlitFramebuffer(0, 0, source.Width, source.Height, left, 0, left + source.Width, source.Height,
            ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>Draws a picture over another through a material, whose shader reads it as "_MainTex".</summary>
    public static void Pass(Texture source, RenderTexture? target, Material material, int pass)
    {
        SetTarget(target);
        Shader.Globals.Set(mainTex, source);
        DrawPicture(material, pass);
        // Otherwise surfaces without a texture would show it.
        Shader.Globals.Unset(mainTex);
    }

    static readonly ShaderName mainTex = "_MainTex";

    /// <summary>Draws over the whole target.</summary>
    public static void DrawPicture(Material material, int pass) =>
        Draw(Mesh.FullScreen.Array, Mesh.FullScreen, Range.All, Matrix4x4.Identity, material,
            material.Shader.Pass(pass), null);

    /// <summary>Draws over a part of the display, given in pixels from its upper left corner.</summary>
    public static void DrawPicture(Material material, int pass, SKRectI part)
    {
        using var cut = Scissor(part);
        DrawPicture(material, pass);
    }

    /// <summary>
    /// Limits drawing to a part of the display, or of a picture of the same size, until the result is disposed. The
    /// part is given in pixels from the upper left corner.
    /// </summary>
    public static ScissorScope Scissor(SKRectI part)
    {
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(part.Left, Display.Current!.Height - part.Bottom, (uint)part.Width, (uint)part.Height);
        return default;
    }

    public readonly struct ScissorScope : IDisposable
    {
        public void Dispose() => gl.Disable(EnableCap.ScissorTest);
    }

    public static void Draw(VertexArray array, Mesh mesh, Range part, in Matrix4x4 world, Material material,
        ShaderPass pass, ShaderValues? values)
    {
        Prepare(world, material, pass, values);
        Draw(array, mesh, part);
    }

    /// <summary>
    /// Draws a part of an object, without the triangles that <see cref="TriangleCulling"/> has left out.
    /// </summary>
    public static void DrawSeen(MeshRenderer renderer, Range part, Material material, ShaderPass pass)
    {
        if (TriangleCulling.Find(renderer, part, pass) is not { } seen)
        {
            Draw(renderer.Array, renderer.Mesh!, part, renderer.World, material, pass, renderer.ValuesOrNone);
            return;
        }
        if (seen.Count == 0)
            return;
        Prepare(renderer.World, material, pass, renderer.ValuesOrNone);
        renderer.Array.Draw(seen.Buffer, seen.Start, seen.Count);
        KeepBusy(seen.Count / 3);
    }

    /// <summary>Draws more triangles with the present settings.</summary>
    public static void Draw(VertexArray array, Mesh mesh, Range part)
    {
        array.Draw(part, mesh.Indices.Length);
        KeepBusy(part.GetOffsetAndLength(mesh.Indices.Length).Length / 3);
    }

    /// <summary>
    /// Sends triangles to the driver in batches where the processor draws. It places them on this thread and colours
    /// them on others, but only once they are sent; in batches, both happen at the same time.
    /// </summary>
    static void KeepBusy(int triangles)
    {
        if (!Display.Current!.IsSoftware)
            return;
        waiting += triangles;
        if (waiting < Batch)
            return;
        waiting = 0;
        gl.Flush();
    }

    /// <summary>Prepares everything for the triangles that are drawn next.</summary>
    public static void Prepare(in Matrix4x4 world, Material material, ShaderPass pass, ShaderValues? values)
    {
        gl.DepthMask(material.Blend == Blend.None && !pass.KeepsDepth);
        gl.ColorMask(!pass.KeepsColour, !pass.KeepsColour, !pass.KeepsColour, !pass.KeepsColour);
        if (pass.IsPicture)
            gl.Disable(EnableCap.DepthTest);
        else
            gl.Enable(EnableCap.DepthTest);
        if (pass.IsPicture || pass.DrawsAll || material.IsDoubleSided && !pass.DrawsBacks)
            gl.Disable(EnableCap.CullFace);
        else
        {
            gl.Enable(EnableCap.CullFace);
            // A mirrored object shows the other side of its triangles.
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
                Blend.Screen => (BlendingFactor.OneMinusDstColor, BlendingFactor.One),
                Blend.Illuminate => (BlendingFactor.DstColor, BlendingFactor.One),
                Blend.Premultiplied => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
                _ => (BlendingFactor.DstColor, BlendingFactor.Zero)
            };
            gl.BlendFuncSeparate(source, target, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        }
        pass.Program(material, values).Use(values, material, world);
    }
}
