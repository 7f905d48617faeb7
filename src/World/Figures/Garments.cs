using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>Cuts clothes from a body's surfaces. All of them are layers with an edge and a thickness.</summary>
sealed class Garments(Body body)
{
    const float Turn = MathF.Tau;

    /// <summary>A piece around the trunk between two heights that may change with the angle, in degrees from the front.</summary>
    public Mesh Bodice(Curve top, Curve bottom, float lift, int rows = 9, int columns = 24) => Mesh.Sheet(columns, rows, (u, v) =>
    {
        var angle = (u - 0.5f) * Turn;
        return body.Torso(angle, float.Lerp(Side(top, angle), Side(bottom, angle), v), lift);
    });

    /// <summary>A band along an upper edge: collars that lie flat, lapels, trims.</summary>
    public Mesh Band(Curve edge, Curve width, float lift, float slope = 0, int columns = 24) => Mesh.Sheet(columns, 2, (u, v) =>
    {
        var angle = (u - 0.5f) * Turn;
        return body.Torso(angle, Side(edge, angle) - v * Side(width, angle), lift + slope * v);
    });

    /// <summary>A collar that stands around the neck, open in front by a gap in degrees.</summary>
    public Mesh StandingCollar(float bottom, float height, float lift, float flare, float gap) => Mesh.Sheet(18, 2, (u, v) =>
    {
        var open = gap * MathF.PI / 180 / 2 * (0.4f + v);
        var angle = open + u * (Turn - 2 * open);
        var foot = body.Torso(angle, bottom, lift);
        var out_ = Vector3.Normalize(new(foot.X, 0, foot.Z - 0));
        // Lower in front than behind the neck.
        return foot + out_ * flare * v * v + new Vector3(0, height * v * (0.85f - 0.25f * MathF.Cos(angle)), 0);
    });

    /// <summary>What hangs from the waist: a skirt, or with a gap in front the tails of a coat.</summary>
    public Mesh Skirt(Drape drape) => Mesh.Sheet(drape.Columns, drape.Rows, (u, v) =>
    {
        var gap = drape.Gap * MathF.PI / 180 / 2 * (0.25f + 0.75f * MathF.Sqrt(v));
        var angle = gap + u * (Turn - 2 * gap);
        var back = 0.5f - 0.5f * MathF.Cos(angle);
        var bottom = float.Lerp(drape.Bottom, drape.BackBottom, back);
        return Hang(drape, angle, float.Lerp(drape.Top, bottom, v));
    });

    public Vector3 Hang(Drape drape, float angle, float y)
    {
        var foot = body.Torso(angle, MathF.Max(y, 0.515f), drape.Lift);
        var fall = MathF.Max(0, drape.Top - y);
        var wave = drape.Folds == 0 ? 0 : MathF.Cos(angle * drape.Folds) * drape.FoldDepth * MathF.Min(1, fall * 6);
        var size = 1 + drape.Flare * MathF.Pow(fall, 1.25f) + wave;
        return new(foot.X * size, y, 0.004f + (foot.Z - 0.004f) * size);
    }

    public Mesh Sleeve(float from, float to, Curve lift, int rows = 9, int columns = 12) => Mesh.Sheet(columns, rows, (u, v) =>
    {
        var t = float.Lerp(from, to, v);
        return body.LeftArm.At(Turn * u, t, lift[t]);
    });

    public Mesh Stocking(float from, float to, Curve lift, int rows = 10, int columns = 12) => Mesh.Sheet(columns, rows, (u, v) =>
    {
        var t = float.Lerp(from, to, v);
        return body.LeftLeg.At(Turn * u, t, lift[t]);
    });

    /// <summary>A shoe with a heel; the toes point ahead.</summary>
    public Mesh Shoe()
    {
        var ankle = body.LeftLeg.Joints[2];
        var mesh = Mesh.Sheet(12, 9, (u, v) =>
        {
            var z = float.Lerp(-0.037f, 0.094f, 0.5f - 0.5f * MathF.Cos(v * MathF.PI));
            var (sin, cos) = MathF.SinCos(u * Turn);
            var (top, sole) = (ShoeTop[z], ShoeSole[z]);
            return new(ankle.X + sin * ShoeWidth[z], (top + sole) / 2 + MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.7f), cos) * (top - sole) / 2, ankle.Z + 0.006f + z);
        });
        var heel = Mesh.Sheet(8, 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * Turn);
            return new(ankle.X + sin * (0.0105f - 0.004f * v), 0.024f * (1 - v), ankle.Z - 0.018f + cos * (0.0115f - 0.005f * v));
        });
        return mesh.Append(heel);
    }

    static readonly Curve ShoeWidth = new((-0.037f, 0), (-0.034f, 0.009f), (-0.022f, 0.0155f), (0, 0.0165f), (0.03f, 0.0170f), (0.056f, 0.0185f), (0.075f, 0.0150f), (0.088f, 0.0080f), (0.094f, 0));
    static readonly Curve ShoeTop = new((-0.037f, 0.034f), (-0.030f, 0.055f), (-0.015f, 0.075f), (0.005f, 0.072f), (0.03f, 0.046f), (0.055f, 0.030f), (0.08f, 0.020f), (0.094f, 0.009f));
    static readonly Curve ShoeSole = new((-0.037f, 0.030f), (-0.03f, 0.021f), (0, 0.016f), (0.025f, 0.006f), (0.045f, 0.001f), (0.08f, 0.0015f), (0.094f, 0.007f));

    static float Side(Curve curve, float angle) => curve[MathF.Abs(angle) * 180 / MathF.PI];
}

/// <summary>How a skirt or a coat's tail hangs. Heights are shares of the figure's, angles degrees.</summary>
sealed record Drape(float Top, float Bottom)
{
    public float BackBottom { get; init; } = Bottom;
    public float Lift { get; init; } = 0.006f;
    public float Flare { get; init; } = 2;
    public float Gap { get; init; }
    public int Folds { get; init; }
    public float FoldDepth { get; init; } = 0.04f;
    public int Columns { get; init; } = 36;
    public int Rows { get; init; } = 7;
}
