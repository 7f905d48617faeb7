using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>
/// Covers the trunk between two heights that may change with the angle: a shirt, a vest, a lapel, a belt.
/// </summary>
record Bodice(Curve Top, Curve Bottom) : Piece
{
    /// <summary>All layers bend at the same places, so that none comes through the one above it.</summary>
    const int Columns = 24;

    static readonly float[] Heights =
        [0.83f, 0.812f, 0.803f, 0.795f, 0.786f, 0.778f, 0.765f, 0.75f, 0.732f, 0.713f, 0.693f, 0.672f, 0.635f, 0.60f,
            0.56f, 0.525f, 0.48f];

    /// <summary>Raises the edges on the figure's left and lowers them on the right.</summary>
    public float Slant { get; init; }

    public override void Wear(Tailor tailor) =>
        tailor.Sew(Cut((angle, y) => tailor.Body.Torso(angle, y, Lift), Columns).Hem(Lift), Cloth, tailor.Rig.Trunk);

    protected Mesh Cut(Func<float, float, Vector3> at, int columns) => Mesh.Sheet(columns, Heights.Length - 1, (u, v) =>
    {
        var (top, bottom) = Edges(u);
        return at((u - 0.5f) * MathF.Tau, Math.Clamp(HeightOf(v), bottom, top));
    }).Change(vertex =>
    {
        var (top, bottom) = Edges(vertex.Uv.X);
        var down = Math.Clamp((top - HeightOf(vertex.Uv.Y)) / (top - bottom + 1e-5f), 0, 1);
        // Downward faces and those under the arms get less light, which makes the trunk look round from any side.
        var hidden = 0.6f * MathF.Max(0, -vertex.Normal.Y) + 0.3f * MathF.Pow(vertex.Normal.X, 4);
        return vertex with { Uv = vertex.Uv with { Y = down }, Shade = 1 - MathF.Min(0.6f, hidden) };
    }).DropUnused();

    static float HeightOf(float v) => Heights[(int)MathF.Round(v * (Heights.Length - 1))];

    (float Top, float Bottom) Edges(float u)
    {
        var degrees = MathF.Abs(u - 0.5f) * 360;
        var shift = Slant * MathF.Sin((u - 0.5f) * MathF.Tau);
        return (Top[degrees] + shift, MathF.Min(Bottom[degrees], Top[degrees]) + shift);
    }
}

/// <summary>A short cape that lies over the shoulders and upper arms, and moves with them.</summary>
sealed record Cape(Curve Top, Curve Bottom) : Bodice(Top, Bottom)
{
    /// <summary>The height of the bust, below which it hangs straight.</summary>
    const float Widest = 0.713f;

    /// <summary>How much wider than the trunk it is at each height.</summary>
    static readonly Curve OverArms =
        new((0.66f, 0.135f), (0.70f, 0.100f), (0.74f, 0.066f), (0.765f, 0.036f), (0.778f, 0.024f), (0.795f, 0.004f), (0.803f, 0));

    public override void Wear(Tailor tailor) => tailor.SewOpen(Cut((angle, y) =>
    {
        var position = tailor.Body.Torso(angle, MathF.Max(y, Widest),
            Lift + MathF.Max(0, 0.77f - y) * 0.07f * (1 + MathF.Cos(angle * 12)));
        return position + new Vector3(MathF.Pow(MathF.Sin(angle), 3) * OverArms[y], MathF.Min(0, y - Widest), 0);
    }, 36), this, position =>
    {
        // An arm that reaches ahead lifts the hem as far as the middle of the chest, but nothing from the neck.
        var still = float.Lerp(0.030f, 0.050f, Easing.Step(0.735f, 0.775f, position.Y));
        return Influences.Blend(tailor.Rig.Trunk(position), tailor.Rig.Cape(position, position.X > 0 ? 1 : -1),
            0.85f * Easing.Step(still, still + 0.055f, MathF.Abs(position.X)));
    });
}

/// <summary>Stands around the neck, open in front by a gap.</summary>
sealed record Collar(float Bottom, float Height) : Piece
{
    public float Gap { get; init; } = 20;
    public float Flare { get; init; } = 0.003f;

    public override void Wear(Tailor tailor) => tailor.SewOpen(Mesh.Sheet(18, 2, (u, v) =>
    {
        var open = Gap * MathF.PI / 360 * (1.2f - v);
        var angle = open + u * (MathF.Tau - 2 * open);
        var foot = tailor.Body.Torso(angle, Bottom - 0.003f * MathF.Cos(angle), Lift);
        var neck = tailor.Body.Torso(angle, 0.825f, Lift + Flare * (1 - v));
        // Lower in front than behind the neck.
        return Vector3.Lerp(neck, foot, v * v) with { Y = foot.Y + Height * (1 - v) * (0.85f - 0.2f * MathF.Cos(angle)) };
    }), this, tailor.Rig.Trunk);
}

/// <summary>Tiers of ruffles that fall from the throat.</summary>
sealed record Jabot(float Top, int Tiers) : Piece
{
    const float Tier = 0.017f;

    public override void Wear(Tailor tailor)
    {
        for (var tier = 0; tier < Tiers; tier++)
            tailor.Sew(Mesh.Sheet(12, 2, (u, v) =>
            {
                var s = u * 2 - 1;
                var wave = MathF.Cos(u * 3 * MathF.Tau);
                var y = Top - tier * Tier - v * Tier * (1.6f - 0.5f * s * s + 0.1f * wave);
                var front = tailor.Body.Torso(0, y, Lift + v * (0.006f + 0.002f * wave - 0.004f * s * s));
                return front with { X = s * (0.005f + v * (0.017f - 0.003f * tier)) };
            }).Change(vertex => vertex with { Shade = Folded(vertex.Uv, 3) }).Thicken(0.001f), Cloth, tailor.Rig.Trunk);
    }
}
