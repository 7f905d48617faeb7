using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>The parts of the atlas with which a face is painted.</summary>
sealed class FacePaint
{
    static readonly SKColor Rose = new(0xF6, 0x80, 0x84);

    /// <summary>The middle of the left cheek, and how far its blush reaches.</summary>
    public static readonly Vector2 Cheek = new(0.178f, 0.226f), CheekSize = new(0.118f, 0.054f);

    /// <summary>What reddens around the tip of a nose that weeps.</summary>
    public static readonly Vector2 Nose = new(0, HeadShape.NoseHeight), NoseSize = new(0.064f, 0.034f);

    /// <summary>Where the iris is painted white.</summary>
    public static readonly Vector2 Gleam = new(0.30f, 0.40f);

    /// <summary>Where the iris has the brightest tone of its own colour.</summary>
    public static readonly Vector2 Glow = new(0.5f, 0.84f);

    /// <summary>Where the mouth has the colour of the line below it.</summary>
    public static readonly Vector2 LowerLip = new(0.5f, 0.96f);

    public Region Skin { get; }
    public Region Flushed { get; }
    public Region Water { get; }
    public Region White { get; }
    public Region Iris { get; }
    public Region Lash { get; }
    public Region LashSoft { get; }
    public Region LidRim { get; }
    public Region Crease { get; }
    public Region Brow { get; }
    public Region Blush { get; }
    public Region Mouth { get; }

    /// <param name="strands">The mesh of the hair, which casts a painted shadow on the face.</param>
    /// <param name="shadow">How far that shadow lies below it.</param>
    public FacePaint(Atlas atlas, FaceTraits traits, SKColor skin, SKColor eyes, SKColor hair, Mesh strands, float shadow,
        IEnumerable<Stubble> stubble, SKColor beard)
    {
        var lash = hair.Darker(0.36f).Towards(new(0x30, 0x16, 0x22), 0.6f + 0.15f * traits.Sag);
        var shade = skin.Towards(new(0xE6, 0x86, 0x84), 0.40f);
        var warm = lash.Towards(new(0xC0, 0x54, 0x54), 0.6f);
        Skin = atlas.Paint(512, 512, canvas => PaintFace(canvas, 512));
        Flushed = atlas.Paint(128, 128, canvas =>
        {
            PaintFace(canvas, 128);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.Glow(Cheek.X * side, Cheek.Y, CheekSize.X * 0.95f, CheekSize.Y * 0.95f, Rose,
                    0.64f * (1 - 0.5f * traits.Wrinkles));
            canvas.Glow(Nose.X, Nose.Y, NoseSize.X * 0.95f, NoseSize.Y * 0.95f, Rose, 0.22f);
        });
        Water = atlas.Paint(16, 16, canvas => PaintWater(canvas, skin));
        Iris = atlas.Paint(256, 256, canvas => PaintIris(canvas, eyes, traits.Pupil));
        White = atlas.Paint(16, 128, PaintWhite);
        var lips = new SKColor(0xA8, 0x50, 0x54).Towards(shade.Darker(0.62f), 0.2f * traits.Sag);
        Mouth = atlas.Paint(128, 64, canvas => PaintMouth(canvas, lips));
        Lash = atlas.Paint(64, 16,
            canvas => canvas.GradientAcross(64, 16, warm, lash, lash, lash, lash, lash.Towards(warm, 0.5f)));
        LashSoft = atlas.Paint(64, 16, canvas => canvas.GradientAcross(64, 16, warm, warm.Towards(lash, 0.3f), shade));
        LidRim = atlas.Paint(8, 16, canvas => canvas.Gradient(8, 16, lash, SKColors.White));
        Crease = atlas.Fill(shade.Towards(warm, 0.45f).Towards(shade.Darker(0.62f), 0.8f * traits.Sag));
        Brow = atlas.Fill(hair.Darker(0.72f + 0.2f * traits.Wrinkles).Towards(warm, 0.25f)
            .Towards(beard.Darker(0.84f), 0.7f * traits.Sag));
        Blush = atlas.Fill(Rose.Darker(0.88f));

        void PaintFace(SKCanvas canvas, int size)
        {
            PaintSkin(canvas, size, traits, skin, shade, strands, shadow);
            foreach (var growth in stubble)
                PaintStubble(canvas, growth, beard);
        }
    }

    /// <summary>Texture coordinates of a point on the face: a projection from the front.</summary>
    public static Vector2 Uv(float x, float y) => new(0.5f + x, Math.Clamp(1 - y, 0, 1));

