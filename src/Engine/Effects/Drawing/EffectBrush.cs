using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Paints effects into the interface with the pictures of one pack: first all in their colours, then their cores.</summary>
sealed partial class EffectBrush(Texture texture) : IDisposable
{
    static readonly Basis eye = new(Vector3.UnitX, Vector3.UnitY, -Vector3.UnitZ);
    static readonly List<SKPoint> points = [], pixels = [];
    static readonly List<SKColor> colors = [], cores = [];

    readonly SKPaint body = Paint(texture, "texel.rrrr"), core = Paint(texture, "texel.rrrr * texel.g");

    /// <summary>The part of the effect's space that it colours now, with y pointing down.</summary>
    public static SKRect AreaOf(ParticleEffect effect)
    {
        var mesh = EffectMesh.Shared;
        effect.Build(mesh, eye);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref readonly var corner in mesh.Corners)
            (min, max) = (Vector3.Min(min, corner.Position), Vector3.Max(max, corner.Position));
        return mesh.Corners.IsEmpty ? SKRect.Empty : new SKRect(min.X, -max.Y, max.X, -min.Y);
    }

    public void Draw(SKCanvas canvas, ParticleEffect effect)
    {
        var mesh = EffectMesh.Shared;
        effect.Build(mesh, eye);
        if (mesh.Indices.IsEmpty)
            return;
        foreach (ref readonly var corner in mesh.Corners)
        {
            var alpha = corner.Ink.Color.W * (1 - corner.Ink.Burn);
            points.Add(new(corner.Position.X, -corner.Position.Y));
            pixels.Add(new(corner.Pixel.X, corner.Pixel.Y));
            colors.Add(ToSkia(corner.Ink.Color, alpha));
            cores.Add(ToSkia(corner.Ink.Core, alpha));
        }
        Draw(canvas, mesh.Indices, colors, body);
        Draw(canvas, mesh.Indices, cores, core);
        points.Clear();
        pixels.Clear();
        colors.Clear();
        cores.Clear();
    }

    public void Dispose()
    {
        body.Dispose();
        core.Dispose();
    }

    static SKColor ToSkia(Vector4 color, float alpha) => new Color(color.X, color.Y, color.Z, alpha).ToSkia();

    static SKPaint Paint(Texture texture, string result)
    {
        using var program = SKRuntimeEffect.CreateColorFilter($"half4 main(half4 texel) {{ return {result}; }}", out _);
        using var filter = program.ToColorFilter();
        using var picture = SKShader.CreateImage(texture.Image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Brushes.Smooth);
        using var shader = picture.WithColorFilter(filter);
        return new SKPaint { Shader = shader };
    }

    // Skia's own functions are called here, because their wrappers want new arrays and a new object in every frame.

    static unsafe void Draw(SKCanvas canvas, ReadOnlySpan<ushort> indices, List<SKColor> inks, SKPaint paint)
    {
        fixed (void* places = CollectionsMarshal.AsSpan(points), texels = CollectionsMarshal.AsSpan(pixels))
        fixed (void* tints = CollectionsMarshal.AsSpan(inks), order = indices)
        {
            var triangles = CopyTriangles(SKVertexMode.Triangles, points.Count, places, texels, tints, indices.Length, order);
            DrawTriangles(canvas.Handle, triangles, SKBlendMode.Modulate, paint.Handle);
            FreeTriangles(triangles);
        }
    }

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static unsafe partial nint CopyTriangles(
        SKVertexMode mode, int count, void* places, void* texels, void* tints, int indexCount, void* indices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawTriangles(nint canvas, nint triangles, SKBlendMode mode, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void FreeTriangles(nint triangles);
}
