using SkiaSharp;

namespace Nerith.ADV;

/// <summary>A haze that is clear in an oval in the middle of the screen and opaque in the corners.</summary>
public sealed class EdgeHaze : Graphic
{
    /// <summary>Distances from the middle, relative to a corner, and the haze's opacity at each of them.</summary>
    static readonly float[] stops = [0.48f, 0.6f, 0.72f, 0.86f, 1], opacities = [0, 0.1f, 0.42f, 0.85f, 1];

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var oval = SKMatrix.CreateScaleTranslation(area.Width / MathF.Sqrt(2), area.Height / MathF.Sqrt(2),
            area.MidX, area.MidY);
        var colors = Array.ConvertAll(opacities, opacity => (SKColor)new SKColorF(Color.R, Color.G, Color.B, Color.A * opacity));
        using var haze = SKShader.CreateRadialGradient(SKPoint.Empty, 1, colors, stops, SKShaderTileMode.Clamp, oval);
        using var paint = new SKPaint { Shader = haze };
        canvas.DrawRect(area, paint);
    }
}