    static void PaintSkin(SKCanvas canvas, int size, FaceTraits traits, SKColor skin, SKColor shade, Mesh strands,
        float shadow)
    {
        canvas.Clear(skin);
        canvas.Scale(size, -size);
        canvas.Translate(0.5f, -1);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Glow(0.205f * side, 0.245f, 0.120f, 0.055f, Rose, 0.26f * traits.Blush);
            canvas.Glow(0.185f * side, 0.412f, 0.135f, 0.062f, shade, 0.75f);
        }
        PaintForms(canvas, traits, shade);
        PaintShadowOfHair(canvas, shade, strands, shadow, 0.3f * traits.Sag);
        canvas.Glow(0, traits.MouthHeight - 0.014f, 0.036f * traits.MouthWidth, 0.015f, Rose, 0.42f * traits.Lips);
        canvas.Glow(0, HeadShape.NoseHeight + 0.004f, 0.030f, 0.024f, Rose, 0.16f);
        // An old nose has wings instead of the one stroke that stands for a young one.
        var youth = 1 - traits.Sag;
        canvas.Stroke(new(0.002f, HeadShape.NoseHeight + 0.010f), new(-0.002f, HeadShape.NoseHeight - 0.014f),
            0.006f * youth * MathF.Max(0, 1 - 2 * traits.Nose), shade.Darker(0.80f));
        canvas.Glow(-0.008f, HeadShape.NoseHeight + 0.012f, 0.006f, 0.010f, SKColors.White, 0.9f * youth);
        if (traits.Nose > 0)
            PaintNose(canvas, shade, traits.Nose);
        if (traits.Sag > 0)
            PaintNostrils(canvas, shade, traits.Sag, traits.Old);
        PaintMarks(canvas, traits, shade);
        if (traits.Old > 0)
            // They begin before a face changes its form.
            PaintFolds(canvas, skin, shade, MathF.Sqrt(traits.Old) * MathF.Max(1, traits.Wrinkles));
    }

    /// <summary>What turns away from the light: the cheeks towards the jaw, one side of the nose, the hollow below the lips.</summary>
    static void PaintForms(SKCanvas canvas, FaceTraits traits, SKColor shade)
    {
        var youth = 1 - traits.Sag;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Glow(0.330f * side, 0.200f, 0.090f, 0.200f, shade, 0.75f * youth);
            canvas.Glow(0.215f * side, 0.050f, 0.120f, 0.085f, shade, 0.60f * youth);
        }
        canvas.Glow(-0.022f, HeadShape.NoseHeight + 0.060f, 0.020f, 0.080f, shade, 0.48f * youth);
        canvas.Glow(0.002f, HeadShape.NoseHeight - 0.018f, 0.024f, 0.010f, shade.Darker(0.95f), 0.8f * youth);
        canvas.Glow(0, traits.MouthHeight - 0.040f, 0.034f, 0.010f, shade, 0.3f * youth);
    }

    /// <summary>The shade beside the bridge of a grown-up's nose, and the line below its wings.</summary>
    static void PaintNose(SKCanvas canvas, SKColor shade, float size)
    {
        var line = shade.Darker(0.80f);
        const float Tip = HeadShape.NoseHeight;
        canvas.Glow(-0.030f, Tip + 0.050f, 0.020f, 0.075f, shade.Darker(0.92f), 0.75f * size);
        canvas.Stroke(new(-0.022f, Tip + 0.100f), new(-0.033f, Tip - 0.002f), 0.0055f,
            line.WithAlpha((byte)(170 * size)), bow: 0.004f);
        canvas.Stroke(new(-0.034f, Tip - 0.004f), new(0.024f, Tip - 0.012f), 0.0065f * size + 0.001f,
            line.WithAlpha((byte)(230 * size)), bow: 0.010f);
    }

    /// <summary>The wings of a nose that has grown broad, and its rosy tip with the light on it.</summary>
    static void PaintNostrils(SKCanvas canvas, SKColor shade, float size, float old)
    {
        const float Tip = HeadShape.NoseHeight;
        var line = shade.Darker(0.76f).WithAlpha((byte)(150 * size));
        canvas.Glow(0, Tip - 0.022f, 0.046f, 0.014f, shade.Darker(0.92f), 0.8f * size);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.Stroke(new(0.046f * side, Tip + 0.014f), new(0.026f * side, Tip - 0.018f), 0.0070f * size, line,
                bow: 0.016f * side);
        canvas.Glow(0, Tip + 0.006f, 0.056f, 0.040f, Rose, 0.34f * (1 - 0.45f * old) * size);
        canvas.Glow(-0.006f, Tip + 0.016f, 0.016f, 0.014f, SKColors.White, 0.6f * size);
    }

    /// <summary>
    /// What a long life leaves in a face: a few thin lines, as ink draws them, and hardly any shade beside them. Broad soft folds would
    /// look like smudges from where most pictures show a face.
    /// </summary>
    static void PaintFolds(SKCanvas canvas, SKColor skin, SKColor shade, float depth)
    {
        var light = skin.Towards(SKColors.White, 0.45f);
        var ink = shade.Darker(0.70f).Towards(Rose, 0.12f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The temple, the socket of the eye, the hollow below the cheekbone, and the bag below the eye.
            canvas.Glow(0.345f * side, 0.450f, 0.080f, 0.150f, shade, 0.55f * depth);
            canvas.Glow(0.105f * side, 0.385f, 0.040f, 0.050f, shade, 0.45f * depth);
            canvas.Glow(0.275f * side, 0.165f, 0.070f, 0.075f, shade, 0.60f * depth);
            canvas.Glow(0.168f * side, 0.302f, 0.060f, 0.014f, light, 0.45f * depth);
        }
        (float X, float Y, float ToX, float ToY, float Width, float Bow, float Strength)[] folds =
        [
            // Around the mouth. They begin below what reddens on cheeks and nose, which is painted too coarsely for lines.
            (0.064f, 0.208f, 0.114f, 0.126f, 0.0090f, 0.019f, 0.78f),
            // Below the eyes, and beside them where laughter was.
            (0.108f, 0.282f, 0.222f, 0.282f, 0.0075f, 0.020f, 0.70f), (0.266f, 0.354f, 0.316f, 0.376f, 0.0070f, -0.004f, 0.75f),
            (0.270f, 0.334f, 0.326f, 0.332f, 0.0070f, 0.001f, 0.75f), (0.262f, 0.314f, 0.306f, 0.292f, 0.0070f, 0.005f, 0.75f),
            // Across the forehead.
            (0.004f, 0.572f, 0.150f, 0.566f, 0.0060f, -0.008f, 0.34f), (0.000f, 0.618f, 0.120f, 0.614f, 0.0055f, -0.007f, 0.28f),
        ];
        foreach (var (x, y, toX, toY, width, bow, strength) in folds)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.Stroke(new(x * side, y), new(toX * side, toY), width * (0.6f + 0.4f * depth),
                    ink.WithAlpha((byte)(255 * strength * MathF.Min(1, depth))), bow * side);
    }

    /// <summary>Single hairs, dense in the middle of the path, few at its edges.</summary>
    static void PaintStubble(SKCanvas canvas, Stubble growth, SKColor colour)
    {
        const int Hairs = 420;
        var random = new Random(3);
        for (var hair = 0; hair < Hairs; hair++)
        {
            var t = random.NextSingle();
            var along = growth.Path.Direction(t);
            // The sum of two throws lies in the middle more often.
            var aside = (random.NextSingle() + random.NextSingle() - 1) * growth.Width;
            var root = growth.Path[t] + new Vector3(-along.Y, along.X, 0) * aside;
            var length = float.Lerp(0.02f, 0.05f, random.NextSingle());
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.Stroke(new(root.X * side, root.Y), new((root.X - 0.2f * length) * side, root.Y - length), 0.006f,
                    colour.WithAlpha(170));
        }
    }

    static void PaintMarks(SKCanvas canvas, FaceTraits traits, SKColor shade)
    {
        (float X, float Y)[] freckles = [(0.085f, 0.252f), (0.118f, 0.232f), (0.146f, 0.256f), (0.176f, 0.230f),
            (0.205f, 0.252f)];
        using var paint = new SKPaint { IsAntialias = true, Color = shade.Darker(0.86f) };
        foreach (var (x, y) in traits.HasFreckles ? freckles : [])
        {
            canvas.DrawCircle(x, y, 0.0042f, paint);
            canvas.DrawCircle(-x - 0.006f, 0.486f - y, 0.0042f, paint);
        }
        paint.Color = shade.Darker(0.42f);
        if (traits.Mole is [var left, var up])
            canvas.DrawCircle(left, up, 0.0062f, paint);
    }

    /// <param name="softness">1 for the shadow of thin, old hair, which has no edge; 0 for one that is drawn.</param>
    static void PaintShadowOfHair(SKCanvas canvas, SKColor shade, Mesh strands, float drop, float softness)
    {
        const float Aside = 0.010f;
        using var shadow = new SKPathBuilder();
        foreach (var corners in strands.Indices.Select(index => strands.Vertices[index].Position).Chunk(3))
            if (corners.All(corner => corner.Z > 0.15f) && Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).Z > 0)
                shadow.AddPoly([.. corners.Select(corner => new SKPoint(corner.X * 0.95f + Aside, corner.Y - drop))]);
        using var path = shadow.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = shade.Darker(0.97f).WithAlpha((byte)(235 - 75 * softness)) };
        using var blur = softness > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.014f * softness) : null;
        paint.MaskFilter = blur;
        canvas.DrawPath(path, paint);
    }

    static void PaintIris(SKCanvas canvas, SKColor colour, float pupil)
    {
        canvas.Scale(256);
        var deep = colour.Darker(0.36f).Towards(new(0x28, 0x14, 0x3C), 0.4f);
        colour.ToHsv(out var hue, out var saturation, out _);
        // The light at the bottom of the iris is shifted towards yellow or cyan.
        var bright = SKColor.FromHsv((hue + (hue is < 70 or > 270 ? 24 : -24) + 360) % 360, saturation * 0.55f, 100);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(deep);
        paint.Shader =
            SKShader.CreateLinearGradient(new(0, 0.2f), new(0, 0.95f),
                [deep, colour.Darker(0.7f), colour, colour.Towards(bright, 0.6f)],
            [0, 0.32f, 0.6f, 1], SKShaderTileMode.Clamp);
        canvas.DrawOval(0.5f, 0.5f, 0.455f, 0.465f, paint);
        paint.Shader = null;
        canvas.Glow(0.5f, 0.84f, 0.32f, 0.15f, bright, 0.95f);
        for (var ray = 0; ray < 11; ray++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * (0.1f + 0.8f * ray / 10));
            var reach = ray % 2 == 0 ? 0.43f : 0.37f;
            canvas.Stroke(new(0.5f + cos * 0.25f, 0.5f + sin * 0.25f), new(0.5f + cos * reach, 0.5f + sin * reach), 0.03f,
                bright.WithAlpha(150));
        }
        paint.Color = colour.Darker(0.55f).WithAlpha(130);
        canvas.DrawOval(0.5f, 0.47f, 0.26f, 0.25f, paint);
        paint.Color = deep.Darker(0.8f);
        canvas.DrawOval(0.5f, 0.47f, 0.125f * pupil, 0.16f / MathF.Sqrt(pupil), paint);
        canvas.Glow(0.70f, 0.33f, 0.17f, 0.08f, new(0xB0, 0xB8, 0xFF), 0.5f);
        paint.Color = SKColors.White;
        canvas.DrawOval(Gleam.X, Gleam.Y, 0.145f, 0.115f, paint);
        canvas.DrawOval(0.75f, 0.66f, 0.048f, 0.038f, paint);
        canvas.DrawOval(0.22f, 0.52f, 0.030f, 0.024f, paint);
    }

    /// <summary>
    /// Clear water on skin, from the eye (left) to the tip of its drop: a cool edge, and light that falls in above and gathers below.
    /// </summary>
    static void PaintWater(SKCanvas canvas, SKColor skin)
    {
        var clear = skin.Towards(SKColors.White, 0.45f);
        var deep = skin.Darker(0.94f).Towards(new(0xA8, 0xD4, 0xFF), 0.35f);
        var edge = new SKColor(0x78, 0xBC, 0xF4);
        canvas.Gradient(16, 16, edge, clear, SKColors.White, SKColors.White, clear, edge);
        canvas.Save();
        canvas.ClipRect(new(7, 0, 16, 16));
        canvas.Gradient(16, 16, edge, deep, deep, deep, deep, edge);
        canvas.Glow(13.5f, 9, 3.2f, 6.5f, SKColors.White, 1);
        canvas.Glow(9.8f, 5.5f, 2.4f, 3.4f, SKColors.White, 1);
        canvas.Restore();
    }

    /// <summary>The upper lid shades the eye.</summary>
    static void PaintWhite(SKCanvas canvas)
    {
        canvas.Clear(new(0xFF, 0xFC, 0xFC));
        canvas.Gradient(16, 52, new(0xB0, 0xA4, 0xC4), new(0xC4, 0xBA, 0xD6), new(0xDC, 0xD4, 0xE8));
    }

    static void PaintMouth(SKCanvas canvas, SKColor line)
    {
        canvas.Gradient(128, 64, new(0x8C, 0x30, 0x44), new(0xC0, 0x50, 0x5C));
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFF, 0xF8, 0xF4) };
        canvas.DrawRoundRect(18, 2, 92, 14, 6, 6, paint);
        paint.Color = new(0xF4, 0x94, 0x94);
        canvas.DrawOval(64, 56, 52, 22, paint);
        paint.Color = line;
        canvas.DrawRect(0, 0, 128, 8, paint);
        paint.Color = line.Towards(Rose, 0.5f);
        canvas.DrawRect(0, 56, 128, 8, paint);
    }
}
