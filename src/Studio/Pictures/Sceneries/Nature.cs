/*
 * Paints the land layers of a scenery, which Easel.Backdrop calls through PainterOf with the
 * canvas already scaled to full picture pixels. Within a layer, things are mostly painted from far
 * to near, so that nearer ones cover the feet of those behind. Depth shows in two ways:
 * Easel.Distant fades colours into the air as far nears 1, while near grows from 0 towards 1 and
 * enlarges and lowers things. Ridge and Foliage are shared helpers, and shapes vary by the easel's
 * random numbers, whose order matters.
 */
using SkiaSharp;
using static Nerith.Studio.Pictures.Easel;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Pictures;

/// <summary>Paints land, water and what grows.</summary>
static class Nature
{
    public static void Peaks(SKCanvas canvas, Easel easel)
    {
        // The far, high range comes first so that the lower one covers its foot. The mist below
        // adds 0.25 to far, which gives 0.97 at most and so stays within the 0 to 1 of Distant.
        foreach (var (far, height) in (ReadOnlySpan<(float, float)>)[(0.72f, 230), (0.52f, 130)])
            for (var x = easel.Any(-150, 0); x < Width + 200; x += easel.Any(170, 300))
            {
                var top = new SKPoint(x, Horizon - height * easel.Any(0.5f, 1));
                var reach = (Horizon - top.Y) * 1.9f;
                var side = easel.SunPlace.X > x ? 1 : -1;
                var lit = Ridge(easel, top, x + side * reach);
                var dark = Ridge(easel, top, x - side * reach);
                var rock = easel.Distant(far).Towards(easel.Top, 0.4f);
                var mist = easel.Distant(far + 0.25f);
                // The outline runs down the lit ridge, along the bottom of the picture and back up
                // the dark ridge to the summit.
                canvas.Polygon(Fall(top.Y, Horizon, rock, mist),
                    [.. lit, new(lit[^1].X, Height), new(dark[^1].X, Height), .. Enumerable.Reverse(dark)]);
                // The sunlit face is laid over the rock. Its inner edge is a new ridge that drops
                // slightly past the summit on the dark side, and its colour fades out at the
                // horizon.
                canvas.Polygon(Fall(top.Y, Horizon, rock.Towards(easel.Sun, 0.65f), mist.Faded(0)),
                    [.. lit, .. Enumerable.Reverse(Ridge(easel, top, x - side * reach * 0.15f))]);
            }
    }

    /// <summary>
    /// Returns ten points from the summit down to 10 pixels below the horizon. The exponent makes
    /// the slope steepest at the top: the first ninth of the way across takes about 15 percent of
    /// the descent.
    /// </summary>
    static SKPoint[] Ridge(Easel easel, SKPoint top, float foot) => [top, .. Enumerable.Range(1, 9).Select(step =>
        new SKPoint(float.Lerp(top.X, foot, step / 9f) + easel.Any(-13, 13),
            float.Lerp(top.Y, Horizon + 10, MathF.Pow(step / 9f, 0.85f))))];

    public static void Hills(SKCanvas canvas, Easel easel)
    {
        for (var row = 0; row < 3; row++)
        {
            // The rows get far values of 0.42, 0.25 and 0.08 at levels 530, 600 and 670.
            var far = 0.42f - row * 0.17f;
            var level = Horizon + 10 + row * 70;
            var phase = easel.Any(0, 9);
            // A long and a short wave share one phase, so the crest moves at most 33 pixels from
            // its level.
            float Crest(float x) => level + MathF.Sin(x / 260 + phase) * 26 + MathF.Sin(x / 97 + phase * 3) * 7;
            var colour = easel.Distant(far);
            for (var tree = 0; tree < 60; tree++)
            {
                var x = easel.Any(0, Width);
                var size = easel.Any(5, 11) * (1 + row * 0.6f);
                // Trees stand only where this wave is positive, which gives groves and clearings
                // about 408 pixels wide. Their feet lie 8 pixels below the crest, so the hill must
                // be painted after them.
                if (MathF.Sin(x / 130 + phase) > 0)
                    canvas.Polygon(Flat(colour.Darker(0.88f)), new(x, Crest(x) - size * 3), new(x + size, Crest(x) + 8),
                        new(x - size, Crest(x) + 8));
            }
            // The crest is sampled from x = 0 to 1340, which has to reach the picture's right
            // edge.
            canvas.Polygon(Fall(level - 30, level + 110, colour.Towards(easel.Sun, 0.22f), colour, easel.Distant(far + 0.12f)),
                [.. Enumerable.Range(0, 68).Select(step => new SKPoint(step * 20, Crest(step * 20))),
                    new(Width, Height), new(0, Height)]);
        }
    }

