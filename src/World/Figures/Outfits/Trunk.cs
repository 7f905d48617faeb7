using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>Covers the trunk between two heights that may change with the angle.</summary>
sealed record Bodice(Curve Top, Curve Bottom) : Piece
{
    public int Rows { get; init; } = 9;

    public override void Wear(Tailor tailor) => tailor.Sew(Mesh.Sheet(20, Rows, (u, v) =>
    {
        var angle = (u - 0.5f) * MathF.Tau;
        return tailor.Body.Torso(angle, float.Lerp(Side(Top, angle), Side(Bottom, angle), v), Lift);
    }).Hem(Thickness), Cloth, tailor.Rig.Trunk);
}

/// <summary>A band below an upper edge: a collar that lies flat, a lapel, a belt, a trim.</summary>
sealed record Band(Curve Edge, Curve Width) : Piece
{
    /// <summary>How much further its lower edge stands out.</summary>
    public float Slope { get; init; } = 0.001f;

    public override void Wear(Tailor tailor) => tailor.Sew(Mesh.Sheet(20, 2, (u, v) =>
    {
        var angle = (u - 0.5f) * MathF.Tau;
        return tailor.Body.Torso(angle, Side(Edge, angle) - v * Side(Width, angle), Lift + Slope * v);
    }).Hem(Thickness), Cloth, tailor.Rig.Trunk);
}

/// <summary>Stands around the neck, open in front by a gap.</summary>
sealed record Collar(float Bottom, float Height) : Piece
{
    public float Gap { get; init; } = 20;
    public float Flare { get; init; } = 0.003f;

    public override void Wear(Tailor tailor) => tailor.Sew(Mesh.Sheet(18, 2, (u, v) =>
    {
        var open = Gap * MathF.PI / 360 * (0.4f + v);
        var angle = open + u * (MathF.Tau - 2 * open);
        var foot = tailor.Body.Torso(angle, Bottom, Lift);
        // Lower in front than behind the neck.
        return foot + Vector3.Normalize(foot with { Y = 0 }) * Flare * v * v + new Vector3(0, Height * v * (0.85f - 0.25f * MathF.Cos(angle)), 0);
    }).Thicken(Thickness), Cloth, tailor.Rig.Trunk);
}

/// <summary>A short cape that lies over the shoulders and upper arms.</summary>
sealed record Cape(float Top, float Length) : Piece
{
    public float Gap { get; init; } = 30;
    public float Flare { get; init; } = 0.012f;

    /// <summary>How much longer it is behind.</summary>
    public float Back { get; init; }

    public int Folds { get; init; }

    public override void Wear(Tailor tailor) => tailor.Sew(Mesh.Sheet(32, 6, (u, v) =>
    {
        var open = Gap * MathF.PI / 360 * (0.3f + v);
        var angle = open + u * (MathF.Tau - 2 * open);
        var (sin, cos) = MathF.SinCos(angle);
        // From the neck out over the round of the shoulders, then down.
        var (out_, down) = (MathF.Sin(v * 1.35f), 1 - MathF.Cos(v * 1.35f));
        var neck = tailor.Body.Torso(angle, Top, Lift);
        var wave = Folds == 0 ? 0 : 0.06f * v * MathF.Cos(angle * Folds);
        var reach = new Vector3(sin * 0.085f, 0, cos * (cos > 0 ? 0.046f : 0.040f)) * out_ * (1 + wave);
        return neck + reach + new Vector3(sin, 0, cos) * Flare * v * v
            - new Vector3(0, 0.012f * v + (Length + Back * (0.5f - 0.5f * cos)) * down, 0);
    }).Thicken(Thickness), Cloth, place => Influences.Blend(tailor.Rig.Trunk(place with { X = 0 }), tailor.Rig.Arm(place, place.X > 0 ? 1 : -1),
        0.55f * FigureRig.Step(0.045f, 0.10f, MathF.Abs(place.X))));
}
