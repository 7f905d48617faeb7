using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>
/// Covers both arms between two shares of their length: sleeves, cuffs, plates. What begins at 0 covers the shoulder as
/// a ball, in which the arm turns without a crease.
/// </summary>
/// <param name="Fit">The distance from the skin along the way.</param>
sealed record Sleeves(float From, float To, Curve Fit) : Piece
{
    const int BallRows = 3;

    public int Rows { get; init; } = 3;

    /// <summary>Gathers the cloth, the more the further it stands off.</summary>
    public int Folds { get; init; }

    /// <summary>Shows its inner side at the lower end, as wide sleeves and shoulder plates do.</summary>
    public bool Open { get; init; }

    /// <summary>
    /// How deep the creases are in which cloth bunches at the elbow; it needs a row every sixteenth of the arm.
    /// </summary>
    public float Bunch { get; init; }

    public override void Wear(Tailor tailor)
    {
        var arm = tailor.Body.LeftArm;
        var ball = arm.Radius[0] + Fit[0];
        var ballRows = From == 0 ? BallRows : 0;
        var mesh = Mesh.Sheet(Math.Max(12, Folds * 4), Rows + ballRows, (u, v) =>
        {
            var row = v * (Rows + ballRows) - ballRows;
            var t = float.Lerp(From, To, row / Rows);
            if (row > -0.01f)
                return arm.At(MathF.Tau * u, t,
                    Fit[t] * (Folds == 0 ? 1 : 1 + 0.24f * MathF.Cos(u * Folds * MathF.Tau)) + Bunch * Crease(u, t - arm.Bend));
            var (sin, cos) = MathF.SinCos(-row / ballRows * MathF.PI / 2);
            return arm.At(MathF.Tau * u, -sin * ball / arm.Length, cos * ball - arm.Radius[0]);
        }).Change(vertex =>
        {
            var t = float.Lerp(From, To, (vertex.Uv.Y * (Rows + ballRows) - ballRows) / Rows);
            var hollow = Bunch > 0 ? MathF.Max(0, -Crease(vertex.Uv.X, t - arm.Bend)) : 0;
            return vertex with { Shade = Folded(vertex.Uv, Folds) * (1 - 0.8f * hollow) };
        });
        foreach (var (side, _) in FigureRig.Sides)
            if (Open)
                tailor.SewOpen(Tailor.Mirror(mesh, side), this, position => tailor.Rig.Arm(position, side));
            else
                tailor.Sew(Tailor.Mirror(mesh, side).Hem(Fit[To]), Cloth, position => tailor.Rig.Arm(position, side));
    }

    /// <summary>
    /// From −1 in a hollow to 1 on a ridge. Creases run aslant, and fade with the distance from the elbow.
    /// </summary>
    static float Crease(float around, float fromElbow) =>
        MathF.Cos(fromElbow * 48 + 1.9f * MathF.Sin(around * MathF.Tau)) * MathF.Exp(-fromElbow * fromElbow / 0.03f);
}

/// <summary>Covers both legs between two shares of their length: stockings, the shafts of boots.</summary>
sealed record Legs(float From, float To, Curve Fit) : Piece
{
    public int Rows { get; init; } = 9;

    public int Folds { get; init; }

    /// <summary>How much higher the upper edge is in front.</summary>
    public float Peak { get; init; }

    public override void Wear(Tailor tailor)
    {
        // The seam lies behind, so that what is painted in the middle shows in front.
        var mesh = Mesh.Sheet(Math.Max(12, Folds * 4), Rows, (u, v) =>
        {
            var angle = (u - 0.5f) * MathF.Tau;
            var t = float.Lerp(From - Peak * (1 - MathF.Abs(MathF.Sin(angle / 2)) * 1.5f), To, v);
            return tailor.Body.LeftLeg.At(angle, t, Fit[t] * (Folds == 0 ? 1 : 1 + 0.14f * MathF.Cos(u * Folds * MathF.Tau)));
        }).Change(vertex => vertex with { Shade = Folded(vertex.Uv, Folds) });
        tailor.SewPair(Folds > 0 ? mesh.Thicken(Thickness) : mesh.Hem(Fit[From]), Cloth, tailor.Rig.Leg);
    }
}

/// <summary>Shoes with a heel; the toes point ahead.</summary>
sealed record Shoes : Piece
{
    const int Rows = 9;

    static readonly Curve Width = new((-0.037f, 0), (-0.034f, 0.009f), (-0.022f, 0.0150f), (0, 0.0156f), (0.03f, 0.0160f),
        (0.056f, 0.0165f), (0.075f, 0.0125f), (0.087f, 0.0062f), (0.092f, 0));
    static readonly Curve Upper = new((-0.037f, 0.034f), (-0.030f, 0.055f), (-0.015f, 0.075f), (0.005f, 0.072f), (0.03f, 0.040f),
        (0.055f, 0.022f), (0.08f, 0.0135f), (0.092f, 0.009f));
    static readonly Curve Sole =
        new((-0.037f, 0.030f), (-0.03f, 0.021f), (0, 0.016f), (0.025f, 0.006f), (0.045f, 0.001f), (0.08f, 0.0015f),
            (0.092f, 0.006f));

    public override void Wear(Tailor tailor)
    {
        var ankle = tailor.Body.LeftLeg.Joints[2];
        static float Along(float share) => float.Lerp(-0.037f, 0.092f, 0.5f - 0.5f * MathF.Cos(share * MathF.PI));
        Vector3 At(float x, float y, float z) => new(ankle.X + x, y, ankle.Z + 0.006f + z * 0.84f);
        // The seam lies below, so that the middle of the texture is on top.
        var shoe = Mesh.Sheet(10, Rows, (u, v) =>
        {
            var z = Along(v);
            var (sin, cos) = MathF.SinCos((u - 0.5f) * MathF.Tau);
            var middle = (Upper[z] + Sole[z]) / 2;
            var half = (Upper[z] - Sole[z]) / 2;
            return At(sin * Width[z] * 0.95f, middle + MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.7f), cos) * half, z);
        }).Change(vertex => vertex with { Outline = MathF.Abs(vertex.Uv.X - 0.5f) < 0.26f ? 1 : 0 });
        // Bends where the shoe does, so that neither comes through the other. Its rows are the welt, from under the shoe to its
        // rim, the lower edge and the middle.
        var sole = Mesh.Sheet(2 * Rows, 3, (u, v) =>
        {
            var side = MathF.CopySign(1, u - 0.5f);
            var z = Along(1 - MathF.Abs(2 * u - 1));
            return At(side * Width[z] * (v == 0 ? 0.7f : v < 1 ? 1.07f : 0), Sole[z] + (v < 0.5f ? 0.0042f : -0.0008f), z);
        }).Change(vertex => vertex with { Outline = 0 });
        var heel = Mesh.Sheet(8, 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            return new(ankle.X + sin * (0.0115f - 0.0055f * v), 0.024f * (1 - v),
                ankle.Z - 0.013f + cos * (0.0125f - 0.0065f * v));
        });
        tailor.SewPair(shoe.Append(heel), Cloth, tailor.Rig.Shoe);
        tailor.SewPair(sole, new Cloth(Cloth.Trim) { Size = (16, 16) }, tailor.Rig.Shoe);
    }
}
