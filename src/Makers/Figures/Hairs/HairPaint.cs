using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>Lanes of strands side by side, from root to tip, with the band of light that runs around a head.</summary>
static class HairPaint
{
    const int Lanes = 5, Lane = 100, Height = 512;

    public static Region Paint(Atlas atlas, SKColor light, SKColor dark, Shine shine) => atlas.Paint(Lanes * Lane, Height, canvas =>
    {
        var random = new Random(7);
        using var ground = new SKPaint();
        ground.Shader = SKShader.CreateLinearGradient(default, new(0, Height),
            [light.Towards(dark, 0.5f), light.Towards(dark, 0.3f), light.Towards(dark, 0.12f), light.Towards(dark, 0.24f), light,
                light.Towards(dark, 0.6f)],
            [Along(0.1f), Along(0.42f), Along(shine.Fall + 0.04f), Along(1.25f), Along(2.3f), Along(4.2f)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Lanes * Lane, Height, ground);
        for (var lane = 0; lane < Lanes; lane++, canvas.Translate(Lane, 0))
        {
            PaintStrands(canvas, light, dark, random);
            shine.Paint(canvas, Lane, Height, Gloss(light), random);
            // A drawn line along both edges parts one strand from the next.
            Streak(canvas, 3, 0.12f, 30, 7, dark.WithAlpha(200));
            Streak(canvas, Lane - 3, 0.2f, 30, 7, dark.WithAlpha(200));
        }
    });

    /// <summary>
    /// Two partings of uneven distance, each with a lit edge beside it, and hairs that run free between them.
    /// </summary>
    static void PaintStrands(SKCanvas canvas, SKColor light, SKColor dark, Random random)
    {
        float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());
        Streak(canvas, Any(40, 60), 0, Any(0.5f, 0.65f), 13, dark.WithAlpha(110));
        for (var streak = 0; streak < 4; streak++)
        {
            Streak(canvas, Any(12, 88), Any(0.1f, 0.5f), Any(0.9f, 1.3f), Any(2, 4), dark.WithAlpha(70));
            Streak(canvas, Any(12, 88), Any(0.85f, 1.6f), Any(2.4f, 6), Any(3, 7), dark.WithAlpha(60));
            Streak(canvas, Any(12, 88), Any(0.95f, 1.8f), Any(2.2f, 4), Any(3, 6), light.Lighter(0.3f).WithAlpha(110));
        }
        foreach (var x in (ReadOnlySpan<float>)[Any(20, 42), Any(58, 82)])
        {
            var root = Any(0.74f, 1);
            Streak(canvas, x, root, 14, 4.5f, dark.WithAlpha(170));
            Streak(canvas, x + 5, root + 0.1f, 6, 3.5f, light.Lighter(0.35f).WithAlpha(150));
        }
    }

    /// <summary>
    /// Light on hair keeps the hair's colour and leans a little towards yellow, or cyan on cold colours.
    /// </summary>
    public static SKColor Gloss(SKColor light)
    {
        light.ToHsv(out var hue, out var saturation, out var value);
        var warmer = hue is > 60 and < 300 ? Math.Max(hue - 12, 60) : (hue + 5) % 360;
        return SKColor.FromHsv(warmer, saturation * 0.4f, 70 + 0.3f * value);
    }

    /// <summary>Where a fall lies on the picture's height: the head gets more room than the long ends.</summary>
    public static float Along(float fall) => fall / (fall + 1);

    /// <param name="across">From one edge of the strand, −1, to the other.</param>
    public static Vector2 Uv(int lane, float across, float along) =>
        new((lane % Lanes + 0.5f + 0.47f * across) / Lanes, along);

    static void Streak(SKCanvas canvas, float x, float from, float to, float width, SKColor colour) =>
        canvas.Stroke(new(x, Along(from) * Height), new(x, Along(to) * Height), width, colour);
}