    public static void Water(SKCanvas canvas, Easel easel)
    {
        canvas.Box(Fall(Horizon, Height, easel.Low.Towards(easel.Middle, 0.5f), easel.Middle.Towards(easel.Land, 0.4f),
            easel.Land),
            0, Horizon, Width, Height - Horizon);
        canvas.Glow(easel.SunPlace.X, Horizon + 70, 170, 150, easel.Sun, 0.55f);
        for (var wave = 0; wave < 420; wave++)
        {
            // The power crowds the waves towards the horizon: a draw of 0.5 becomes 0.31.
            var near = MathF.Pow(easel.Any(0, 1), 1.7f);
            var isGlint = wave % 2 == 0;
            // Multiplying two draws gathers the glints below the sun; their path widens from 140
            // pixels on either side at the horizon to 460 at the bottom.
            var x = isGlint ? easel.SunPlace.X + easel.Any(-1, 1) * easel.Any(0, 140 + 320 * near) : easel.Any(0, Width);
            var colour = isGlint ? easel.Sun.Lighter(0.6f).Faded(0.75f) : (wave % 4 == 1 ? easel.Low : easel.Land).Faded(0.3f);
            canvas.Oval(Flat(colour), x, Horizon + 3 + near * (Height - Horizon), easel.Any(6, 26) * (1 + near * 2.5f),
                0.9f + near * 2);
        }
    }

    public static void Trees(SKCanvas canvas, Easel easel)
    {
        foreach (var (far, count, width) in (ReadOnlySpan<(float, int, float)>)[(0.8f, 16, 9), (0.55f, 9, 17), (0.25f, 5, 34)])
        {
            var colour = easel.Distant(far);
            // Nearer rows stand lower: the feet lie at 558, 605.5 and 662.5.
            var foot = Horizon + 190 * (1 - far);
            for (var tree = 0; tree < count; tree++)
            {
                // Each trunk stays within the first 0.8 of its own slot, so trees are uneven but
                // don't bunch up.
                var x = (tree + easel.Any(0, 0.8f)) * Width / count;
                var lean = easel.Any(-50, 50);
                var fork = easel.Any(120, 320);
                canvas.Polygon(Fall(0, foot, colour, easel.Distant(far + 0.12f)), new(x + lean - width * 0.6f, 0),
                    new(x + lean + width * 0.6f, 0),
                    new(x + width, foot - 50), new(x + width * 2, foot), new(x - width * 2, foot), new(x - width, foot - 50));
                // The branch starts at half the lean and points the other way: a lean of 10 starts
                // it at x + 5 and ends it at x - 40.
                canvas.Polygon(Flat(colour), new(x + lean / 2, fork), new(x + lean / 2, fork + width * 2),
                    new(x - lean * 4, fork - 220));
            }
            // Ground fades in over the trunks' last 50 pixels and hides the feet of this row and
            // those behind it.
            canvas.Box(Fall(foot - 50, foot + 10, colour.Faded(0), colour.Towards(easel.Accent, 0.3f)), 0, foot - 50,
                Width, Height);
            for (var x = 0f; x < Width; x += 110)
                Foliage(canvas, easel, new(x, easel.Any(-20, 150 * far)), 120, colour.Towards(easel.Accent, 0.35f), 13 - 8 * far);
        }
    }

    /// <summary>Leaves or blossom that hang into the upper corners.</summary>
    public static void Boughs(SKCanvas canvas, Easel easel)
    {
        // The sign of side mirrors the offsets, so one set of numbers serves both corners.
        foreach (var (edge, side) in (ReadOnlySpan<(float, int)>)[(0, 1), (Width, -1)])
        {
            canvas.Polygon(Flat(easel.Accent.Darker(0.32f)), new(edge, 150), new(edge + side * 200, 96),
                new(edge + side * 460, 20),
                new(edge + side * 205, 112), new(edge, 186));
            // From dark to light, so the brightest leaves lie on top.
            foreach (var colour in (ReadOnlySpan<SKColor>)[easel.Accent.Darker(0.86f).Towards(easel.Top, 0.12f), easel.Accent,
                easel.Accent.Lighter(0.4f)])
                for (var bunch = 0; bunch < 11; bunch++)
                {
                    // One draw sets both place and depth: at the edge bunches hang down to 270, at
                    // a reach of 520 only to 36.
                    var reach = easel.Any(0, 520);
                    Foliage(canvas, easel, new(edge + side * reach, easel.Any(-20, 270 - reach * 0.45f)), 70, colour, 9);
                }
        }
    }

