using SkiaSharp;

namespace Nerith.Engine;

/// <summary>One colour, or a gradient of several.</summary>
/// <param name="Angle">
/// The direction of the gradient, clockwise in degrees: 0 is up, 90 right, 180 down. It ends in the corners.
/// </param>
sealed record Brush(IReadOnlyList<Stop> Stops, float Angle = 180)
{
    /// <summary>A placeholder for the colour that a shape is given. Its opacity is kept.</summary>
    public static readonly Color Tint = new(-1, -1, -1);

    public Brush(Color color) : this([new Stop(color, 0)]) { }

    public Color First => Stops[0].Color;

    public Brush WithTint(Color tint) => Stops.Any(static stop => IsTint(stop.Color))
        ? Each(stop => IsTint(stop.Color) ? tint with { A = tint.A * stop.Color.A } : stop.Color)
        : this;

    public Brush Faded(float alpha) => alpha == 1 ? this : Each(stop => stop.Color with { A = stop.Color.A * alpha });

    /// <summary>Gives a paint the brush's colours for an area.</summary>
    public void Apply(SKPaint paint, SKRect area)
    {
        paint.Shader?.Dispose();
        paint.Shader = null;
        paint.ColorF = First.ToSkiaF();
        if (Stops.Count == 1)
            return;
        paint.ColorF = new SKColorF(1, 1, 1);
        var (sin, cos) = MathF.SinCos(Angle * MathF.PI / 180);
        var half = (MathF.Abs(area.Width * sin) + MathF.Abs(area.Height * cos)) / 2;
        paint.Shader = SKShader.CreateLinearGradient(
            new SKPoint(area.MidX - sin * half, area.MidY + cos * half),
            new SKPoint(area.MidX + sin * half, area.MidY - cos * half),
            [.. Stops.Select(static stop => stop.Color.ToSkia())],
            [.. Stops.Select(static stop => stop.Position)],
            SKShaderTileMode.Clamp);
    }

    /// <summary>A mixture of two brushes. If one is null, the other fades.</summary>
    public static Brush? Lerp(Brush? from, Brush? to, float share) => (from, to) switch
    {
        (null, null) => null,
        (null, _) => to.Faded(share),
        (_, null) => from.Faded(1 - share),
        _ when to.Stops.Count >= from.Stops.Count => to.Each(stop => Color.Lerp(from.At(stop.Position), stop.Color, share)),
        _ => from.Each(stop => Color.Lerp(stop.Color, to.At(stop.Position), share))
    };

    static bool IsTint(Color color) => color.R == Tint.R;

    Brush Each(Func<Stop, Color> color) =>
        this with { Stops = [.. Stops.Select(stop => stop with { Color = color(stop) })] };

    Color At(float position)
    {
        var next = 0;
        while (next < Stops.Count && Stops[next].Position < position)
            next++;
        if (next == 0 || next == Stops.Count)
            return Stops[Math.Min(next, Stops.Count - 1)].Color;
        var before = Stops[next - 1];
        var after = Stops[next];
        return Color.Lerp(before.Color, after.Color, (position - before.Position) / (after.Position - before.Position));
    }
}

/// <summary>A colour of a gradient, with its place from 0 to 1.</summary>
readonly record struct Stop(Color Color, float Position);
