using SkiaSharp;

namespace Nerith.UI;

/// <summary>The path from one quest of a map to the next: dotted while it is closed, and lit as far as it has opened.</summary>
public sealed class QuestPath : Graphic
{
    const float Thickness = 10, LitThickness = 5.5f, DotThickness = 4, DotLength = 4, DotPitch = 15;

    [Authored] readonly Color ground = Color.White, closed = Color.White;

    float share;

    [Authored]
    public Color Light
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The lit share of its length, from 0 to 1.</summary>
    public float Share
    {
        get => share;
        set => Change(ref share, value);
    }

    public void Lay(Vector2 from, Vector2 to)
    {
        var offset = to - from;
        Quad.AnchoredPosition = from;
        Quad.SizeDelta = new(offset.Length(), Thickness);
        Quad.LocalAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        var reached = float.Lerp(area.Left, area.Right, share);
        if (share < 1)
            Stroke(reached, area.Right, closed, Thickness);
        for (var x = area.Right - DotLength; x > reached; x -= DotPitch)
            Stroke(x, x + DotLength, ground, DotThickness);
        if (share <= 0)
            return;
        Stroke(area.Left, reached, ground, Thickness);
        Stroke(area.Left, reached, Light, LitThickness);
        // A spark runs ahead while the path opens.
        if (share < 1)
            Stroke(reached, reached + 1, ground, 2 * Thickness);

        void Stroke(float from, float to, Color color, float width)
        {
            paint.ColorF = new(color.R, color.G, color.B, color.A);
            paint.StrokeWidth = width;
            canvas.DrawLine(from, area.MidY, to, area.MidY, paint);
        }
    }
}
