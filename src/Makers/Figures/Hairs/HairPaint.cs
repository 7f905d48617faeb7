using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>Lanes of strands side by side, from root to tip, with the band of light that runs around a head.</summary>
static class HairPaint
{
    const int Lanes = 5, Lane = 100, Height = 512;

    /// <summary>Where tips lie on the picture's height, below the longest hair.</summary>
    public const float Tip = 0.95f;

    /// <summary>How far each strand's colour leans to the dark one, so that neighbours differ.</summary>
    static readonly float[] Depths = [0, 0.16f, 0.03f, 0.22f, 0.08f];

    /// <summary>How strongly a line parts each strand from the next: where it is faint, two look like one broad one.</summary>
    static readonly byte[] Lines = [200, 130, 215, 90, 170];

    /// <summary>How much of the band of light each strand takes, so that it is no ring.</summary>
    static readonly float[] Glances = [1, 0.55f, 0.9f, 0.35f, 0.75f];

    public static Region Paint(Atlas atlas, SKColor light, SKColor dark, Shine shine) => atlas.Paint(Lanes * Lane, Height, canvas =>
    {
        var random = new Random(7);
        for (var lane = 0; lane < Lanes; lane++, canvas.Translate(Lane, 0))
        {
            PaintGround(canvas, light.Towards(dark, Depths[lane]), dark, TipOf(light, dark), shine);
            PaintRound(canvas, dark);
            PaintStrands(canvas, light, dark, random);
            shine.Paint(canvas, Lane, Height, Gloss(light), Glances[lane], random);
            // A drawn line along both edges parts one strand from the next.
            Streak(canvas, 3, 0.12f, 30, 7, dark.WithAlpha(Lines[lane]));
            Streak(canvas, Lane - 3, 0.2f, 30, 7, dark.WithAlpha(Lines[(lane + 2) % Lanes]));
        }
    });

    static void PaintGround(SKCanvas canvas, SKColor light, SKColor dark, SKColor tip, Shine shine)
    {
        using var ground = new SKPaint();
        ground.Shader = SKShader.CreateLinearGradient(default, new(0, Height),
            [light.Towards(dark, 0.5f), light.Towards(dark, 0.3f), light.Towards(dark, 0.12f), light.Towards(dark, 0.24f), light,
                light.Towards(tip, 0.3f), light.Towards(tip, 0.8f)],
            [Along(0.1f), Along(0.42f), Along(shine.Fall + 0.04f), Along(1.25f), Along(2.3f), Along(4.2f), Tip],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Lane, Height, ground);
    }

    /// <summary>A strand darkens softly towards its edges, as what is round does, whatever side the light comes from.</summary>
    static void PaintRound(SKCanvas canvas, SKColor dark)
    {
        using var round = new SKPaint();
        round.Shader = SKShader.CreateLinearGradient(default, new(Lane, 0),
            [dark.WithAlpha(120), dark.WithAlpha(40), dark.WithAlpha(0), dark.WithAlpha(0), dark.WithAlpha(60), dark.WithAlpha(150)],
            [0, 0.13f, 0.3f, 0.66f, 0.86f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Lane, Height, round);
    }

    /// <summary>
    /// Tips lean to the hue on the far side of the dark colour: red hair to rose, blue to violet, blond to copper.
    /// </summary>
    static SKColor TipOf(SKColor light, SKColor dark)
    {
        light.ToHsv(out var hue, out var saturation, out var value);
        dark.ToHsv(out var darkHue, out var darkSaturation, out var darkValue);
        var turn = (darkHue - hue + 540) % 360 - 180;
        var lean = Math.Clamp(turn * 1.5f, -34, 34);
        return SKColor.FromHsv((hue + lean + 360) % 360, float.Lerp(saturation, darkSaturation, 0.6f),
            float.Lerp(value, darkValue, 0.35f));
    }

    /// <summary>
    /// Two partings of uneven distance, each with a lit edge beside it, and hairs that run free between them.
    /// </summary>
    static void PaintStrands(SKCanvas canvas, SKColor light, SKColor dark, Random random)
    {
        float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());
        Streak(canvas, Any(40, 60), 0, Any(0.5f, 0.65f), 13, dark.WithAlpha(80));
        for (var streak = 0; streak < 2; streak++)
        {
            Streak(canvas, Any(12, 88), Any(0.1f, 0.5f), Any(0.9f, 1.3f), Any(2, 4), dark.WithAlpha(50));
            Streak(canvas, Any(12, 88), Any(0.85f, 1.6f), Any(2.4f, 6), Any(4, 9), dark.WithAlpha(45));
            Streak(canvas, Any(12, 88), Any(0.95f, 1.8f), Any(2.2f, 4), Any(3, 6), light.Lighter(0.3f).WithAlpha(110));
        }
        foreach (var x in (ReadOnlySpan<float>)[Any(20, 42), Any(58, 82)])
        {
            var root = Any(0.74f, 1);
            Streak(canvas, x, root, 14, 4.5f, dark.WithAlpha(120));
            Streak(canvas, x + 5, root + 0.1f, 6, 3.5f, light.Lighter(0.35f).WithAlpha(110));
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
