using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// The body below the head, as surfaces from which clothes are cut. Lengths are fractions of the body height; angles
/// are 0 in front and grow to the left. The arms are held away from the sides.
/// </summary>
sealed class Body
{
    public const float HeadHeight = 0.151f;
    public const float Chin = 0.831f;

    /// <summary>How much longer legs are than they are modelled.</summary>
    public const float LongerLegs = 0.045f;

    /// <summary>From the shoulder to the elbow, and from there to the wrist.</summary>
    public const float UpperArm = 0.148f, Forearm = 0.132f;

    /// <summary>The joint of the left arm.</summary>
    public static readonly Vector3 Shoulder = new(0.065f, 0.754f, -0.008f);

    static readonly Curve Width = new(
        (0.455f, 0.066f), (0.49f, 0.083f), (0.525f, 0.085f), (0.56f, 0.073f), (0.60f, 0.055f), (0.635f, 0.041f), (0.665f, 0.0445f),
        (0.70f, 0.057f), (0.735f, 0.059f), (0.757f, 0.064f), (0.769f, 0.063f), (0.779f, 0.052f), (0.790f, 0.038f), (0.802f, 0.027f),
        (0.815f, 0.021f), (0.835f, 0.0195f), (0.87f, 0.020f));

    static readonly Curve Front = new(
        (0.455f, 0.048f), (0.50f, 0.050f), (0.56f, 0.046f), (0.60f, 0.041f), (0.635f, 0.036f), (0.665f, 0.040f), (0.69f, 0.052f),
        (0.714f, 0.062f), (0.737f, 0.057f), (0.76f, 0.044f), (0.785f, 0.030f), (0.80f, 0.022f), (0.815f, 0.0185f), (0.87f, 0.018f));

    static readonly Curve Back = new(
        (0.455f, 0.056f), (0.49f, 0.064f), (0.525f, 0.065f), (0.56f, 0.054f), (0.60f, 0.039f), (0.635f, 0.033f), (0.665f, 0.034f),
        (0.70f, 0.039f), (0.745f, 0.042f), (0.775f, 0.037f), (0.795f, 0.027f), (0.81f, 0.021f), (0.87f, 0.021f));

    /// <summary>The curve of the spine: how far the middle stands forward.</summary>
    static readonly Curve Spine =
        new((0.45f, 0), (0.56f, 0.002f), (0.64f, 0.006f), (0.74f, -0.002f), (0.80f, -0.010f), (0.84f, -0.006f), (0.88f, 0.002f));

    public Limb LeftArm { get; } = new(
        [Shoulder, Shoulder + ArmDirection * UpperArm, Shoulder + ArmDirection * (UpperArm + Forearm)],
        new((0, 0.0172f), (0.13f, 0.0192f), (0.33f, 0.0152f), (0.51f, 0.0124f), (0.63f, 0.0154f), (0.85f, 0.0106f), (1, 0.0092f)),
        // The point of the elbow.
        new((0, 1), (0.47f, 1), (0.53f, 1.13f), (0.59f, 1), (1, 1)))
    {
        // An elbow is broad, a wrist as flat as the hand.
        Breadth = new((0, 1), (0.4f, 1), (0.53f, 1.06f), (0.68f, 0.98f), (0.9f, 0.8f), (1, 0.8f)),
    };

    public Limb LeftLeg { get; } = new(
        [new(0.043f, 0.505f, 0.002f), new(0.038f, 0.285f, 0.004f), new(0.034f, 0.045f, -0.012f)],
        new((0, 0.043f), (0.12f, 0.042f), (0.3f, 0.035f), (0.46f, 0.0248f), (0.55f, 0.0225f), (0.67f, 0.025f), (0.78f, 0.0205f),
            (0.92f, 0.0132f), (1, 0.0132f)),
        new((0, 1.05f), (0.45f, 1), (0.56f, 0.95f), (0.68f, 1.28f), (0.85f, 1.1f), (1, 1.1f)));

    // The arms hang at 38 degrees from the sides.
    static Vector3 ArmDirection => new(0.6157f, -0.7880f, 0);

    public Vector3 Torso(float angle, float y, float lift = 0)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var power = y > 0.80f ? 1 : 0.95f;
        var depth = (cos > 0 ? Front[y] : Back[y]) + lift;
        // On the slope of the shoulders, away from the skin is upwards.
        var rise = lift * Easing.Step(0.76f, 0.785f, y) * Easing.Step(0.825f, 0.80f, y);
        return new(Square(sin, power) * (Width[y] + lift), y + rise, Spine[y] + Square(cos, power) * depth);
    }

    /// <summary>With a power below 1, makes the sine or cosine of a circle that of a rounded square.</summary>
    public static float Square(float value, float power) => MathF.CopySign(MathF.Pow(MathF.Abs(value), power), value);
}
