using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>
/// The figure below the head as surfaces that clothes are cut from. Lengths are shares of the figure's height; angles are 0 in
/// front and grow to the left. She stands with her arms held away from her sides.
/// </summary>
sealed class Body
{
    public const float HeadHeight = 0.1555f;
    public const float Chin = 1 - 1.05f * HeadHeight;

    static readonly Curve Width = new(
        (0.455f, 0.066f), (0.49f, 0.085f), (0.525f, 0.0925f), (0.56f, 0.084f), (0.60f, 0.0640f), (0.632f, 0.0550f), (0.665f, 0.0590f),
        (0.70f, 0.0715f), (0.735f, 0.0755f), (0.765f, 0.0760f), (0.782f, 0.0725f), (0.795f, 0.064f), (0.808f, 0.044f), (0.82f, 0.031f), (0.835f, 0.0265f), (0.87f, 0.0255f));

    static readonly Curve Front = new(
        (0.455f, 0.050f), (0.50f, 0.054f), (0.56f, 0.050f), (0.60f, 0.047f), (0.632f, 0.045f), (0.665f, 0.0475f), (0.69f, 0.055f),
        (0.715f, 0.0655f), (0.735f, 0.064f), (0.76f, 0.053f), (0.785f, 0.039f), (0.803f, 0.027f), (0.82f, 0.0215f), (0.835f, 0.0215f), (0.87f, 0.0225f));

    static readonly Curve Back = new(
        (0.455f, 0.058f), (0.49f, 0.068f), (0.525f, 0.070f), (0.56f, 0.058f), (0.60f, 0.043f), (0.632f, 0.037f), (0.665f, 0.039f),
        (0.70f, 0.045f), (0.745f, 0.050f), (0.775f, 0.047f), (0.795f, 0.039f), (0.81f, 0.032f), (0.825f, 0.0275f), (0.87f, 0.026f));

    /// <summary>The curve of the spine: how far the middle stands forward.</summary>
    static readonly Curve Spine = new((0.45f, 0), (0.56f, 0.002f), (0.64f, 0.006f), (0.74f, -0.002f), (0.80f, -0.010f), (0.84f, -0.006f), (0.88f, 0.002f));

    public Limb LeftArm { get; } = new(
        [new(0.080f, 0.769f, -0.008f), new(0.080f + 0.158f * ArmOut, 0.769f - 0.158f * ArmDown, -0.010f), new(0.080f + 0.300f * ArmOut, 0.769f - 0.300f * ArmDown, 0.002f)],
        new((0, 0.0235f), (0.12f, 0.0225f), (0.35f, 0.0190f), (0.53f, 0.0165f), (0.62f, 0.0172f), (0.85f, 0.0128f), (1, 0.0108f)),
        new((0, 1)));

    public Limb LeftLeg { get; } = new(
        [new(0.046f, 0.495f, 0.002f), new(0.044f, 0.272f, 0.004f), new(0.042f, 0.045f, -0.012f)],
        new((0, 0.050f), (0.12f, 0.048f), (0.3f, 0.0400f), (0.46f, 0.0290f), (0.52f, 0.0270f), (0.58f, 0.0262f), (0.68f, 0.0270f), (0.78f, 0.0240f), (0.92f, 0.0165f), (1, 0.0155f)),
        new((0, 1.05f), (0.45f, 1), (0.56f, 0.95f), (0.68f, 1.28f), (0.85f, 1.1f), (1, 1.1f)));

    // The arms hang at 38 degrees from the sides.
    const float ArmOut = 0.6157f;
    const float ArmDown = 0.7880f;

    public Vector3 Torso(float angle, float y, float lift = 0)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var power = y > 0.80f ? 1 : 0.87f;
        var depth = (cos > 0 ? Front[y] : Back[y]) + lift;
        return new(
            MathF.CopySign(MathF.Pow(MathF.Abs(sin), power), sin) * (Width[y] + lift), y,
            Spine[y] + MathF.CopySign(MathF.Pow(MathF.Abs(cos), power), cos) * depth);
    }
}

/// <summary>An arm or a leg: round sections along three joints.</summary>
/// <param name="Radius">By the share of the way from the first joint to the last.</param>
/// <param name="Calf">How much further the back of a section stands out than its front.</param>
sealed record Limb(Vector3[] Joints, Curve Radius, Curve Calf)
{
    public float Length => Vector3.Distance(Joints[0], Joints[1]) + Vector3.Distance(Joints[1], Joints[2]);

    /// <summary>Where the elbow or the knee is.</summary>
    public float Bend => Vector3.Distance(Joints[0], Joints[1]) / Length;

    public Vector3 Centre(float t) => t < Bend
        ? Vector3.Lerp(Joints[0], Joints[1], t / Bend)
        : Vector3.Lerp(Joints[1], Joints[2], (t - Bend) / (1 - Bend));

    /// <param name="angle">0 in front, growing to the left, as seen from above.</param>
    public Vector3 At(float angle, float t, float lift = 0)
    {
        var along = Vector3.Normalize(Joints[2] - Joints[0]);
        var front = Vector3.Normalize(Vector3.UnitZ - along * along.Z);
        var left = Vector3.Cross(along, front);
        var (sin, cos) = MathF.SinCos(angle);
        var radius = Radius[t] + lift;
        return CentreBeyond(t) + left * -sin * radius + front * cos * radius * (cos < 0 ? Calf[t] : 1);
    }

    Vector3 CentreBeyond(float t) => t switch
    {
        < 0 => Joints[0] + (Joints[1] - Joints[0]) * (t / Bend),
        > 1 => Joints[2] + (Joints[2] - Joints[1]) * ((t - 1) / (1 - Bend)),
        _ => Centre(t),
    };
}
