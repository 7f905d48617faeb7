/*
 * Makes the drifting specks of a picture in two steps: Gather chooses place, size and kind and
 * records each speck as a small picture around its own origin, then Scatter draws these pictures
 * at their places and disposes of them. The flag isNear selects the layer in front of the figure,
 * with fewer and larger specks that keep away from the face. Randomness comes from the easel, so
 * the order of the draws decides the result.
 */
using SkiaSharp;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Pictures;

/// <summary>
/// Paints what drifts through the air: many small ones behind the figure, a few large and blurred ones in front.
/// </summary>
static class Motes
{
    /// <summary>Radius in pixels around the face that stays free.</summary>
    const float Clearing = 190;

    /// <summary>The largest distance from the middle of a mote to its edge.</summary>
    const float Reach = 100;

    public static void Scatter(SKCanvas canvas, Easel easel, bool isNear)
    {
        foreach (var speck in Gather(easel, isNear))
            using (speck.Shape)
                canvas.DrawPicture(speck.Shape, speck.Position.X, speck.Position.Y);
    }

    /// <summary>
    /// The caller owns the Shape of each returned speck and must dispose of it, as Scatter does.
    /// </summary>
    public static List<Speck> Gather(Easel easel, bool isNear)
    {
        List<Speck> specks = [];
        for (var mote = 0; mote < (isNear ? 22 : 70); mote++)
        {
            var position = new SKPoint(easel.Any(0, Easel.Width), easel.Any(0, Easel.Height));
            var size = isNear ? easel.Any(5, 17) : easel.Any(2, 7);
            // Measured to the speck's middle. A rejected speck isn't replaced, so the near layer
            // may hold fewer than 22.
            if (isNear && SKPoint.Distance(position, easel.Head) < Clearing)
                continue;
            // Every fourth try becomes a light whatever the scenery asks for: 18 of the 70 far
            // ones.
            var kind = mote % 4 == 0 ? Mote.Lights : easel.Motes;
            using var recorder = new SKPictureRecorder();
            // The recorded area must hold the widest shape: a lantern of size 17 glows to 17 * 4.5
            // = 76.5, within Reach. A larger size or factor may need a larger Reach.
            Paint(recorder.BeginRecording(new SKRect(-Reach, -Reach, Reach, Reach)), easel, kind, size);
            specks.Add(new(kind, position, size, recorder.EndRecording()));
        }
        return specks;
    }

    static void Paint(SKCanvas canvas, Easel easel, Mote kind, float size)
    {
        var colour = easel.Accent.Lighter(easel.Any(0.1f, 0.7f));
        switch (kind)
        {
            // Must stand before the plain case. Larger lights become pale hexagons, smaller ones
            // twinkling crosses; far sizes end at 7, so hexagons are rarer there.
            case Mote.Lights when size > 6:
                canvas.Polygon(Flat(easel.Sun.Faded(0.16f), SKBlendMode.Screen), Hexagon(0, 0, size * 2.2f));
                break;
            case Mote.Lights:
                canvas.Glow(0, 0, size * 4, size * 4, colour, 0.5f);
                canvas.Oval(Flat(SKColors.White), 0, 0, size * 2.4f, size * 0.2f);
                canvas.Oval(Flat(SKColors.White), 0, 0, size * 0.2f, size * 2.4f);
                break;
            case Mote.Snow:
                canvas.Glow(0, 0, size * 1.2f, size * 1.2f, SKColors.White, 1);
                break;
            case Mote.Embers:
                // With y pointing down, a negative angle makes the streak rise to the right.
                canvas.RotateDegrees(easel.Any(-50, -25));
                canvas.Glow(0, 0, size * 3, size * 1.2f, easel.Accent, 0.7f);
                canvas.Oval(Flat(easel.Sun.Lighter(0.5f)), 0, 0, size * 1.2f, size * 0.18f);
                break;
            case Mote.Shards:
                canvas.RotateDegrees(easel.Any(0, 360));
                canvas.Polygon(Flat(colour.Faded(0.8f)), new(0, -size * 1.8f), new(size * 0.7f, 0), new(0, size * 1.2f),
                    new(-size * 0.7f, 0));
                // Covers just the left half of the diamond, which then looks like a lit facet.
                canvas.Polygon(Flat(SKColors.White.Faded(0.7f)), new(0, -size * 1.8f), new(0, size * 1.2f), new(-size * 0.7f, 0));
                break;
            case Mote.Lanterns:
                canvas.Glow(0, 0, size * 4.5f, size * 4.5f, easel.Accent, 0.5f);
                canvas.Oval(Fall(-size, size, easel.Accent, easel.Sun.Lighter(0.5f), easel.Sun), 0, 0, size * 0.75f, size);
                break;
            case Mote.Leaves:
                Petal(canvas, easel, easel.Accent.Towards(easel.Sun, easel.Any(0, 0.7f)), size);
                break;
            // Petals end up here, as the one kind without a case of its own.
            default:
                Petal(canvas, easel, colour, size);
                break;
        }
    }

    static void Petal(SKCanvas canvas, Easel easel, SKColor colour, float size)
    {
        canvas.RotateDegrees(easel.Any(0, 360));
        using var outline = new SKPathBuilder();
        outline.MoveTo(-size * 1.2f, 0);
        outline.CubicTo(-size * 0.3f, -size * easel.Any(0.5f, 1.1f), size, -size * 0.7f, size * 1.2f, 0);
        outline.QuadTo(size * 0.3f, size * easel.Any(0.3f, 1.1f), -size * 1.2f, 0);
        using var path = outline.Detach();
        using var paint = Fall(-size / 2, size / 2, colour.Lighter(0.5f), colour);
        // Far sizes stay below 7, so only large near petals and leaves are blurred; size 14 gives
        // a sigma of 2.
        paint.MaskFilter = size > 12 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size / 7) : null;
        canvas.DrawPath(path, paint);
    }
}

/// <summary>One mote, painted around its place.</summary>
sealed record Speck(Mote Kind, SKPoint Position, float Size, SKPicture Shape);

/// <summary>
/// Scenery.Motes isn't required, so a scenery without it gets the first value, Lights.
/// </summary>
enum Mote { Lights, Petals, Snow, Embers, Shards, Lanterns, Leaves }
