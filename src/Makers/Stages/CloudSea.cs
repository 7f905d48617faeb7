using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// Heaped clouds around a place that looks down on them, as sheets on which the "cloud" look paints those of the sky. Its texture
/// coordinates are places in the engine's strip of clouds, and the outline's width says how far a place rises above the cloud's foot.
/// </summary>
static class CloudSea
{
    /// <summary>Heights in the strip, counted downwards: the crown of its one tall heap, those of the others, and their foot.</summary>
    const float TallCrown = 0.31f, Crown = 0.54f, Foot = 0.97f;

    /// <summary>A place in the strip that lies amid a heap, so that nothing of a level surface is cut out.</summary>
    static readonly Vector2 amid = new(0.84f, 0.7f);

    public static Mesh Of(Line line) => line.Text("reach") is null ? Ring(line) : Level(line);

    /// <summary>
    /// A ring of a radius and a height, or so many degrees of it around the way ahead, whose ends sink. It isn't quite round, or one
    /// would see that it is a ring.
    /// </summary>
    static Mesh Ring(Line line)
    {
        const int Rows = 2;
        const float Circle = 360, DegreesEach = 5, Wander = 0.09f, Lean = 0.4f;
        var size = line.Pair("of");
        var begin = line.Number("from");
        var spread = line.Number("spread", Circle);
        var times = line.Number("times", 3) * spread / Circle;
        return Mesh.Sheet((int)MathF.Ceiling(spread / DegreesEach), Rows, At).Change(vertex => vertex with
        {
            Uv = new(begin + vertex.Uv.X * times, InStrip(vertex.Uv.X, vertex.Uv.Y)),
            Outline = Raised(vertex.Uv.X, vertex.Uv.Y),
        });

        float InStrip(float u, float v) => float.Lerp(CrownAt(begin + u * times), Foot, v);

        float Raised(float u, float v) => (Foot - InStrip(u, v)) / (Foot - TallCrown);

        Vector3 At(float u, float v)
        {
            var angle = float.DegreesToRadians(spread * (u - 0.5f));
            var height = size.Y * Raised(u, v);
            var sunk = spread < Circle ? size.Y * MathF.Pow(2 * MathF.Abs(u - 0.5f), 3) : 0;
            var radius = size.X * (1 + Wander * MathF.Sin(3 * angle + 9 * begin) + Wander / 2 * MathF.Sin(8 * angle + 5 * begin));
            return new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * (radius + height * Lean) + Vector3.UnitY * (height - sunk);
        }
    }

    /// <summary>How high the heaps reach at a place along the strip. Above that it has single shreds, which belong to the sky.</summary>
    static float CrownAt(float place)
    {
        place -= MathF.Floor(place);
        return float.Lerp(Crown, TallCrown, Easing.Step(0.66f, 0.72f, place) * (1 - Easing.Step(0.94f, 1, place)));
    }

    /// <summary>The level mist between them, from one radius to another.</summary>
    static Mesh Level(Line line)
    {
        const int Columns = 36, Rows = 6;
        var reach = line.Pair("reach");
        return Mesh.Sheet(Columns, Rows, At).Change(static vertex => vertex with { Uv = amid, Outline = 0 });

        Vector3 At(float u, float v)
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            return new Vector3(sin, 0, cos) * float.Lerp(reach.X, reach.Y, v * v);
        }
    }
}
