using System.Numerics;
using SkiaSharp;

namespace Nerith.Makers.ItemIcons;

/// <summary>
/// Paints an icon from flat shapes: each is raised, lit and outlined, and throws its shadow on those before it.
/// </summary>
static class Relief
{
    const float Square = 100, LineWidth = 0.75f;

    static readonly SKColor shadow = new(0x16, 0x12, 0x34);

    public static SKImage Paint(IEnumerable<Piece> pieces, int size)
    {
        var unit = size / Square;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        foreach (var piece in pieces)
        {
            using var shape = new SKPath(piece.Shape);
            shape.Transform(SKMatrix.CreateScale(unit, unit));
            if (piece.Form is Form.Paint or Form.Glow)
                Fill(surface.Canvas, shape, piece.Material.Colours, piece.Form == Form.Glow ? 4 * unit : 0);
            else
                Raise(surface.Canvas, shape, piece, unit);
        }
        return Lifted(surface, unit);
    }

    /// <summary>
    /// A dark line around everything and a shadow below keep the icon readable on any ground, also when it is small.
    /// </summary>
    static SKImage Lifted(SKSurface surface, float unit)
    {
        using var icon = surface.Snapshot();
        using var contour = SKImageFilter.CreateDropShadow(0, 0, 0.45f * unit, 0.45f * unit, shadow);
        using var lift = new SKPaint();
        lift.ImageFilter = SKImageFilter.CreateDropShadow(0.6f * unit, 1.6f * unit, unit, unit, shadow.WithAlpha(90), contour);
        surface.Canvas.Clear();
        surface.Canvas.DrawImage(icon, 0, 0, SKSamplingOptions.Default, lift);
        return surface.Snapshot();
    }

    static void Fill(SKCanvas canvas, SKPath shape, SKColor[] colours, float blur)
    {
        var box = shape.TightBounds;
        using var paint = new SKPaint { IsAntialias = true };
        paint.MaskFilter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        paint.Shader = SKShader.CreateLinearGradient(box.Location, new SKPoint(box.Right, box.Bottom), colours,
            SKShaderTileMode.Clamp);
        canvas.DrawPath(shape, paint);
    }

    static void Raise(SKCanvas canvas, SKPath shape, Piece piece, float unit)
    {
        if (piece.Form != Form.Hollow && piece.Material.Finish != Finish.Glass)
        {
            using var cast = new SKPaint { BlendMode = SKBlendMode.SrcATop };
            cast.ImageFilter = SKImageFilter.CreateDropShadowOnly(unit, 1.5f * unit, unit, unit, shadow.WithAlpha(95));
            canvas.DrawPath(shape, cast);
        }
        var field = new DistanceField(shape, (int)(2 * unit) + 2);
        var heights = Heights(field, piece.Form, unit);
        var width = field.Area.Width;
        var box = shape.TightBounds;
        var pixels = new byte[heights.Length * 4];
        for (var i = width; i < heights.Length - width; i++)
        {
            var depth = field.Values[i];
            var covered = Math.Clamp(depth + LineWidth * unit + 0.5f, 0, 1);
            if (covered == 0)
                continue;
            var x = field.Area.Left + i % width;
            var y = field.Area.Top + i / width;
            var across = 0.35f * (x - box.Left) / box.Width + 0.65f * (y - box.Top) / box.Height;
            var normal = Vector3.Normalize(new(heights[i - 1] - heights[i + 1], heights[i - width] - heights[i + width], 2));
            var colour = Vector4.Lerp(piece.Material.Outline(across), piece.Material.Shade(normal, across),
                Math.Clamp(depth + 0.5f, 0, 1));
            for (var channel = 0; channel < 4; channel++)
                pixels[i * 4 + channel] = (byte)(Math.Clamp(colour[channel] * (channel == 3 ? covered : 1), 0, 1) * 255);
        }
        var layout = new SKImageInfo(width, field.Area.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var lit = SKImage.FromPixelCopy(layout, pixels);
        canvas.DrawImage(lit, field.Area.Left, field.Area.Top, SKSamplingOptions.Default);
    }

    static float[] Heights(DistanceField field, Form form, float unit)
    {
        var deepest = MathF.Max(field.Values.Max(), 0.5f);
        var smooth = form == Form.Round ? field.Smoothed(Math.Max(1, (int)(deepest / 4))) : null;
        return [.. field.Values.Select((depth, i) => form switch
        {
            Form.Flat => Dome(depth, 1.1f * unit),
            Form.Soft => Dome(depth, MathF.Min(3.6f * unit, deepest)),
            Form.Round => Dome(float.Lerp(depth, smooth![i], Easing.Step(0, deepest * 0.6f, depth)), deepest),
            Form.Cut => MathF.Min(depth, deepest * 0.2f) * 0.55f + MathF.Min(depth, deepest * 0.5f) * 0.6f,
            Form.Ridge => depth * 0.62f,
            _ => -Dome(depth, MathF.Min(2.4f * unit, deepest))
        })];

        static float Dome(float depth, float radius)
        {
            if (depth <= 0)
                return depth * 2;
            return depth >= radius ? radius * 0.85f : MathF.Sqrt(depth * (2 * radius - depth)) * 0.85f;
        }
    }
}

/// <summary>The relief that a flat shape gets.</summary>
enum Form
{
    /// <summary>A sheet with a thin edge.</summary>
    Flat,
    /// <summary>A slab with rounded edges.</summary>
    Soft,
    /// <summary>Blown up like a cushion.</summary>
    Round,
    /// <summary>A facet for each edge, around a table.</summary>
    Cut,
    /// <summary>Facets that meet along the middle, as on a blade.</summary>
    Ridge,
    /// <summary>Sunk into what is below.</summary>
    Hollow,
    /// <summary>Colour on the surface, without light of its own.</summary>
    Paint,
    /// <summary>A haze of light.</summary>
    Glow
}

/// <param name="Shape">On a square of 100, y down.</param>
sealed record Piece(Form Form, Material Material, SKPath Shape);
