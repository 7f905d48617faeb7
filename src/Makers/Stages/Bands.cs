using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Bands of paint over the land: tracks, brooks, and fields with their rows.</summary>
static class Bands
{
    /// <summary>Metres above the land, little enough for people to stand on.</summary>
    const float Lift = 0.012f;

    /// <summary>
    /// What each metre adds to it beyond the level ground in the middle: the land's facets grow with the distance, and the edges
    /// between them would show through.
    /// </summary>
    const float LiftPerMetre = 0.005f, Level = 9;

    /// <summary>The length of a facet, at least and for each metre of distance.</summary>
    const float Shortest = 1.2f, LengthPerMetre = 0.06f;

    /// <summary>The share of its width by which each edge wanders.</summary>
    const float Stray = 0.12f;

    /// <summary>The size in metres of lighter and darker patches.</summary>
    const float Patch = 9;

    /// <summary>Over how many times its width a band with a verge of one paint ends in that paint.</summary>
    const float Ending = 1.5f;

    static readonly NoiseField noise = new(seed: 668265263);

    /// <param name="paints">They follow each other from the left edge to the right one, and flow into each other.</param>
    /// <param name="ground">The land as it is drawn.</param>
    public static Mesh Lay(Line line, IReadOnlyList<Paint> paints, Mesh ground)
    {
        var places = line.List("of", 3);
        var path = new Path3([.. places.Select(static place => new Vector3(place[0], 0, place[1]))]);
        var stripes = Math.Max(paints.Count * (int)line.Number("rows", 1), 2) - 1;
        var nearest = places.Min(static place => new Vector2(place[0], place[1]).Length());
        var facet = MathF.Max(Shortest, nearest * LengthPerMetre);
        var columns = stripes * (int)MathF.Ceiling(places.Max(static place => place[2]) / stripes / facet);
        var triangles = ground.Triangles().ToList();
        var hasVerge = paints.Count > 1 && paints[0] == paints[^1];
        var mesh = Mesh.Sheet(columns, (int)MathF.Ceiling(path.Length / facet), (u, v) =>
        {
            var right = Vector3.Cross(Vector3.UnitY, path.Direction(v));
            var width = WidthAt(v);
            var stray = noise.At(path.Length * v / width, u < 0.5f ? 0 : 10) - 0.5f;
            var position = path[v] + right * (u - 0.5f) * width * (1 + 2 * Stray * stray);
            var height = HeightOf(triangles, position) ?? throw line.Fault("it leaves the land");
            return position with { Y = height + Lift + LiftPerMetre * MathF.Max(position.Length() - Level, 0) };
        });
        return mesh.Change(vertex =>
        {
            var stripe = vertex.Uv.X * stripes;
            var tone = noise.At(vertex.Position.X / Patch, vertex.Position.Z / Patch);
            var left = paints[(int)stripe % paints.Count];
            var right = paints[((int)stripe + 1) % paints.Count];
            var share = vertex.Uv.Y;
            var fromEnd = MathF.Min(share, 1 - share) * path.Length / WidthAt(share);
            var strength = hasVerge ? Easing.Step(0, Ending, fromEnd) : 1;
            return vertex with
            {
                Tint = Vector3.Lerp(paints[0].At(tone), Vector3.Lerp(left.At(tone), right.At(tone), stripe % 1), strength),
                Uv = Vector2.Lerp(left.Light, right.Light, stripe % 1),
                Outline = 0,
            };
        });

        float WidthAt(float share)
        {
            var at = share * (places.Length - 1);
            var index = Math.Min((int)at, places.Length - 2);
            return float.Lerp(places[index][2], places[index + 1][2], at - index);
        }
    }

    /// <summary>The height of a surface at a place, or null beside it.</summary>
    static float? HeightOf(List<Vertex[]> triangles, Vector3 place)
    {
        foreach (var corners in triangles)
        {
            var a = corners[0].Position;
            var b = corners[1].Position - a;
            var c = corners[2].Position - a;
            var offset = place - a;
            var area = b.X * c.Z - c.X * b.Z;
            var shareOfB = (offset.X * c.Z - c.X * offset.Z) / area;
            var shareOfC = (b.X * offset.Z - offset.X * b.Z) / area;
            if (shareOfB >= 0 && shareOfC >= 0 && shareOfB + shareOfC <= 1)
                return a.Y + shareOfB * b.Y + shareOfC * c.Y;
        }
        return null;
    }
}
