using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// Heaped clouds around a place that looks down on them, as sheets on which the "cloud" look paints those of the sky. Its texture
/// coordinates are places in the engine's strip of clouds, and the outline's width says how far a place rises above the cloud's foot.
/// </summary>
static class CloudSea
{
    /// <summary>Which part of the strip's height is painted: from the highest crown to where all heaps still stand side by side.</summary>
    const float Crown = 0.17f, Foot = 0.885f;

    /// <summary>A place in the strip that lies amid a heap, so that nothing of a level surface is cut out.</summary>
    static readonly Vector2 amid = new(0.84f, 0.7f);

    public static Mesh Of(Line line) => line.Text("reach") is null ? Ring(line) : Level(line);

    /// <summary>A ring of a radius and a height, or an arc of it, whose ends sink.</summary>
    static Mesh Ring(Line line)
    {
        const int Rows = 2;
        const float DegreesEach = 5, Wander = 0.09f, Lean = 0.4f;
        var size = line.Pair("of");
        var arc = line.Pair("arc", new(0, 360));
        var begin = line.Number("from");
        var turns = line.Number("times", 3) * (arc.Y - arc.X) / 360;
        var isWhole = arc.Y - arc.X >= 360;
        var columns = (int)MathF.Ceiling((arc.Y - arc.X) / DegreesEach);
        return Mesh.Sheet(columns, Rows, At).Change(vertex => vertex with
        {
            Uv = new(begin + vertex.Uv.X * turns, float.Lerp(Crown, Foot, vertex.Uv.Y)),
            Outline = 1 - vertex.Uv.Y,
        });

        Vector3 At(float u, float v)
        {
            var angle = float.DegreesToRadians(float.Lerp(arc.X, arc.Y, u));
            var height = size.Y * (1 - v);
            var sunk = isWhole ? 0 : size.Y * MathF.Pow(MathF.Abs(2 * u - 1), 3);
            var radius = size.X * (1 + Wander * MathF.Sin(3 * angle + 9 * begin) + Wander / 2 * MathF.Sin(8 * angle + 5 * begin));
            return new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * (radius + height * Lean) + Vector3.UnitY * (height - sunk);
        }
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
