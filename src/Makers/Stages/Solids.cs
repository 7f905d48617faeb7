using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>The forms that things are built from. Each stands on its origin.</summary>
static class Solids
{
    /// <summary>How much lighter a cut edge is than the faces beside it.</summary>
    const float EdgeLight = 1.12f;

    /// <summary>A block whose upright and upper edges are cut.</summary>
    public static Mesh Box(Line line)
    {
        var size = line.Extent("of");
        var cut = MathF.Min(line.Number("cut", 0.02f), MathF.Min(size.X, MathF.Min(size.Y, size.Z)) / 3);
        var mesh = new Mesh();
        var foot = Outline(0, 0);
        var shoulder = Outline(size.Y - cut, 0);
        var top = Outline(size.Y, cut);
        for (var side = 0; side < foot.Length; side++)
        {
            var next = (side + 1) % foot.Length;
            mesh.Face(side % 2 == 0 ? EdgeLight : 1, foot[side], foot[next], shoulder[next], shoulder[side]);
            mesh.Face(EdgeLight, shoulder[side], shoulder[next], top[next], top[side]);
        }
        mesh.Face(1, top[0], top[2], top[4], top[6]);
        mesh.Face(1, [.. foot.Reverse()]);
        return mesh;

        Vector3[] Outline(float y, float inset)
        {
            var x = size.X / 2 - inset;
            var z = size.Z / 2 - inset;
            var innerX = size.X / 2 - cut;
            var innerZ = size.Z / 2 - cut;
            return
            [
                new(innerX, y, z), new(x, y, innerZ), new(x, y, -innerZ), new(innerX, y, -z),
                new(-innerX, y, -z), new(-x, y, -innerZ), new(-x, y, innerZ), new(-innerX, y, z),
            ];
        }
    }

    /// <summary>
    /// An outline of radius:height, from the foot up, turned around the upright axis; a round one hides its sides, "cut" wears off the
    /// edges between them, "only" names those that are there, and "slant" tips the rings above the foot, as on grown crystal.
    /// </summary>
    public static Mesh Lathe(Line line, Random random)
    {
        // By how much of a side's width the edges of weathered stone stray from the upright.
        const float Slant = 0.3f;
        const float Edge = 0.5f;
        var outline = line.List("of", 2);
        var sides = (int)line.Number("sides", 6);
        var rough = line.Number("rough");
        var isRound = line.Words.Contains("round");
        var only = line.Numbers("only");
        var cut = line.Number("cut");
        var slant = line.Number("slant");
        var rings = outline.Select(point => Enumerable.Range(0, sides + 1)
            .Select(side => DirectionOf(cut > 0 ? side + random.Around(Slant) : side) * point[0]
                + Vector3.UnitY * point[1] + random.Direction() * rough * point[0])
                .ToArray()).ToArray();
        var mesh = new Mesh();
        foreach (var ring in rings)
            ring[^1] = ring[0];
        foreach (var ring in rings.Skip(1))
            for (var side = 0; side <= sides; side++)
                ring[side].Y += slant * ring[side].X;
        if (cut > 0)
            return Weathered(rings, cut, random);
        for (var ring = 1; ring < rings.Length; ring++)
            for (var side = 0; side < sides; side++)
            {
                if (only is not null && !only.Contains(side))
                    continue;
                var first = mesh.Vertices.Count;
                mesh.Face(1, rings[ring - 1][side], rings[ring - 1][side + 1], rings[ring][side + 1], rings[ring][side]);
                if (!isRound)
                    continue;
                for (var corner = first; corner < mesh.Vertices.Count; corner++)
                {
                    var slope = SlopeAt(ring, corner - first >= 2 ? ring + 1 : ring - 1);
                    mesh.Span[corner].Normal =
                        Vector3.Normalize(DirectionOf(side + (corner - first is 1 or 2 ? 1 : 0)) * slope.X + Vector3.UnitY * slope.Y);
                }
            }
        return mesh;

        Vector3 DirectionOf(float side) => Scatter.Compass(360 * ((side + 0.5f) / sides - 0.5f));

        Vector2 Slope(int ring) => Vector2.Normalize(new(outline[ring][1] - outline[ring - 1][1], outline[ring - 1][0] - outline[ring][0]));

        // Two bands that meet at a blunt angle are one curve; a sharper one is an edge.
        Vector2 SlopeAt(int ring, int next)
        {
            var own = Slope(ring);
            return next > 0 && next < outline.Length && Vector2.Dot(own, Slope(next)) > Edge ? own + Slope(next) : own;
        }
    }

