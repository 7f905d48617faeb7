using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>Creates and saves pictures, with drawing functions that all makers here share.</summary>
static class Drawing
{
    public static readonly SKColor GoldLight = new(0xF7, 0xE6, 0xB8);

    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    public static readonly SKSamplingOptions Sharp = new(SKCubicResampler.CatmullRom);

    public static SKImage Paint(int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas);
        return surface.Snapshot();
    }

    public static SKImage Resized(this SKImage image, int width, int height) =>
        Paint(width, height, canvas => canvas.DrawImage(image, new SKRect(0, 0, width, height), Smooth));

    /// <summary>
    /// The letters of names and titles. They come from the repository and not from the system, so that they look the same
    /// whoever builds the game.
    /// </summary>
    public static readonly SKTypeface SerifFace = SKTypeface.FromFile(ContentFolder.At("Fonts/serif-700.otf"));

    public static SKFont Serif(float size) => new(SerifFace, size);

    public static void Save(this SKImage image, string path) => File.WriteAllBytes(path, image.ToWebp());

    public static SKColor Faded(this SKColor colour, float opacity) => colour.WithAlpha((byte)(255 * Math.Clamp(opacity, 0, 1)));

    public static SKPaint Flat(SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver) =>
        new() { IsAntialias = true, Color = colour, BlendMode = blend };

    public static SKPaint Line(SKColor colour, float width) =>
        new() { IsAntialias = true, Color = colour, IsStroke = true, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>Colours at even distances from one height to another.</summary>
    public static SKPaint Fall(float from, float to, params SKColor[] colours) => new()
    {
        IsAntialias = true,
        Shader = SKShader.CreateLinearGradient(new(0, from), new(0, to), colours, SKShaderTileMode.Clamp),
    };

    /// <summary>Fills a polygon, and disposes the paint.</summary>
    public static void Polygon(this SKCanvas canvas, SKPaint paint, params IEnumerable<SKPoint> points)
    {
        using (paint)
        using (var path = Outline(points))
            canvas.DrawPath(path, paint);
    }

    public static void Box(this SKCanvas canvas, SKPaint paint, float left, float top, float width, float height)
    {
        using (paint)
            canvas.DrawRect(left, top, width, height, paint);
    }

    public static void Oval(this SKCanvas canvas, SKPaint paint, float x, float y, float across, float down)
    {
        using (paint)
            canvas.DrawOval(x, y, across, down, paint);
    }

    public static SKPath Outline(IEnumerable<SKPoint> points)
    {
        using var path = new SKPathBuilder();
        path.AddPoly([.. points]);
        return path.Detach();
    }

    /// <summary>The corners of a facet, flat edge up.</summary>
    public static SKPoint[] Hexagon(float x, float y, float radius, float turn = 0) => [.. Enumerable.Range(0, 6)
        .Select(corner => MathF.SinCos(turn + corner * MathF.PI / 3))
            .Select(at => new SKPoint(x + at.Cos * radius, y + at.Sin * radius))];

    /// <summary>A facet cut into its lit planes.</summary>
    public static void Facet(this SKCanvas canvas, float x, float y, float radius, float strength)
    {
        var corners = Hexagon(x, y, radius);
        foreach (var (side, light) in (ReadOnlySpan<(int, float)>)[(2, 0.5f), (3, 1), (4, 0.6f), (5, 0.3f), (0, 0.1f),
            (1, 0.25f)])
            canvas.Polygon(Flat(SKColors.White.Faded(light * strength)), new(x, y), corners[side], corners[(side + 1) % 6]);
    }
}
