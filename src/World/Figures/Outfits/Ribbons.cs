using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>A strip of cloth that hangs or flies on a chain of bones of its own: ends of scarves and ribbons, stoles, mantles.</summary>
/// <param name="Bone">What it is fixed to.</param>
sealed record Streamer(string Name, string Bone, Vector3[] Points, Curve Width) : Piece
{
    /// <summary>How far the edges bend towards the body, as a share of the width.</summary>
    public float Curl { get; init; }

    /// <summary>Length of the points that the lower edge ends in: one in the middle, or two if below 0.</summary>
    public float Tip { get; init; }

    public int Columns { get; init; } = 2;
    public int Folds { get; init; }

    public override void Wear(Tailor tailor)
    {
        var path = new Path3(Points);
        var hold = tailor.Rig.AddChains(Name, Bone, [0], [0.02f, 0.30f, 0.60f], (_, fall) => path[fall]);
        var middle = new Vector3(0, 0, Points[0].Z > 0 ? -0.03f : 0.03f);
        var mesh = Mesh.Sheet(Columns, 9, (u, v) =>
        {
            var s = u * 2 - 1;
            var end = Tip >= 0 ? Tip * (1 - MathF.Abs(s)) : -Tip * MathF.Abs(s);
            var place = path[v * (1 - MathF.Abs(Tip)) + end * v];
            var along = path.Direction(v);
            var outwards = place - middle with { Y = place.Y };
            var side = Vector3.Normalize(Vector3.Cross(along, outwards));
            var normal = Vector3.Cross(side, along);
            var wave = Folds == 0 ? 0 : 0.05f * v * MathF.Cos(s * Folds * MathF.PI);
            return place - (side * s + normal * (-Curl * s * s + wave)) * -Width[v];
        });
        tailor.Sew(mesh.Thicken(Thickness), Cloth, place => hold(0, Nearest(path, place)));
    }

    static float Nearest(Path3 path, Vector3 place) =>
        Enumerable.Range(0, 33).Select(step => step / 32f).MinBy(share => Vector3.DistanceSquared(path[share], place));
}

/// <summary>A tied bow: two loops and a knot. The place is on the trunk, or in the head's measure if it is worn in the hair.</summary>
sealed record Bow(Vector3 Place, Vector3 Facing, float Size) : Piece
{
    public string Bone { get; init; } = "spine";

    public override void Wear(Tailor tailor)
    {
        var place = Bone == "head" ? FigureRig.HeadPlace(Place) : Place;
        var facing = Facet.Facing(place, Facing);
        var bone = Influences.Of(tailor.Rig.Rig[Bone]);
        foreach (var (side, _) in FigureRig.Sides)
        {
            var loop = Mesh.Sheet(4, 10, (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(v * MathF.Tau);
                var reach = 0.5f - 0.5f * cos;
                var s = (u - 0.5f) * 2;
                // Gathered at the knot, round at the far end.
                var height = (0.13f + 0.40f * MathF.Sin(reach * 2.3f)) * s;
                return new Vector3(reach - 0.14f * s * s * reach, height + 0.16f * reach, 0.30f * sin * (1 - 0.3f * s * s) + 0.05f) * Size;
            });
            tailor.Sew(Tailor.Mirror(loop, side).Transform(facing).Thicken(Thickness), Cloth, _ => bone);
        }
        tailor.Sew(Facet.Stone(Size * 0.20f, 1.2f).Transform(facing), Cloth, _ => bone);
    }
}

/// <summary>A thick roll of cloth around the neck.</summary>
sealed record Scarf(float Height, float Size) : Piece
{
    public override void Wear(Tailor tailor) => tailor.Sew(Mesh.Sheet(20, 8, (u, v) =>
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau);
        var (up, out_) = MathF.SinCos(-v * MathF.Tau + MathF.PI / 2);
        var radius = Size * (1 + 0.12f * MathF.Sin(3 * u * MathF.Tau + v * 6));
        var ring = new Vector3(sin * 0.043f, Height - 0.010f * cos, -0.004f + cos * 0.040f);
        return ring + new Vector3(sin * out_, up * 0.9f, cos * out_) * radius;
    }), Cloth, tailor.Rig.Trunk);
}
