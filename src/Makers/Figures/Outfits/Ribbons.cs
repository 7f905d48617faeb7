using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>
/// A strip of cloth that hangs or flies on a chain of bones of its own: ends of scarves and ribbons, stoles, mantles.
/// </summary>
/// <param name="Bone">What it is fixed to.</param>
sealed record Streamer(string Name, string Bone, Path3 Path, Curve Width) : Piece
{
    /// <summary>How far the edges bend towards the body, as a share of the width.</summary>
    public float Curl { get; init; }

    /// <summary>Length of the points that the lower edge ends in: one in the middle, or two if below 0.</summary>
    public float Tip { get; init; }

    public int Columns { get; init; } = 2;
    public int Folds { get; init; }

    public override void Wear(Tailor tailor)
    {
        var path = Path;
        var hold = tailor.Rig.AddChains(Name, Bone, [0], [0.02f, 0.30f, 0.60f], (_, fall) => path[fall]);
        var middle = new Vector3(0, 0, path[0].Z > 0 ? -0.03f : 0.03f);
        var mesh = Mesh.Sheet(Columns, 9, (u, v) =>
        {
            var s = u * 2 - 1;
            var end = Tip >= 0 ? Tip * (1 - MathF.Abs(s)) : -Tip * MathF.Abs(s);
            var position = path[v * (1 - MathF.Abs(Tip)) + end * v];
            var along = path.Direction(v);
            var outwards = position - middle with { Y = position.Y };
            var side = Vector3.Normalize(Vector3.Cross(along, outwards));
            var normal = Vector3.Cross(side, along);
            var wave = Folds == 0 ? 0 : 0.07f * v * MathF.Cos(u * Folds * MathF.Tau);
            return position + (normal * (wave - Curl * s * s) - side * s) * Width[v];
        });
        tailor.SewOpen(mesh.Change(vertex => vertex with { Shade = Folded(vertex.Uv, Folds) }), this,
            position => hold(0, Nearest(path, position)));
    }

    static float Nearest(Path3 path, Vector3 position) =>
        Enumerable.Range(0, 33).Select(step => step / 32f).MinBy(share => Vector3.DistanceSquared(path[share], position));
}

/// <summary>
/// A tied bow: loops, ends and a knot. The place is on the trunk, or in the head's measure if it is worn in the hair.
/// </summary>
sealed record Bow(string Bone, Vector3 Position, Vector3 Facing, float Size) : Piece
{
    /// <summary>The length of its ends, against that of a loop.</summary>
    public float Ends { get; init; } = 1.1f;

    public override void Wear(Tailor tailor)
    {
        var facing = Matrix4x4.CreateScale(Size) * Facet.Facing(Bone == "SK_Head" ? FigureRig.HeadPosition(Position) : Position, Facing);
        var bone = Influences.Of(tailor.Rig.Rig[Bone]);
        var loop = Mesh.Sheet(4, 8, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(v * MathF.Tau);
            var reach = 0.5f - 0.5f * cos;
            var s = u * 2 - 1;
            // Gathered at the knot, wide and a little hollow at the far end.
            var height = (0.08f + 0.28f * MathF.Sin(reach * 1.8f)) * s + 0.14f * reach;
            return new Vector3(reach * (0.9f + 0.1f * s * s + 0.08f * s), height, sin * (0.10f + 0.07f * MathF.Abs(s)) + 0.05f);
        }).Change(vertex => vertex with { Shade = vertex.Uv.X == 0.5f ? 0.5f : 1, Uv = new(vertex.Uv.Y, vertex.Uv.X) });
        var end = Mesh.Sheet(2, 3, (u, v) => new Vector3(
            v * 0.42f + (u - 0.5f) * (0.12f + 0.26f * v), -v * Ends * (u == 0.5f ? 0.84f : 1 - 0.1f * u), 0.3f * v * Ends))
            .Change(vertex => vertex with { Uv = new(vertex.Uv.Y, vertex.Uv.X) });
        foreach (var (side, _) in FigureRig.Sides)
            foreach (var part in Ends > 0 ? [loop, end] : (Mesh[])[loop])
                tailor.SewOpen(Tailor.Mirror(part, side).Transform(facing), this with { Thickness = 0.001f }, _ => bone);
        tailor.Set(Dye.Trim, 0.26f, Matrix4x4.CreateTranslation(0, 0, 0.14f) * facing, bone);
    }
}

/// <summary>A thick roll of cloth around the neck.</summary>
sealed record Scarf(float Height, float Size) : Piece
{
    public override void Wear(Tailor tailor) => tailor.Sew(Mesh.Sheet(20, 8, (u, v) =>
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var (up, outwards) = MathF.SinCos(-v * MathF.Tau + MathF.PI / 2);
        var radius = Size * (1 + 0.12f * MathF.Sin(3 * u * MathF.Tau + v * 6));
        var ring = new Vector3(sin * 0.031f, Height - 0.008f * cos, -0.006f + cos * 0.031f);
        return ring + new Vector3(sin * outwards, up * 0.9f, cos * outwards) * radius;
    }).Change(vertex => vertex with { Shade = 0.8f + 0.2f * MathF.Sin(vertex.Uv.X * MathF.Tau * 2 + vertex.Uv.Y * 19) }), Cloth,
        tailor.Rig.Trunk);
}
