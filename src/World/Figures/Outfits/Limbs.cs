using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>
/// Covers both arms to a share of their length. The lift may change on the way. It covers the shoulder as a ball, in which
/// the arm turns without a crease.
/// </summary>
sealed record Sleeves(float To, Curve Fit) : Piece
{
    public int Rows { get; init; } = 12;

    /// <summary>Shows its inner side at the lower end, as wide sleeves and shoulder plates do.</summary>
    public bool IsOpen { get; init; }

    public override void Wear(Tailor tailor)
    {
        var arm = tailor.Body.LeftArm;
        var ball = arm.Radius[0] + Fit[0];
        var mesh = Mesh.Sheet(10, Rows, (u, v) =>
        {
            const float Cap = 0.25f;
            if (v > Cap)
            {
                var t = (v - Cap) / (1 - Cap) * To;
                return arm.At(MathF.Tau * u, t, Fit[t]);
            }
            var (sin, cos) = MathF.SinCos(v / Cap * MathF.PI / 2);
            return arm.At(MathF.Tau * u, -cos * ball / arm.Length, sin * ball - arm.Radius[0]);
        });
        tailor.SewPair(IsOpen ? mesh.Thicken(Thickness) : mesh, Cloth, tailor.Rig.Arm);
    }
}

/// <summary>A ring around both arms: cuffs, armlets, the ends of gloves.</summary>
sealed record Cuffs(float From, float To, Curve Fit) : Piece
{
    public int Rows { get; init; } = 3;

    public override void Wear(Tailor tailor) => tailor.SewPair(Mesh.Sheet(10, Rows, (u, v) =>
    {
        var t = float.Lerp(From, To, v);
        return tailor.Body.LeftArm.At(MathF.Tau * u, t, Fit[t]);
    }).Thicken(Thickness), Cloth, tailor.Rig.Arm);
}

/// <summary>Covers both legs between two shares of their length: stockings, the shafts of boots.</summary>
sealed record Legs(float From, float To, Curve Fit) : Piece
{
    public int Rows { get; init; } = 9;

    /// <summary>How much higher the upper edge is in front.</summary>
    public float Peak { get; init; }

    public override void Wear(Tailor tailor)
    {
        var mesh = Mesh.Sheet(10, Rows, (u, v) =>
        {
            var t = float.Lerp(From - Peak * MathF.Max(0, MathF.Cos(u * MathF.Tau)), To, v);
            return tailor.Body.LeftLeg.At(MathF.Tau * u, t, Fit[t]);
        });
        tailor.SewPair(mesh.Hem(Thickness), Cloth, tailor.Rig.Leg);
    }
}

/// <summary>Shoes with a heel; the toes point ahead.</summary>
sealed record Shoes : Piece
{
    static readonly Curve Width = new((-0.037f, 0), (-0.034f, 0.009f), (-0.022f, 0.0150f), (0, 0.0160f), (0.03f, 0.0165f), (0.056f, 0.0180f), (0.075f, 0.0145f), (0.088f, 0.0075f), (0.094f, 0));
    static readonly Curve Upper = new((-0.037f, 0.034f), (-0.030f, 0.055f), (-0.015f, 0.075f), (0.005f, 0.072f), (0.03f, 0.046f), (0.055f, 0.030f), (0.08f, 0.020f), (0.094f, 0.009f));
    static readonly Curve Sole = new((-0.037f, 0.030f), (-0.03f, 0.021f), (0, 0.016f), (0.025f, 0.006f), (0.045f, 0.001f), (0.08f, 0.0015f), (0.094f, 0.007f));

    public override void Wear(Tailor tailor)
    {
        var ankle = tailor.Body.LeftLeg.Joints[2];
        var shoe = Mesh.Sheet(10, 9, (u, v) =>
        {
            var z = float.Lerp(-0.037f, 0.094f, 0.5f - 0.5f * MathF.Cos(v * MathF.PI));
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (middle, half) = ((Upper[z] + Sole[z]) / 2, (Upper[z] - Sole[z]) / 2);
            return new(ankle.X + sin * Width[z], middle + MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.7f), cos) * half, ankle.Z + 0.006f + z);
        });
        var heel = Mesh.Sheet(8, 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            return new(ankle.X + sin * (0.0105f - 0.004f * v), 0.024f * (1 - v), ankle.Z - 0.018f + cos * (0.0115f - 0.005f * v));
        });
        tailor.SewPair(shoe.Append(heel), Cloth, tailor.Rig.Shoe);
    }
}
