using SkiaSharp;

namespace Nerith.Makers.Tools;

/// <summary>Strokes and colours that all painters share.</summary>
public static class Painting
{
    const int WebpQuality = 90;

    public static SKColor Towards(this SKColor from, SKColor to, float share) => new(
        Mix(from.Red, to.Red, share), Mix(from.Green, to.Green, share), Mix(from.Blue, to.Blue, share), from.Alpha);

    public static SKColor Lighter(this SKColor colour, float share) => colour.Towards(SKColors.White, share);

    /// <summary>Scales the brightness and keeps the colour rich.</summary>
    public static SKColor Darker(this SKColor colour, float factor)
    {
        colour.ToHsv(out var hue, out var saturation, out var value);
        return SKColor.FromHsv(hue, Math.Min(100, saturation * (1 + (1 - factor) * 0.35f)), value * factor);
    }

    /// <summary>A soft spot.</summary>
    public static void Glow(this SKCanvas canvas, float x, float y, float width, float height, SKColor colour, float strength)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var full = colour.WithAlpha((byte)(255 * strength));
        var half = colour.WithAlpha((byte)(255 * strength * 0.5f));
        paint.Shader = SKShader.CreateRadialGradient(default, 1, [full, half, colour.WithAlpha(0)], [0, 0.5f, 1],
            SKShaderTileMode.Clamp);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(width, height);
        canvas.DrawCircle(0, 0, 1, paint);
        canvas.Restore();
    }

    /// <summary>A stroke of a brush: pointed at both ends, and bent to one side if it has a bow.</summary>
    public static void Stroke(this SKCanvas canvas, SKPoint from, SKPoint to, float width, SKColor colour, float bow = 0)
    {
        var direction = SKPoint.Normalize(to - from);
        SKPoint Beside(float distance) => new((from.X + to.X) / 2 - direction.Y * distance, (from.Y + to.Y) / 2 + direction.X * distance);
        using var outline = new SKPathBuilder();
        outline.MoveTo(from);
        outline.QuadTo(Beside(bow + width), to);
        outline.QuadTo(Beside(bow - width), from);
        using var path = outline.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        canvas.DrawPath(path, paint);
    }

    public static string Hex(this SKColor colour) => $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";

    /// <summary>Fills a box from top to bottom with colours at even distances.</summary>
    public static void Gradient(this SKCanvas canvas, float width, float height, params SKColor[] colours) =>
        canvas.Fill(width, height, new(0, height), colours);

    public static void GradientAcross(this SKCanvas canvas, float width, float height, params SKColor[] colours) =>
        canvas.Fill(width, height, new(width, 0), colours);

    public static byte[] ToPng(this SKImage picture)
    {
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    /// <summary>For pictures of the interface: a quarter of a PNG, and nobody sees the difference.</summary>
    public static byte[] ToWebp(this SKImage picture)
    {
        using var file = picture.Encode(SKEncodedImageFormat.Webp, WebpQuality);
        return file.ToArray();
    }

    static void Fill(this SKCanvas canvas, float width, float height, SKPoint end, SKColor[] colours)
    {
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateLinearGradient(default, end, colours, SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, width, height, paint);
    }

    static byte Mix(byte from, byte to, float share) => (byte)Math.Clamp(from + (to - from) * share + 0.5f, 0, 255);
}
