using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Paints the marks of a brush that shaders lay over large surfaces, as one picture that tiles without a seam. Red is soft
/// cloudy grey, green are blades of grass as seen from above, blue are fallen leaves.
/// </summary>
static class BrushMarks
{
    const int Size = 256;

    public static SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Black);
        using var noise = SKShader.CreatePerlinNoiseFractalNoise(1 / 64f, 1 / 64f, 5, 7, new SKSizeI(Size, Size));
        using var paint = new SKPaint { Shader = noise };
        // Stretched so that it reaches from dark to light.
        paint.ColorFilter = SKColorFilter.CreateColorMatrix([2.2f, 0, 0, 0, -0.6f, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
        surface.Canvas.DrawPaint(paint);
        paint.Shader = null;
        paint.BlendMode = SKBlendMode.Plus;
        Add(Blades, [0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
        Add(Leaves, [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
        return surface.Snapshot();

        void Add(Action<SKCanvas> draw, float[] toChannel)
        {
            using var marks = SKSurface.Create(surface.PeekPixels().Info);
            marks.Canvas.Clear(new(118, 118, 118));
            draw(marks.Canvas);
            using var picture = marks.Snapshot();
            paint.ColorFilter = SKColorFilter.CreateColorMatrix(toChannel);
            surface.Canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        }
    }

    /// <summary>Tufts whose blades lean outwards; later ones are lighter, as their tips are nearer to the sun.</summary>
    static void Blades(SKCanvas canvas)
    {
        const int Tufts = 900;
        var chance = new Chance(5);
        for (var tuft = 0; tuft < Tufts; tuft++)
        {
            var root = new SKPoint(chance.Range(0f, Size), chance.Range(0f, Size));
            var light = 40 + 135 * tuft / Tufts;
            var lean = chance.Range(0, MathF.Tau);
            for (var blade = 0; blade < 6; blade++)
                Mark(canvas, root, lean + chance.Range(-0.9f, 0.9f), chance.Range(8f, 17f), 0.9f, light + chance.Range(-28, 40));
        }
    }

    static void Leaves(SKCanvas canvas)
    {
        var chance = new Chance(9);
        for (var leaf = 0; leaf < 620; leaf++)
            Mark(canvas, new(chance.Range(0f, Size), chance.Range(0f, Size)), chance.Range(0, MathF.Tau), chance.Range(9f, 15f),
                chance.Range(2.6f, 4f), chance.Range(50, 205));
    }

    /// <summary>One pointed stroke; what leaves the picture on one side comes in on the other.</summary>
    static void Mark(SKCanvas canvas, SKPoint from, float direction, float length, float halfWidth, int light)
    {
        var (sin, cos) = MathF.SinCos(direction);
        SKPoint At(float along, float across) =>
            new(from.X + cos * along * length - sin * across * halfWidth, from.Y + sin * along * length + cos * across * halfWidth);
        using var builder = new SKPathBuilder();
        builder.MoveTo(At(0, 0));
        builder.QuadTo(At(0.4f, 2), At(1, 0.3f));
        builder.QuadTo(At(0.4f, -2), At(0, 0));
        using var shape = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = new((byte)light, (byte)light, (byte)light) };
        for (var x = -Size; x <= Size; x += Size)
            for (var y = -Size; y <= Size; y += Size)
            {
                if (!shape.Bounds.IntersectsWith(SKRect.Create(-x, -y, Size, Size)))
                    continue;
                canvas.Save();
                canvas.Translate(x, y);
                canvas.DrawPath(shape, paint);
                canvas.Restore();
            }
    }
}
