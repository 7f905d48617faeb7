using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>Lanes of strands side by side, from root to tip, with the band of light that runs around a head.</summary>
static class HairPaint
{
    const int Lanes = 5, Lane = 100, Height = 512;

    /// <summary>The fall at which the band of light lies.</summary>
    const float Band = 0.70f;

    public static Region Paint(Atlas atlas, SKColor light, SKColor dark) => atlas.Paint(Lanes * Lane, Height, canvas =>
    {
        var random = new Random(7);
        float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());
        using var ground = new SKPaint();
        ground.Shader = SKShader.CreateLinearGradient(default, new(0, Height),
            [light.Towards(dark, 0.2f), light.Towards(dark, 0.26f), light.Lighter(0.05f), light.Towards(dark, 0.2f), light,
                light.Towards(dark, 0.6f)],
            [0, Along(0.48f), Along(Band + 0.08f), Along(1.45f), Along(2.3f), Along(4.2f)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Lanes * Lane, Height, ground);
        for (var lane = 0; lane < Lanes; lane++, canvas.Translate(Lane, 0))
        {
            for (var streak = 0; streak < 3; streak++)
                Streak(canvas, Any(15, 85), Any(0.75f, 1.3f), Any(2, 6), Any(3, 7), dark.WithAlpha(60));
            Streak(canvas, Any(30, 70), 0, Any(0.45f, 0.6f), 9, dark.WithAlpha(90));
            Streak(canvas, Any(25, 75), Any(0.8f, 0.95f), 5, 1.8f, dark.WithAlpha(190));
            Streak(canvas, Any(35, 65), Any(1.8f, 2.1f), Any(2.7f, 3.2f), 9, light.Lighter(0.5f).WithAlpha(120));
            Streak(canvas, Any(15, 35), 0.86f, 1.7f, 13, dark.WithAlpha(70));
            canvas.Glow(Lane / 2, Along(Band) * Height, Lane * 0.6f, 30, light.Lighter(0.4f), 0.6f);
            canvas.Stroke(new(4, Along(Band) * Height), new(Lane - 4, Along(Band) * Height), 7, light.Lighter(0.66f));
            for (var x = 14f; x < Lane - 12; x += Any(10, 22))
                Streak(canvas, x, Band - Any(0.02f, 0.07f), Band + 0.03f + 0.12f * MathF.Pow(Any(0, 1), 2), Any(9, 16),
                    light.Lighter(0.66f));
            // A drawn line along both edges parts one strand from the next.
            Streak(canvas, 3, 0.12f, 30, 7, dark.WithAlpha(200));
            Streak(canvas, Lane - 3, 0.2f, 30, 7, dark.WithAlpha(200));
        }
    });

    /// <summary>Where a fall lies on the picture's height: the head gets more room than the long ends.</summary>
    public static float Along(float fall) => fall / (fall + 1);

    /// <param name="across">From one edge of the strand, −1, to the other.</param>
    public static Vector2 Place(int lane, float across, float along) => new((lane % Lanes + 0.5f + 0.47f * across) / Lanes, along);

    static void Streak(SKCanvas canvas, float x, float from, float to, float width, SKColor colour) =>
        canvas.Stroke(new(x, Along(from) * Height), new(x, Along(to) * Height), width, colour);
}
