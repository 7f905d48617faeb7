/*
 * Paints the sky layers of a scenery: Easel.Backdrop calls the method that PainterOf picks for a
 * layer, in the order of Scenery.Layers, so later layers cover earlier ones. Backdrop has already
 * scaled the canvas, so positions here are pixels of the full picture. Colours, the sun's place
 * and random numbers come from the easel, and nothing is kept between calls. Since the painters
 * draw from one Random, adding or removing a call of Any changes what is painted after it.
 */
using SkiaSharp;
using static Nerith.Studio.Pictures.Easel;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Pictures;

/// <summary>Paints what is in the sky.</summary>
static class Heavens
{
    public static void Stars(SKCanvas canvas, Easel easel)
    {
        // Steps of 160 to the right and 36 down make a slanting band, from (0, 60) to (1280, 348)
        // before the jitter.
        for (var cloud = 0; cloud < 9; cloud++)
            canvas.Glow(cloud * 160, 60 + cloud * 36 + easel.Any(-40, 40), 220, 110, easel.Accent, 0.13f);
        for (var star = 0; star < 420; star++)
        {
            var y = easel.Any(0, Horizon);
            // The fifth power keeps most stars tiny: a draw of 0.5 gives a radius of 0.87, and
            // only draws near 1 approach 3.
            var size = 0.8f + 2.2f * MathF.Pow(easel.Any(0, 1), 5);
            canvas.Oval(Flat(SKColors.White.Faded(easel.Any(0.4f, 1) * (1.1f - y / Horizon))), easel.Any(0, Width), y,
                size, size);
        }
    }

    /// <summary>
    /// The moon hangs at SunPlace and takes its lower colour from Sun, so it covers the glow that
    /// Backdrop painted there.
    /// </summary>
    public static void Moon(SKCanvas canvas, Easel easel)
    {
        const float Radius = 96;
        var x = easel.SunPlace.X;
        var y = easel.SunPlace.Y;
        canvas.Oval(Fall(y - Radius, y + Radius, SKColors.White, easel.Sun), x, y, Radius, Radius);
        for (var sea = 0; sea < 9; sea++)
            canvas.Glow(x + easel.Any(-50, 50), y + easel.Any(-50, 55), easel.Any(18, 40), easel.Any(16, 32), easel.Middle, 0.2f);
    }

    public static void Clouds(SKCanvas canvas, Easel easel)
    {
        for (var wisp = 0; wisp < 16; wisp++)
            canvas.Glow(easel.Any(0, Width), easel.Any(30, 330), easel.Any(140, 340), easel.Any(8, 22),
                easel.Sun.Lighter(0.5f), 0.35f);
        Cumulus(canvas, easel, easel.Free + easel.Any(-80, 80), Horizon - 30, 330, 330);
        // Width - Free mirrors the free side, so this lower heap rises on the figure's side.
        Cumulus(canvas, easel, Width - easel.Free + easel.Any(-200, 200), Horizon - 10, 380, 220);
        for (var x = 0f; x < Width; x += 330)
            Cumulus(canvas, easel, x + easel.Any(0, 160), Horizon + 20, 240, easel.Any(80, 130));
    }

    /// <summary>A heap of puffs from its top down; each has a lit side towards the sun.</summary>
    static void Cumulus(SKCanvas canvas, Easel easel, float middle, float foot, float width, float height)
    {
        const int Heaps = 16;
        var lit = easel.Sun.Lighter(0.6f).Towards(easel.Low, 0.2f);
        var shade = easel.Middle.Towards(easel.Low, 0.3f).Towards(easel.Top, 0.2f);
        for (var heap = 0; heap < Heaps; heap++)
        {
            // Grows from 1/16 to 1, so the top heap strays by a sixteenth of the width and the
            // lowest by all of it, which gives a pile with a broad foot.
            var down = (heap + 1f) / Heaps;
            var x = middle + easel.Any(-1, 1) * width * down;
            var y = foot - height * (1 - down);
            var size = height * easel.Any(0.16f, 0.26f);
            using var puffs = new SKPathBuilder();
            puffs.AddOval(SKRect.Create(x - size * 1.3f, y - size * 0.7f, size * 2.6f, size * 1.7f));
            for (var puff = 0; puff < 14; puff++)
            {
                // Angles of about half a turn, with the sine subtracted, put the puffs on the
                // upper rim and leave the underside smooth.
                var (sin, cos) = MathF.SinCos(easel.Any(-0.2f, MathF.PI + 0.2f));
                puffs.AddCircle(x + cos * size * 1.2f, y - sin * size * 0.7f, size * easel.Any(0.16f, 0.42f));
            }
            // Oval and puffs form one path, so the translucent shade is blended once, without
            // seams where they overlap.
            using var path = puffs.Detach();
            using var paint = Fall(y - size, y + size, lit.Towards(shade, down * 0.35f), lit.Towards(shade, 0.55f),
                shade.Faded(0.75f));
            canvas.DrawPath(path, paint);
        }
    }

    public static void Rays(SKCanvas canvas, Easel easel)
    {
        var sun = easel.SunPlace;
        var towards = MathF.Atan2(Height - sun.Y, Width / 2 - sun.X);
        for (var ray = 0; ray < 14; ray++)
        {
            var angle = towards + easel.Any(-0.8f, 0.8f);
            var half = easel.Any(0.008f, 0.05f);
            SKPoint End(float turn) => sun + new SKPoint(MathF.Cos(turn) * 1200, MathF.Sin(turn) * 1200);
            var paint = Flat(SKColors.White, SKBlendMode.Screen);
            // The light is fully gone at 1000, before the triangle ends at 1200, so its outer edge
            // can't be seen.
            paint.Shader = SKShader.CreateRadialGradient(sun, 1000, [easel.Sun.Faded(0.26f), easel.Sun.Faded(0)],
                SKShaderTileMode.Clamp);
            canvas.Polygon(paint, sun, End(angle - half), End(angle + half));
        }
    }

    /// <summary>A magic circle of facets behind the figure.</summary>
    public static void Sigil(SKCanvas canvas, Easel easel)
    {
        var x = easel.Head.X;
        var y = easel.Head.Y + 120;
        var turn = easel.Any(0, 1);
        var light = easel.Accent.Lighter(0.6f);
        canvas.Glow(x, y, 560, 560, easel.Accent, 0.5f);
        foreach (var (radius, width) in (ReadOnlySpan<(float, float)>)[(430, 5), (414, 2), (352, 3), (210, 2)])
            canvas.Oval(Line(light.Faded(0.85f), width), x, y, radius, radius);
        for (var star = 0; star < 2; star++)
            canvas.Polygon(Line(light.Faded(0.8f), 3), Hexagon(x, y, 352, turn + star * MathF.PI / 6));
        for (var mark = 0; mark < 36; mark++)
        {
            // The marks stand 10 degrees apart at 383, midway between the rings of 352 and 414;
            // each third one is a large outline.
            var (sin, cos) = MathF.SinCos(turn + mark * MathF.Tau / 36);
            var (paint, size) = mark % 3 == 0 ? (Line(light, 3), 22) : (Flat(light.Faded(0.7f)), 8);
            canvas.Polygon(paint, Hexagon(x + cos * 383, y + sin * 383, size, turn));
        }
    }
}
