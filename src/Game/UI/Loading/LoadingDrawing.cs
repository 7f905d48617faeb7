using SkiaSharp;

namespace Nerith.General;

/// <summary>Drawing functions that the loading screens share.</summary>
static class LoadingDrawing
{
    /// <summary>A corner of the hexagon around the origin, counted clockwise from the right.</summary>
    public static SKPoint Corner(float index, float radius) =>
        new(radius * MathF.Cos(index * MathF.PI / 3), radius * MathF.Sin(index * MathF.PI / 3));

    public static SKColor Towards(this SKColor from, SKColor to, float share) => (SKColor)new SKColorF(
        float.Lerp(from.Red, to.Red, share) / 255, float.Lerp(from.Green, to.Green, share) / 255,
        float.Lerp(from.Blue, to.Blue, share) / 255, float.Lerp(from.Alpha, to.Alpha, share) / 255);

    public static SKColor Faded(this SKColor color, float alpha) =>
        color.WithAlpha((byte)(255 * Math.Clamp(alpha, 0, 1)));

    public static void Polygon(this SKCanvas canvas, SKPaint paint, params ReadOnlySpan<SKPoint> corners)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(corners[0]);
        foreach (var corner in corners[1..])
            outline.LineTo(corner);
        outline.Close();
        using var path = outline.Detach();
        canvas.DrawPath(path, paint);
    }
}
