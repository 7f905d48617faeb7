using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>The painted pieces of a face.</summary>
sealed class FacePaint
{
    public Region Skin { get; }
    public Region White { get; }
    public Region Iris { get; }
    public Region Lash { get; }
    public Region LashSoft { get; }
    public Region LidRim { get; }
    public Region Crease { get; }
    public Region Brow { get; }
    public Region Blush { get; }
    public Region Mouth { get; }

    public FacePaint(Atlas atlas, SKColor skin, SKColor eyes, SKColor hair)
    {
        var lash = hair.Darker(0.30f).Towards(new(0x2A, 0x1C, 0x24), 0.55f);
        var shade = skin.Towards(new(0xE8, 0x8C, 0x7C), 0.34f);
        Skin = atlas.Paint(512, 512, canvas => PaintSkin(canvas, skin, shade));
        Iris = atlas.Paint(256, 256, canvas => PaintIris(canvas, eyes));
        White = atlas.Paint(128, 128, PaintWhite);
        Mouth = atlas.Paint(128, 64, canvas => PaintMouth(canvas, shade));
        Lash = atlas.Paint(64, 16, canvas => canvas.GradientAcross(64, 16, lash.Towards(shade, 0.25f), lash, lash, lash));
        LashSoft = atlas.Fill(lash.Towards(shade, 0.45f));
        LidRim = atlas.Paint(8, 16, canvas => canvas.Gradient(8, 16, lash, shade));
        Crease = atlas.Fill(shade.Darker(0.74f));
        Brow = atlas.Fill(hair.Darker(0.50f).Towards(new(0x6A, 0x34, 0x34), 0.3f));
        Blush = atlas.Fill(new(0xF0, 0x7C, 0x7C));
    }

    // The head unrolled: u 0.5 is the middle of the face, 1 / 3.6 of the width is a radian.
    static void PaintSkin(SKCanvas canvas, SKColor skin, SKColor shade)
    {
        canvas.Clear(skin);
        canvas.Scale(512);
        static float U(float angle) => 0.5f + angle / 3.6f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Glow(U(0.50f * side), 1 - 0.235f, 0.085f, 0.055f, new(0xF5, 0x84, 0x80), 0.34f);
            canvas.Glow(U(0.42f * side), 1 - 0.43f, 0.07f, 0.03f, shade, 0.5f);
        }
        // The fringe throws its shade on the forehead, lower at the temples.
        using var shadow = new SKPathBuilder();
        shadow.MoveTo(0, 0);
        shadow.LineTo(1, 0);
        for (var step = 0; step <= 24; step++)
        {
            var angle = 1.7f - 3.4f * step / 24;
            shadow.LineTo(U(angle), 1 - (0.565f - 0.075f * MathF.Pow(MathF.Abs(angle), 1.5f) + (step % 2) * 0.012f));
        }
        using var path = shadow.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = shade.WithAlpha(170) };
        canvas.DrawPath(path, paint);
        canvas.Glow(0.5f, 1 - 0.118f, 0.026f, 0.010f, shade, 0.55f);
        canvas.Glow(0.5f, 1 - 0.283f, 0.010f, 0.014f, SKColors.White, 0.9f);
        canvas.Glow(0.5f, 1 - 0.242f, 0.013f, 0.008f, shade.Darker(0.9f), 0.95f);
    }

    static void PaintIris(SKCanvas canvas, SKColor colour)
    {
        canvas.Scale(256);
        var deep = colour.Darker(0.34f).Towards(new(0x24, 0x1A, 0x3A), 0.4f);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(deep);
        // Light falls in from above and gathers at the bottom of the iris.
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0.08f), new(0, 0.95f), [deep, colour.Darker(0.72f), colour, colour.Lighter(0.45f)], [0, 0.36f, 0.66f, 1], SKShaderTileMode.Clamp);
        canvas.DrawOval(0.5f, 0.5f, 0.455f, 0.455f, paint);
        paint.Shader = null;
        canvas.Glow(0.5f, 0.80f, 0.26f, 0.13f, colour.Lighter(0.75f), 0.75f);
        for (var ray = 0; ray < 26; ray++)
        {
            var angle = MathF.PI * (0.06f + 0.88f * ray / 25);
            var (sin, cos) = MathF.SinCos(angle);
            paint.Color = colour.Lighter(0.6f).WithAlpha((byte)(ray % 2 == 0 ? 90 : 45));
            paint.StrokeWidth = 0.009f;
            canvas.DrawLine(0.5f + cos * 0.23f, 0.5f + sin * 0.23f, 0.5f + cos * 0.41f, 0.5f + sin * 0.41f, paint);
        }
        paint.Color = deep.Darker(0.8f);
        canvas.DrawOval(0.5f, 0.47f, 0.17f, 0.19f, paint);
        canvas.Glow(0.5f, 0.12f, 0.5f, 0.24f, deep.Darker(0.7f), 0.9f);
        paint.Color = SKColors.White;
        canvas.DrawOval(0.33f, 0.30f, 0.115f, 0.125f, paint);
        paint.Color = SKColors.White.WithAlpha(225);
        canvas.DrawOval(0.68f, 0.70f, 0.055f, 0.060f, paint);
        paint.Color = SKColors.White.WithAlpha(150);
        canvas.DrawOval(0.60f, 0.83f, 0.028f, 0.028f, paint);
    }

    static void PaintWhite(SKCanvas canvas)
    {
        canvas.Gradient(128, 128, new(0xA8, 0xA4, 0xC4), new(0xB4, 0xB0, 0xCC), new(0xF4, 0xF2, 0xF8), new(0xFF, 0xFD, 0xFC), new(0xFF, 0xFD, 0xFC));
    }

    static void PaintMouth(SKCanvas canvas, SKColor shade)
    {
        var line = shade.Darker(0.46f).Towards(new(0x8A, 0x30, 0x34), 0.4f);
        canvas.Clear(line);
        using var paint = new SKPaint { IsAntialias = true, Color = new(0x9C, 0x3A, 0x44) };
        canvas.DrawRect(0, 9, 128, 46, paint);
        paint.Color = new(0xFF, 0xF8, 0xF4);
        canvas.DrawRoundRect(18, 2, 92, 16, 6, 6, paint);
        paint.Color = new(0xEE, 0x86, 0x86);
        canvas.DrawOval(64, 58, 40, 17, paint);
        paint.Color = line;
        canvas.DrawRect(0, 0, 128, 8, paint);
        canvas.DrawRect(0, 56, 128, 8, paint);
    }
}
