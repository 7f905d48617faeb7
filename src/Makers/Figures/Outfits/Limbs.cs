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

    /// <summary>The least pixels along an arm that show a crease as a line.</summary>
    const int CreasedHeight = 128;

    /// <summary>How far apart the painted creases of an elbow end.</summary>
    const float CreasesApart = 0.042f;

    public int Rows { get; init; } = 3;

    /// <summary>Gathers the cloth, the more the further it stands off.</summary>
    public int Folds { get; init; }

    /// <summary>Shows its inner side at the lower end, as wide sleeves and shoulder plates do.</summary>
    public bool Open { get; init; }

    /// <summary>How deep the creases are in which cloth bunches in the crook of the elbow.</summary>
    public float Bunch { get; init; } = 0.0016f;

    public override void Wear(Tailor tailor)
    {
        var arm = tailor.Body.LeftArm;
        var ballRows = From == 0 ? BallRows : 0;
        var rings = Rings(arm);
        float Painted(float t) => ((t - From) / (To - From) * Rows + ballRows) / (Rows + ballRows);
        var cloth = Bunch == 0 || rings.All(ring => ring.Number is null) ? Cloth : Cloth with
        {
            Crook = (Painted(arm.Bend), Painted(arm.Bend + CreasesApart) - Painted(arm.Bend)),
            Size = (Cloth.Size.Width, Math.Max(Cloth.Size.Height, CreasedHeight)),
        };
        var mesh = Mesh.Sheet(Math.Max(12, Folds * 4), Rows + ballRows, (u, v) =>
        {
            var row = v * (Rows + ballRows) - ballRows;
            if (row > -0.01f)
            {
                var ring = rings[(int)MathF.Round(row)];
                var t = ring.At(u);
                return arm.At(MathF.Tau * u, t,
                    Fit[t] * (1 + 0.24f * Gathered(t - arm.Bend) * MathF.Cos(u * Folds * MathF.Tau)) + Bunch * ring.Crease(u));
            }
            return arm.OnBall(MathF.Tau * u, -row / ballRows, Fit[0]);
        }).Change(vertex =>
        {
            var row = (int)MathF.Round(vertex.Uv.Y * (Rows + ballRows)) - ballRows;
            if (row < 0)
                return vertex with { Shade = Folded(vertex.Uv, Folds) };
            var ring = rings[row];
            var t = ring.At(vertex.Uv.X);
            // Painted trims stay where they would be with even rows.
            var uv = vertex.Uv with { Y = Painted(t) };
            return vertex with { Uv = uv, Shade = float.Lerp(1, Folded(uv, Folds), Gathered(t - arm.Bend)) };
        });
        var bones = From > arm.Bend + Ring.Point ? (Func<Vector3, int, Influences>)tailor.Rig.Forearm : tailor.Rig.Arm;
        foreach (var (side, _) in FigureRig.Sides)
            if (Open)
                tailor.SewOpen(Tailor.Mirror(mesh, side), this, position => bones(position, side));
            else
                tailor.Sew(Tailor.Mirror(mesh, side).Hem(Fit[To]), cloth, position => bones(position, side));
    }

    /// <summary>How far the folds along a sleeve are left: creases across the elbow take their place there.</summary>
    float Gathered(float fromElbow) => Folds == 0 ? 0 : 1 - 0.8f * MathF.Exp(-fromElbow * fromElbow / 0.008f);

    /// <summary>The rows of vertices: those at the elbow are its creases, the others lie evenly above and below.</summary>
    Ring[] Rings(Limb arm)
    {
        var most = Rows < 12 ? 2 : 3;
        var above = Math.Min(most, (int)((arm.Bend - From) / Ring.Point - 0.5f));
        var below = Math.Min(most, (int)((To - arm.Bend) / Ring.Point - 0.5f));
        var others = Rows - above - below;
        if (above < 1 || below < 1 || others < 2)
            return [.. Enumerable.Range(0, Rows + 1).Select(row => new Ring(float.Lerp(From, To, (float)row / Rows), null))];
        var first = arm.Bend - above * Ring.Point;
        var last = arm.Bend + below * Ring.Point;
        // Cloth puffs out above its cuff, and needs more rows there.
        var before = Math.Clamp((int)MathF.Round(others * (first - From) / (first - From + 1.6f * (To - last))), 1, others - 1);
        return
        [
            .. Enumerable.Range(0, before).Select(row => new Ring(float.Lerp(From, first, (float)row / before), null)),
            .. Enumerable.Range(-above, above + below + 1).Select(crease => new Ring(arm.Bend, crease)),
            .. Enumerable.Range(1, others - before).Select(row => new Ring(float.Lerp(last, To, (float)row / (others - before)), null)),
        ];
    }

    /// <summary>A row of vertices around an arm.</summary>
    /// <param name="Number">Counted from the joint, of those that are creases of the elbow.</param>
    readonly record struct Ring(float Middle, int? Number)
    {
        /// <summary>The distance between two creases in the crook, where they meet, and at the point of the elbow.</summary>
        const float Crook = 0.02f;
        public const float Point = 0.022f;

        public float At(float around) =>
            Middle + (Number ?? 0) * float.Lerp(Point, Crook, 0.5f + 0.5f * MathF.Cos(around * MathF.Tau));

        /// <summary>From −1 in a hollow to 1 on a ridge. At the point of the elbow, cloth is drawn smooth.</summary>
        public float Crease(float around) => Number is not { } number ? 0
            : (number % 2 == 0 ? -1 : 1) * Easing.Step(-0.1f, 0.8f, MathF.Cos(around * MathF.Tau + 0.45f * number))
                * (1 - 0.2f * Math.Abs(number));
    }
}

