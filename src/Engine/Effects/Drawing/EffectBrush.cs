using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Paints effects into the interface with the pictures of one pack: first all in their colours, then their cores.
/// </summary>
sealed partial class EffectBrush(SKImage picture, SKSamplingOptions sampling) : IDisposable
{
    static readonly Basis eye = new(Vector3.UnitX, Vector3.UnitY, -Vector3.UnitZ);
    static readonly List<SKPoint> points = [], pixels = [];
    static readonly List<SKColor> colors = [];
    static readonly List<ushort> order = [];

    readonly SKPaint body = Paint(picture, sampling, static texel => texel & 0xFF);
    readonly SKPaint core = Paint(picture, sampling, static texel => (texel & 0xFF) * (texel >> 8 & 0xFF) / 255);

    /// <summary>The part of the effect's space that it covers now, with y pointing down.</summary>
    public static SKRect AreaOf(ParticleEffect effect)
    {
        var mesh = EffectMesh.Shared;
        effect.Build(mesh, eye);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref readonly var corner in mesh.Corners)
        {
            min = Vector3.Min(min, corner.Position);
            max = Vector3.Max(max, corner.Position);
        }
        return mesh.Corners.IsEmpty ? SKRect.Empty : new SKRect(min.X, -max.Y, max.X, -min.Y);
    }

    public void Draw(SKCanvas canvas, ParticleEffect effect)
    {
        var mesh = EffectMesh.Shared;
        effect.Build(mesh, eye);
        Draw(canvas, mesh, static ink => ink.Color, body);
        Draw(canvas, mesh, static ink => ink.Core, core);
    }

    public void Dispose()
    {
        body.Dispose();
        core.Dispose();
    }

    /// <summary>
    /// Makes a paint of the picture in white, with an opacity that is computed from its pixels. As a filter, that would
    /// run again for every pixel drawn.
    /// </summary>
    static SKPaint Paint(SKImage picture, SKSamplingOptions sampling, Func<uint, uint> opacity)
    {
        using var white = new SKBitmap(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        picture.ReadPixels(white.Info, white.GetPixels(), white.RowBytes, 0, 0);
        foreach (ref var texel in MemoryMarshal.Cast<byte, uint>(white.GetPixelSpan()))
            texel = opacity(texel) * 0x01010101;
        white.SetImmutable();
        using var image = SKImage.FromBitmap(white);
        using var shader = SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling);
        return new SKPaint { Shader = shader };
    }

    /// <summary>
    /// Draws triangles. Without a graphics card, each run of triangles in one colour is a call of its own: that takes a third
    /// of the time that colours at the corners do, and each band of the screen can leave out the runs that don't touch it.
    /// </summary>
    static void Draw(SKCanvas canvas, EffectMesh mesh, Func<EffectInk, Vector4> colour, SKPaint paint)
    {
        var corners = mesh.Corners;
        var indices = mesh.Indices;
        var isSplit = RasterCache.IsWorthwhile;
        for (int start = 0, end = 0, index = 0; start < corners.Length; start = end)
        {
            for (; end < corners.Length && (!isSplit || corners[end].Ink == corners[start].Ink); end++)
            {
                var (position, pixel, ink) = corners[end];
                var color = colour(ink);
                points.Add(new(position.X, -position.Y));
                pixels.Add(new(pixel.X, pixel.Y));
                colors.Add(new Color(color.X, color.Y, color.Z, ink.Color.W * (1 - ink.Burn)).ToSkia());
            }
            for (; index < indices.Length && indices[index] < end; index++)
                order.Add((ushort)(indices[index] - start));
            Draw(canvas, paint, isSplit ? colors[0] : null);
            points.Clear();
            pixels.Clear();
            colors.Clear();
            order.Clear();
        }
    }

    // Skia's own functions are called here, because their wrappers want new arrays and a new object in every frame.

    /// <param name="tint">The colour of all corners; null takes the colour of each.</param>
    static unsafe void Draw(SKCanvas canvas, SKPaint paint, SKColor? tint)
    {
        var filter = tint is { } color ? NewFilter((uint)color, SKBlendMode.Modulate) : 0;
        SetFilter(paint.Handle, filter);
        fixed (void* positions = CollectionsMarshal.AsSpan(points), texels = CollectionsMarshal.AsSpan(pixels))
        fixed (void* tints = CollectionsMarshal.AsSpan(colors), indices = CollectionsMarshal.AsSpan(order))
        {
            var triangles = CopyTriangles(
                SKVertexMode.Triangles, points.Count, positions, texels, tint is null ? tints : null, order.Count, indices);
            DrawTriangles(canvas.Handle, triangles, SKBlendMode.Modulate, paint.Handle);
            FreeTriangles(triangles);
        }
        if (filter != 0)
            FreeFilter(filter);
    }

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_colorfilter_new_mode")]
    private static partial nint NewFilter(uint color, SKBlendMode mode);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_paint_set_colorfilter")]
    private static partial void SetFilter(nint paint, nint filter);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_colorfilter_unref")]
    private static partial void FreeFilter(nint filter);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static unsafe partial nint CopyTriangles(
        SKVertexMode mode, int count, void* positions, void* texels, void* tints, int indexCount, void* indices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawTriangles(nint canvas, nint triangles, SKBlendMode mode, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void FreeTriangles(nint triangles);
}
