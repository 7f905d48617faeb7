using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// The skin of a head as a surface: flat sections from the chin (y 0) to the crown (y 1), each a rounded oval with its
/// own width, front and back. All lengths are shares of the head's height; z 0 is the plane of the ears.
/// </summary>
sealed class HeadShape(FaceTraits traits)
{
    public const float NoseHeight = 0.24f;

    /// <summary>The height from which a face grows longer.</summary>
    const float BelowEyes = 0.28f;

    static readonly Curve Width = new(
        (0, 0), (0.006f, 0.032f), (0.02f, 0.066f), (0.045f, 0.112f), (0.09f, 0.180f), (0.15f, 0.252f), (0.22f, 0.306f),
        (0.30f, 0.340f), (0.38f, 0.358f), (0.48f, 0.368f), (0.6f, 0.374f), (0.7f, 0.364f), (0.8f, 0.328f), (0.9f, 0.250f),
        (0.96f, 0.160f), (1, 0));

    static readonly Curve Front = new(
        (0, 0.262f), (0.006f, 0.286f), (0.02f, 0.303f), (0.045f, 0.316f), (0.09f, 0.330f), (0.15f, 0.350f), (0.22f, 0.364f),
        (0.30f, 0.362f), (0.38f, 0.362f), (0.48f, 0.378f), (0.58f, 0.388f), (0.67f, 0.380f), (0.77f, 0.340f),
        (0.87f, 0.258f), (0.95f, 0.150f), (1, -0.03f));

    static readonly Curve Middle = new((0, 0.25f), (0.05f, 0.18f), (0.1f, 0.11f), (0.16f, 0.05f), (0.25f, 0),
        (0.35f, -0.03f), (1, -0.03f));

    static readonly Curve Back = new(
        (0, 0.24f), (0.02f, 0.17f), (0.06f, 0.08f), (0.11f, -0.01f), (0.16f, -0.09f), (0.21f, -0.16f), (0.27f, -0.25f),
        (0.36f, -0.35f), (0.52f, -0.41f), (0.64f, -0.425f), (0.75f, -0.40f), (0.86f, -0.32f), (0.95f, -0.19f), (1, -0.03f));

    /// <summary>2 is an ellipse; more is squarer.</summary>
    static readonly Curve Squareness = new((0, 2), (0.1f, 2.0f), (0.3f, 2.45f), (0.5f, 2.45f), (0.8f, 2.1f), (1, 2));

    /// <param name="angle">0 in front, growing towards the left ear, in radians.</param>
    public Vector3 At(float angle, float y)
    {
        var power = 2 / Squareness[y];
        var (sin, cos) = MathF.SinCos(angle);
        var middle = Middle[y];
        var depth = (cos > 0 ? Front[y] : Back[y]) - middle;
        var x = WidthAt(y) * MathF.Sign(sin) * MathF.Pow(MathF.Abs(sin), power);
        var z = middle + depth * MathF.Pow(MathF.Abs(cos), power);
        return new(x, y - traits.Length * MathF.Max(0, BelowEyes - y), cos > 0 ? z + Relief(x, y) : z);
    }

    /// <summary>The angle at which the front of the head has this x.</summary>
    public float AngleAt(float x, float y)
    {
        var share = Math.Clamp(MathF.Abs(x) / MathF.Max(WidthAt(y), 1e-4f), 0, 1);
        return MathF.Sign(x) * MathF.Asin(MathF.Pow(share, Squareness[y] / 2));
    }

    /// <summary>A place on the face, seen from the front, raised above the skin.</summary>
    public Vector3 OnFace(float x, float y, float lift = 0)
    {
        var position = At(AngleAt(x, y), y);
        return lift == 0 ? position : position + lift * NormalAt(x, y);
    }