    static void Foliage(SKCanvas canvas, Easel easel, SKPoint middle, float reach, SKColor colour, float size)
    {
        for (var leaf = 0; leaf < 70; leaf++)
        {
            // An even draw of the distance, not of the area, makes the leaves densest in the
            // middle.
            var away = easel.Any(0, reach);
            var (sin, cos) = MathF.SinCos(easel.Any(0, MathF.Tau));
            canvas.Oval(Flat(colour.Towards(easel.Sun, easel.Any(0, 0.25f))), middle.X + cos * away, middle.Y + sin * away * 0.6f,
                size * easel.Any(0.7f, 1.4f), size * easel.Any(0.5f, 0.9f));
        }
    }

    public static void Meadow(SKCanvas canvas, Easel easel)
    {
        const float Edge = Height - 130;
        canvas.Box(Fall(Edge, Height, easel.Land.Faded(0), easel.Land), 0, Edge, Width, Height - Edge);
        for (var plant = 0; plant < 900; plant++)
        {
            // Rises with the index, so plants are painted from back to front; the last ones root
            // below the picture's lower edge.
            var near = plant / 900f;
            var x = easel.Any(0, Width);
            var y = Edge + 30 + near * 130;
            var size = 2 + near * 7;
            var tip = new SKPoint(x + easel.Any(-2, 4) * size, y - size * easel.Any(5, 10));
            canvas.Polygon(Flat(easel.Land.Towards(easel.Sun, easel.Any(0, 0.4f))), new(x - size / 2, y), tip,
                new(x + size / 2, y));
            // Only each fourth plant flowers. Five steps of 1.26 radians make about one full turn.
            for (var petal = 0; plant % 4 == 0 && petal < 5; petal++)
                canvas.Oval(Flat(easel.Accent.Lighter(plant % 3 * 0.4f)), tip.X + MathF.Cos(petal * 1.26f) * size * 0.8f,
                    tip.Y + MathF.Sin(petal * 1.26f) * size * 0.6f, size * 0.6f, size * 0.5f);
        }
    }

    public static void Crystals(SKCanvas canvas, Easel easel)
    {
        canvas.Box(Fall(Horizon - 80, Horizon + 140, easel.Land.Faded(0), easel.Land), 0, Horizon - 80, Width, Height);
        for (var crystal = 0; crystal < 46; crystal++)
        {
            var near = crystal / 46f;
            var x = easel.Any(0, Width);
            // Crystals grow by 0.4 pixels for each pixel away from the head, so the short ones
            // stand below it: 500 pixels aside adds 200.
            var length = easel.Any(120, 260) + MathF.Abs(x - easel.Head.X) * 0.4f;
            var half = easel.Any(16, 30) * (1 + near);
            var colour = easel.Distant(0.7f - near * 0.6f).Towards(easel.Accent, 0.2f + near * 0.4f);
            canvas.Save();
            canvas.Translate(x, Horizon + 90 + near * 230);
            // Tilts the tips outwards from the picture's middle: 400 pixels to the right gives 10
            // degrees before the jitter.
            canvas.RotateDegrees((x - Width / 2) / 40 + easel.Any(-16, 16));
            // Three facets share edges and tip; the left is brightest and the right darkest,
            // wherever the sun stands.
            foreach (var (from, to, light) in (ReadOnlySpan<(float, float, float)>)[(-1, -0.35f, 0.55f), (-0.35f, 0.45f, 0.25f),
                (0.45f, 1, 0)])
                canvas.Polygon(Fall(-length, 0, colour.Lighter(light), colour.Towards(easel.Land, 0.7f - light)),
                    new(from * half, 80), new(from * half, half * 1.6f - length), new(0, -length),
                        new(to * half, half * 1.6f - length),
                        new(to * half, 80));
            // Without this, the next crystal would start from this one's place and tilt.
            canvas.Restore();
        }
    }
}
