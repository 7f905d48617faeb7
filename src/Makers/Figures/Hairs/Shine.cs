using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>The band of light that runs around a head, as it lies on each strand. All heights are falls.</summary>
/// <param name="Fall">Where the middle of the band lies.</param>
/// <param name="Thickness">From there to its edges, which are soft.</param>
sealed record Shine(float Fall = 0.70f, float Thickness = 0.09f) : IHairLine
{
    /// <summary>Over which share of a strand the band thins out towards both sides. With 0 it runs on to the next strand.</summary>
    public float Point { get; init; } = 0.6f;

    /// <summary>How much higher it is in the middle of a strand than at the sides.</summary>
    public float Bow { get; init; }

    /// <summary>How much lower it is at a strand's one side than at the other.</summary>
    public float Slant { get; init; }

    /// <summary>How far it swings up and down.</summary>
    public float Wave { get; init; }

    /// <summary>The distance of a second, thinner band below it, if there is one.</summary>
    public float Echo { get; init; }

    /// <summary>If above 0, there is no band: single hairs take the light, up to this length above and below its middle.</summary>
    public float Hairs { get; init; }

    /// <summary>How strong the soft light around the band is.</summary>
    public float Glow { get; init; } = 0.35f;

    /// <summary>Paints the light on one strand of this size.</summary>
    /// <param name="strength">How much of it the strand takes.</param>
    public void Paint(SKCanvas canvas, float width, float height, SKColor gloss, float strength, Random random)
    {
        const float GlowThickness = 0.22f;
        var middle = Point > 0 ? Fall + 0.06f * (random.NextSingle() - 0.5f) : Fall;
        var shares = Breaks(width, random);
        for (var x = 0; x < width; x++)
        {
            var across = (x + 0.5f) / width;
            var taper = Point > 0 ? Easing.Step(0, Point, 1 - MathF.Abs(2 * across - 1)) : 1;
            var fall = middle - Bow * MathF.Sin(MathF.PI * across) + Slant * (across - 0.5f) + Wave * MathF.Sin(MathF.Tau * across);
            PaintColumn(canvas, x, height, fall, GlowThickness, gloss, strength * Glow * (0.5f + 0.5f * taper));
            if (Hairs > 0)
                continue;
            PaintColumn(canvas, x, height, fall, strength * Thickness * taper * shares[x], gloss, MathF.Min(1, 0.5f + 0.5f * shares[x]));
            if (Echo > 0)
                PaintColumn(canvas, x, height, fall + Echo, 0.45f * Thickness * taper * shares[x], gloss, 0.7f);
        }
        if (Hairs > 0)
            PaintHairs(canvas, width, height, middle, gloss, random);
    }

    /// <summary>Hairs run through the band and break it: how much of it is left at each pixel of a strand's width.</summary>
    static float[] Breaks(float width, Random random)
    {
        var shares = new float[(int)width];
        for (float from = 0, to; from < width; from = to)
        {
            to = from + float.Lerp(10, 34, random.NextSingle());
            var share = float.Lerp(0.7f, 1.6f, random.NextSingle());
            for (var x = (int)from; x < MathF.Min(to, width); x++)
                shares[x] = share * MathF.Sqrt(MathF.Sin(MathF.PI * Math.Clamp((x + 0.5f - from) / (to - from), 0.04f, 0.96f)));
        }
        return shares;
    }

    /// <summary>One column of pixels of a band, which fades upwards and downwards.</summary>
    static void PaintColumn(SKCanvas canvas, float x, float height, float fall, float thickness, SKColor gloss, float strength)
    {
        if (thickness < 0.005f)
            return;
        var top = HairPaint.Along(fall - thickness) * height;
        var bottom = HairPaint.Along(fall + thickness) * height;
        using var paint = new SKPaint();
        paint.Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom),
            [gloss.WithAlpha(0), gloss.WithAlpha((byte)(255 * strength)), gloss.WithAlpha(0)], SKShaderTileMode.Clamp);
        canvas.DrawRect(x, top, 1, bottom - top, paint);
    }

    void PaintHairs(SKCanvas canvas, float width, float height, float middle, SKColor gloss, Random random)
    {
        float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());
        for (var x = Any(10, 20); x < width - 8; x += Any(9, 18))
        {
            // The longest are in the middle of the strand, and no two are alike.
            var length = Hairs * (0.25f + 0.75f * MathF.Sin(MathF.PI * x / width)) * Any(0.35f, 1);
            var fall = middle + Any(-0.25f, 0.25f) * Hairs;
            canvas.Stroke(new(x, HairPaint.Along(fall - length) * height), new(x, HairPaint.Along(fall + length) * height), Any(5, 13),
                gloss.WithAlpha((byte)Any(140, 240)));
        }
    }
}