    public Vector3 NormalAt(float x, float y)
    {
        const float Step = 0.01f;
        // A blush may reach beyond the rim of a narrow face.
        x = MathF.CopySign(MathF.Min(MathF.Abs(x), WidthAt(y)), x);
        var left = At(AngleAt(x - Step, y), y);
        var right = At(AngleAt(x + Step, y), y);
        var below = At(AngleAt(x, y - Step), y - Step);
        var above = At(AngleAt(x, y + Step), y + Step);
        return Vector3.Normalize(Vector3.Cross(right - left, above - below));
    }

    float WidthAt(float y) => Width[y]
        * (1 + traits.Chin * Bell(y - 0.02f, 0.04f) + traits.Jaw * Bell(y - 0.12f, 0.08f) + traits.Cheeks
            * Bell(y - 0.25f, 0.08f) + traits.Sag * Sunken(y) + traits.Old * Jowls(y));

    /// <summary>Temples and cheeks that have sunk between the bones, and what gathers at the corners of the jaw.</summary>
    static float Sunken(float y) =>
        0.030f * Bell(y - 0.285f, 0.035f) - 0.045f * Bell(y - 0.195f, 0.035f)
            + 0.10f * Bell(y - 0.095f, 0.042f) - 0.03f * Bell(y - 0.45f, 0.06f);

    /// <summary>A jaw that has grown full while the cheeks above it and the chin below it have grown lean.</summary>
    static float Jowls(float y) =>
        0.075f * Bell(y - 0.105f, 0.034f) - 0.040f * Bell(y - 0.200f, 0.040f) - 0.060f * Bell(y - 0.040f, 0.022f)
            - 0.020f * Bell(y - 0.440f, 0.060f);

    // Nose and lips, on top of the plain oval.
    float Relief(float x, float y)
    {
        var nose = 0.036f * Bell(x, 0.022f) * Bell(y - NoseHeight, y > NoseHeight ? 0.046f : 0.026f);
        if (traits.Nose > 0)
            nose += traits.Nose * 0.030f * Bell(x, 0.030f) * Bell(y - NoseHeight - 0.008f, y > NoseHeight ? 0.085f : 0.024f);
        var lips = 0.006f * Bell(x, 0.04f) * Bell(y - traits.MouthHeight, 0.020f);
        // Thin lips still stand before the gums: in profile a mouth has its place between nose and chin.
        lips += traits.Old * 0.026f * Bell(x, 0.055f) * Bell(y - traits.MouthHeight - 0.012f, 0.042f);
        nose += traits.Old * 0.008f * Bell(x, 0.040f) * Bell(y - NoseHeight + 0.004f, y > NoseHeight ? 0.060f : 0.022f);
        return traits.Sag == 0 ? nose + lips : nose + lips + traits.Sag * Years(MathF.Abs(x), y);
    }

    /// <summary>
    /// What years add in front: brows that stand out over the root of the nose, its high bridge and broad tip, a chin that stands
    /// out below a sunken mouth, and cheeks that hang beside it.
    /// </summary>
    float Years(float aside, float y) =>
        0.024f * Bell(aside, 0.036f) * Bell(y - NoseHeight - 0.002f, 0.030f)
            + 0.018f * Bell(aside, 0.026f) * Bell(y - 0.305f, 0.030f)
            - 0.016f * Bell(aside, 0.045f) * Bell(y - 0.395f, 0.030f)
            + 0.018f * Bell(aside, 0.150f) * Bell(y - 0.490f, 0.040f)
            - 0.020f * Bell(aside, 0.070f) * Bell(y - traits.MouthHeight, 0.030f)
            + 0.026f * Bell(aside, 0.060f) * Bell(y - 0.045f, 0.032f)
            + 0.014f * Bell(aside - 0.150f, 0.040f) * Bell(y - 0.130f, 0.040f)
            - 0.012f * Bell(aside - 0.190f, 0.040f) * Bell(y - 0.205f, 0.030f);

    static float Bell(float distance, float width) => MathF.Exp(-distance * distance / (2 * width * width));
}
