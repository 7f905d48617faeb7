/*
 * Turns a line into one matrix per copy: Spots chooses places and facings, and Of adds size, turn
 * and lean, mirrors the copy if asked, and sets it on the land. Of runs while its result is
 * enumerated, so the random draws happen then, and a second enumeration draws anew.
 */
using System.Numerics;

namespace Nerith.Makers.Stages;

/// <summary>Where a line puts its copies: singly, in a row, in a ring or scattered.</summary>
static class Placing
{
    /// <param name="land">What copies stand on when their place names no height.</param>
    public static IEnumerable<Matrix4x4> Of(Line line, Land? land, Random random)
    {
        var size = line.Extent("size");
        var vary = line.Number("vary");
        var lean = line.Number("lean");
        var turn = Matrix4x4.CreateFromYawPitchRoll(
            Radians(line.Number("turn")), Radians(line.Number("tilt")), Radians(line.Number("roll")));
        var isMirrored = line.Words.Contains("mirrored");
        // Only an "at" with three numbers names a height; with two or none the copy is raised to
        // the land.
        var isOnLand = line.Numbers("at") is not { Length: 3 };
        var shunsWater = line.Text("scatter") is not null;
        foreach (var (spot, facing) in Spots(line, random))
        {
            // Applied from left to right: the copy is scaled and turned about its own origin, and
            // moved last, so that no turn shifts its spot.
            var pose = Matrix4x4.CreateScale(size * (1 + random.Around(vary))) * turn
                * Matrix4x4.CreateFromYawPitchRoll(Radians(facing), Radians(random.Around(lean)), Radians(random.Around(lean)))
                * Matrix4x4.CreateTranslation(spot);
            // Mirroring follows the move, so the second copy stands across the plane x = 0 and
            // gets the land's height at its own place.
            foreach (var copy in isMirrored ? [pose, pose * Matrix4x4.CreateScale(-1, 1, 1)] : new[] { pose })
            {
                if (!isOnLand || land is null)
                {
                    yield return copy;
                    continue;
                }
                var height = land.HeightAt(copy.Translation);
                // Without a lake, Water is null and the comparison false, so nothing is left out.
                // The height is added to the pose's own, so that one from "to" or "within" counts
                // from the ground.
                if (!(shunsWater && height < land.Water + 0.05f))
                    yield return copy * Matrix4x4.CreateTranslation(0, height, 0);
            }
        }
    }

    static IEnumerable<(Vector3 Spot, float Facing)> Spots(Line line, Random random)
    {
        var at = PositionIn(line, "at");
        var radius = line.Pair("radius");
        var arc = line.Pair("arc", new(0, 360));
        var row = line.Number("row");
        // A row comes before a ring, and a ring before scattering. It needs two copies, as five
        // stand at 0, 0.25, 0.5, 0.75 and 1 of the way.
        if (row > 1)
            return Count(row).Select(index => (Vector3.Lerp(at, PositionIn(line, "to"), index / (row - 1)), 0f));
        var ring = line.Number("ring");
        // A full circle is divided by the count, lest the last copy meet the first; four copies on
        // arc=0,90 stand at 0, 30, 60 and 90 degrees, on both ends.
        if (ring > 0)
            return from index in Count(ring)
                   let angle = float.Lerp(arc.X, arc.Y, index / (arc.Y - arc.X >= 360 ? ring : Math.Max(ring - 1, 1)))
                   select (at + Scatter.Compass(angle) * random.Between(radius.X, radius.Y), angle);
        var many = line.Number("scatter");
        if (many > 0)
            return Count(many).Select(_ => (at + Somewhere(), random.Between(0, 360)));
        return [(at, 0)];

        Vector3 Somewhere() => line.Text("within") is null
            ? Scatter.Compass(random.Between(arc.X, arc.Y)) * random.Between(radius.X, radius.Y)
            : line.Extent("within") * new Vector3(random.Around(0.5f), random.Around(0.5f), random.Around(0.5f));
    }

    public static Vector3 PositionIn(Line line, string name) => line.Numbers(name) switch
    {
        null => Vector3.Zero,
        [var x, var z] => new(x, 0, z),
        [var x, var y, var z] => new(x, y, z),
        _ => throw line.Fault($"{name}= needs x,z or x,y,z"),
    };

    /// <summary>
    /// Drops fractions, so 2.9 gives two. Callers check that the count is above 0, since Range
    /// refuses negative ones.
    /// </summary>
    static IEnumerable<int> Count(float count) => Enumerable.Range(0, (int)count);

    static float Radians(float degrees) => float.DegreesToRadians(degrees);
}
