using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>The lines of the left eye on the plane of the face; the right one is its mirror image.</summary>
sealed class Eye(FaceTraits traits)
{
    public static readonly Vector2 Centre = new(0.140f, 0.350f);

    // From the inner corner (−1) to the outer (1): heights above the centre.
    static readonly Curve Upper = new((-1, -0.016f), (-0.93f, 0.012f), (-0.75f, 0.038f), (-0.4f, 0.059f), (0, 0.066f), (0.4f, 0.060f), (0.75f, 0.041f), (0.93f, 0.020f), (1, 0.006f));
    static readonly Curve Lower = new((-1, -0.016f), (-0.9f, -0.034f), (-0.6f, -0.053f), (-0.1f, -0.061f), (0.4f, -0.056f), (0.75f, -0.038f), (0.93f, -0.014f), (1, 0.006f));

    public float HalfWidth => 0.087f * traits.EyeWidth;

    /// <summary>The edge of the upper lid; s from the inner (−1) to the outer corner (1).</summary>
    public Vector2 UpperLid(float s, float open, Expression face) =>
        new(X(s), Centre.Y + Tilt(s) + Lerp(Closed(s, face), Upper[s] * traits.EyeHeight - face.Droop * s * Bulge(s), open));

    public Vector2 LowerLid(float s, float open, Expression face) =>
        new(X(s), Centre.Y + Tilt(s) + Lerp(Closed(s, face), Lower[s] * traits.EyeHeight + face.Squint * Bulge(s), Math.Min(open, 1)));

    float X(float s) => Centre.X + s * HalfWidth;

    float Tilt(float s) => traits.EyeTilt * s;

    static float Closed(float s, Expression face) =>
        -0.026f + 0.5f * 0.022f * s + face.Arch * 0.020f * Bulge(s) - (face.Arch > 0 ? 0.010f : 0);

    static float Bulge(float s) => 1 - s * s;

    static float Lerp(float from, float to, float share) => from + (to - from) * share;
}