/// <summary>
/// Covers both legs between two shares of their length: stockings, trousers, the shafts of boots. What begins at 0 covers the hip as a
/// ball, which fills the seat when a thigh is raised.
/// </summary>
sealed record Legs(float From, float To, Curve Fit) : Piece
{
    const int BallRows = 3;

    public int Rows { get; init; } = 9;

    public int Folds { get; init; }

    /// <summary>How much higher the upper edge is in front.</summary>
    public float Peak { get; init; }

    public override void Wear(Tailor tailor)
    {
        var leg = tailor.Body.LeftLeg;
        var ballRows = From == 0 ? BallRows : 0;
        // The seam lies behind, so that what is painted in the middle shows in front.
        var mesh = Mesh.Sheet(Math.Max(12, Folds * 4), Rows + ballRows, (u, v) =>
        {
            var angle = (u - 0.5f) * MathF.Tau;
            var row = v * (Rows + ballRows) - ballRows;
            if (row < -0.01f)
                return leg.OnBall(angle, -row / ballRows, Fit[0]);
            var t = float.Lerp(From - Peak * (1 - MathF.Abs(MathF.Sin(angle / 2)) * 1.5f), To, row / Rows);
            return leg.At(angle, t, Fit[t] * (Folds == 0 ? 1 : 1 + 0.14f * MathF.Cos(u * Folds * MathF.Tau)));
        }).Change(vertex =>
        {
            var uv = vertex.Uv with { Y = MathF.Max(0, (vertex.Uv.Y * (Rows + ballRows) - ballRows) / Rows) };
            return vertex with { Uv = uv, Shade = Folded(uv, Folds) };
        });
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
    static readonly Curve FlatSole =
        new((-0.037f, 0.019f), (-0.03f, 0.012f), (0, 0.010f), (0.025f, 0.006f), (0.045f, 0.001f), (0.08f, 0.0015f),
            (0.092f, 0.006f));

    /// <summary>A low heel, as broad as the shoe, to walk in all day.</summary>
    public bool Flat { get; init; }

    public override void Wear(Tailor tailor)
    {
        var ankle = tailor.Body.LeftLeg.Joints[2];
        var under = Flat ? FlatSole : Sole;
        static float Along(float share) => float.Lerp(-0.037f, 0.092f, 0.5f - 0.5f * MathF.Cos(share * MathF.PI));
        Vector3 At(float x, float y, float z) => new(ankle.X + x, y, ankle.Z + 0.006f + z * 0.84f);
        // The seam lies below, so that the middle of the texture is on top.
        var shoe = Mesh.Sheet(10, Rows, (u, v) =>
        {
            var z = Along(v);
            var (sin, cos) = MathF.SinCos((u - 0.5f) * MathF.Tau);
            var middle = (Upper[z] + under[z]) / 2;
            var half = (Upper[z] - under[z]) / 2;
            return At(sin * Width[z] * 0.95f, middle + MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.7f), cos) * half, z);
        }).Change(vertex => vertex with { Outline = MathF.Abs(vertex.Uv.X - 0.5f) < 0.26f ? 1 : 0 });
        // Bends where the shoe does, so that neither comes through the other. Its rows are the welt, from under the shoe to its
        // rim, the lower edge and the middle.
        var sole = Mesh.Sheet(2 * Rows, 3, (u, v) =>
        {
            var side = MathF.CopySign(1, u - 0.5f);
            var z = Along(1 - MathF.Abs(2 * u - 1));
            return At(side * Width[z] * (v == 0 ? 0.7f : v < 1 ? 1.07f : 0), under[z] + (v < 0.5f ? 0.0042f : -0.0008f), z);
        }).Change(vertex => vertex with { Outline = 0 });
        var heel = Mesh.Sheet(8, 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            if (Flat)
                return new(ankle.X + sin * 0.0148f, 0.016f * (1 - v), ankle.Z - 0.009f + cos * 0.0165f);
            return new(ankle.X + sin * (0.0115f - 0.0055f * v), 0.024f * (1 - v),
                ankle.Z - 0.013f + cos * (0.0125f - 0.0065f * v));
        });
        tailor.SewPair(shoe.Append(heel), Cloth, tailor.Rig.Shoe);
        tailor.SewPair(sole, new Cloth(Cloth.Trim) { Size = (16, 16) }, tailor.Rig.Shoe);
    }
}
