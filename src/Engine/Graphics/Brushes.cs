using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Converts the engine's values to Skia's, and makes paints.</summary>
static class Brushes
{
    /// <summary>How textures are sampled when they are drawn larger or smaller than they are.</summary>
    public static SKSamplingOptions Smooth => Display.Current is { PaintsItself: true } ? nearestSize : betweenSizes;

    /// <summary>Blending two mipmap levels takes a processor four times as long as reading one.</summary>
    static readonly SKSamplingOptions nearestSize = new(SKFilterMode.Linear, SKMipmapMode.Nearest),
        betweenSizes = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static SKColor ToSkia(this Color color) =>
        new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public static SKColorF ToSkiaF(this Color color) => new(color.R, color.G, color.B, color.A);

    /// <summary>Skia's y points down, that of the interface up.</summary>
    public static SKRect ToSkia(this Rect rect) => new(rect.X, -rect.Top, rect.Right, -rect.Y);

    /// <summary>A paint that multiplies a picture with a colour.</summary>
    public static SKPaint Tint(Color color) => new()
    {
        IsAntialias = true,
        ColorF = new SKColorF(0, 0, 0, color.A),
        ColorFilter = color with { A = 1 } == Color.White
            ? null
            : SKColorFilter.CreateBlendMode((color with { A = 1 }).ToSkia(), SKBlendMode.Modulate)
    };

    static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + 0.5f);
}