    /// <summary>
    /// Joins rings by flat faces, each a little lighter or darker than the next. Weather has taken off the edges between them, which
    /// catch more light the sharper they are; hollows are dark.
    /// </summary>
    static Mesh Weathered(Vector3[][] rings, float cut, Random random)
    {
        const float Difference = 0.05f, Gleam = 0.45f, Lightest = 1.2f, Darkest = 0.78f;
        var sides = rings[0].Length - 1;
        var faces = new Vector3[rings.Length - 1][][];
        for (var ring = 0; ring < faces.Length; ring++)
            faces[ring] = [.. Enumerable.Range(0, sides).Select(side =>
                Inset([rings[ring][side], rings[ring][side + 1], rings[ring + 1][side + 1], rings[ring + 1][side]]))];
        var mesh = new Mesh();
        for (var ring = 0; ring < faces.Length; ring++)
            for (var side = 0; side < sides; side++)
            {
                var face = faces[ring][side];
                var beside = faces[ring][(side + 1) % sides];
                mesh.Face(1 + random.Around(Difference), face);
                mesh.Face(ToneBetween(face, beside), face[1], beside[0], beside[3], face[2]);
                if (ring + 1 == faces.Length)
                    continue;
                var above = faces[ring + 1][side];
                var across = faces[ring + 1][(side + 1) % sides];
                mesh.Face(ToneBetween(face, above), face[3], face[2], above[1], above[0]);
                mesh.Face(ToneBetween(face, across), face[2], beside[3], across[0], above[1]);
            }
        return mesh;

        // Where a ring has shrunk to a point, the faces keep it as their common corner.
        Vector3[] Inset(Vector3[] corners) => [.. corners.Select((corner, index) =>
        {
            var before = corners[(index + 3) % 4] - corner;
            var after = corners[(index + 1) % 4] - corner;
            var room = MathF.Min(before.Length(), after.Length()) / 3;
            return room == 0 ? corner : corner + (Vector3.Normalize(before) + Vector3.Normalize(after)) * MathF.Min(cut, room);
        })];

        static float ToneBetween(Vector3[] face, Vector3[] other)
        {
            var (normal, next) = (NormalOf(face), NormalOf(other));
            var isHollow = Vector3.Dot(normal, other[0] + other[2] - face[0] - face[2]) > 0;
            var sharpness = (1 - Vector3.Dot(normal, next)) * Gleam;
            return Math.Clamp(1 + (isHollow ? -sharpness : sharpness), Darkest, Lightest);
        }

        // A face that has shrunk to a point has none.
        static Vector3 NormalOf(Vector3[] face)
        {
            var area = Vector3.Cross(face[2] - face[0], face[3] - face[1]);
            return area == Vector3.Zero ? area : Vector3.Normalize(area);
        }
    }

    /// <summary>A bow of single stones over a span, with its rise and its depth.</summary>
    public static Mesh Arch(Line line, Random random)
    {
        var size = line.Extent("of");
        var thick = line.Number("thick", 0.2f);
        var stones = (int)line.Number("stones", 15);
        var mesh = new Mesh();
        for (var stone = 0; stone < stones * line.Number("whole", 1); stone++)
        {
            var from = Section(stone);
            var to = Section(stone + 1);
            var tone = 1 + random.Around(0.035f);
            for (var side = 0; side < 4; side++)
                mesh.Face(tone, from[side], from[(side + 1) % 4], to[(side + 1) % 4], to[side]);
        }
        return mesh;

        Vector3[] Section(int joint)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * joint / stones);
            var inner = new Vector3(cos * size.X / 2, sin * size.Y, 0);
            var half = Vector3.UnitZ * size.Z / 2;
            var outer = inner + new Vector3(cos, sin, 0) * thick;
            return [inner + half, outer + half, outer - half, inner - half];
        }
    }

    /// <summary>A roof whose ridge runs along z.</summary>
    public static Mesh Gable(Line line)
    {
        var size = line.Extent("of") * new Vector3(0.5f, 1, 0.5f);
        Vector3[] front = [new(-size.X, 0, size.Z), new(size.X, 0, size.Z), new(0, size.Y, size.Z)];
        Vector3[] back = [.. front.Select(corner => corner with { Z = -size.Z })];
        var mesh = new Mesh();
        mesh.Face(1, front);
        mesh.Face(1, back[2], back[1], back[0]);
        for (var side = 0; side < 3; side++)
            mesh.Face(1, front[side], back[side], back[(side + 1) % 3], front[(side + 1) % 3]);
        return mesh;
    }

    /// <summary>A bough or a rod through places, from one radius to another.</summary>
    public static Mesh Rod(Line line)
    {
        var points = line.List("of", 3);
        var path = new Path3([.. points.Select(point => new Vector3(point))]);
        var radius = line.Pair("thick", new(0.02f));
        var side = Vector3.Normalize(new(0.6f, 0.1f, 0.8f));
        var steps = line.Text("joints") is null ? points.Length * 3 - 5 : (points.Length - 1) * (int)line.Number("joints");
        return Mesh.Sheet((int)line.Number("sides", 5), steps, (u, v) =>
        {
            var along = path.Direction(v);
            side = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            return path[v] + Vector3.Transform(side, Quaternion.CreateFromAxisAngle(along, -u * MathF.Tau))
                * float.Lerp(radius.X, radius.Y, v);
        });
    }

    /// <summary>Adds a flat face with corners of its own.</summary>
    public static void Face(this Mesh mesh, float tone, params ReadOnlySpan<Vector3> corners)
    {
        var area = Vector3.Zero;
        for (var corner = 2; corner < corners.Length; corner++)
            area += Vector3.Cross(corners[corner - 1] - corners[0], corners[corner] - corners[0]);
        if (area.LengthSquared() < 1e-14f)
            return;
        var first = mesh.Vertices.Count;
        foreach (var corner in corners)
            mesh.Vertices.Add(new() { Position = corner, Normal = Vector3.Normalize(area), Shade = tone });
        for (var corner = 2; corner < corners.Length; corner++)
            if (corners[corner] != corners[corner - 1] && corners[corner - 1] != corners[0])
                mesh.Triangle(first, first + corner - 1, first + corner);
    }
}
