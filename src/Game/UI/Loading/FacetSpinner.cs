using SkiaSharp;

namespace Nerith.General;

/// <summary>The sign for loading: a hexagon whose six triangles light up one after the other.</summary>
public sealed class FacetSpinner : Graphic, IUpdate
{
    const int Planes = 6;
    const float TurnSeconds = 1.2f;

    /// <summary>The distance of each triangle from the centre and its size, in shares of the radius.</summary>
    const float Gap = 0.13f, Reach = 0.85f;

    static readonly SKColor dark = new(0x12, 0x9A, 0xA2, 0x70), lit = new(0x7E, 0xDD, 0xD6), gleam = new(0xF0, 0xFF, 0xFD);

    public void Update() => MarkChanged();

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var radius = area.Width / 2;
        for (var i = 0; i < Planes; i++)
        {
            // 1 for the triangle that the light has just reached, decreasing for those behind it.
            var light = 1 - (float)((Time.UnscaledNow / TurnSeconds + 1 - (double)i / Planes) % 1);
            var tip = new SKPoint(area.MidX, area.MidY) + LoadingDrawing.Corner(i + 0.5f, radius * Gap);
            paint.Color = dark.Towards(lit, light).Towards(gleam, MathF.Pow(light, 5));
            canvas.Polygon(paint, tip, tip + LoadingDrawing.Corner(i, radius * Reach), tip + LoadingDrawing.Corner(i + 1, radius * Reach));
        }
    }
}
