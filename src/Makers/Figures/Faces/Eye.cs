using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>The outline of the left eye on the plane of the face. The right eye is mirrored.</summary>
sealed class Eye(FaceTraits traits)
{
    public static readonly Vector2 Centre = new(0.172f, 0.352f);

    // From the inner corner (−1) to the outer (1): heights above the centre.
    static readonly Curve Upper = new(
        (-1, -0.004f), (-0.9f, 0.016f), (-0.7f, 0.036f), (-0.35f, 0.052f), (0.05f, 0.057f), (0.45f, 0.052f),
            (0.8f, 0.035f), (1, 0.012f));

    static readonly Curve Lower = new(
        (-1, -0.004f), (-0.88f, -0.028f), (-0.6f, -0.052f), (-0.05f, -0.064f), (0.45f, -0.057f), (0.78f, -0.036f),
            (0.93f, -0.013f), (1, 0.012f));

    public float HalfWidth => 0.094f * traits.EyeWidth;

    /// <summary>A point on the edge of the upper lid; s runs from the inner (−1) to the outer corner (1).</summary>
    public Vector2 UpperLid(float s, float open, Expression face) =>
        new(X(s), Centre.Y + Tilt(s, face) + Lerp(Closed(s, face), Top(s, Raised(open), face) - face.Droop * s * Bulge(s), Raised(open)));

    /// <summary>Heavy lids do not rise as high when somebody is startled.</summary>
    float Raised(float open) => open > 1 ? 1 + (open - 1) * (1 - 0.6f * traits.Sag) : open;

    public Vector2 LowerLid(float s, float open, Expression face) =>
        new(X(s), Centre.Y + Tilt(s, face) + Lerp(Closed(s, face), Bottom(s) + Squint(face) * Bulge(s), Math.Min(open, 1)));

    /// <summary>The narrow eyes of the old would be shut by what only narrows others.</summary>
    float Squint(Expression face) => face.Squint * (1 - 0.5f * traits.Sag);

    /// <summary>
    /// A lid that is torn open is round, whoever's it is. So are those below worried brows, where a flat one would look tired.
    /// </summary>
    float Top(float s, float open, Expression face)
    {
        const float Level = 0.026f;
        var round = Upper[s - 0.35f * traits.LidPeak * Bulge(s)];
        var flat = traits.LidFlat * Math.Clamp(1 - 4 * (open - 1), 0, 1) * (face.BrowTilt > 0 ? face.Own : 1);
        return (round - flat * 0.8f * MathF.Max(0, round - Level)) * traits.EyeHeight;
    }

    float Bottom(float s) => Lower[s] * traits.EyeHeight * Lerp(1, traits.LowerLid, MathF.Sqrt(Bulge(s)));

    float X(float s) => Centre.X + s * HalfWidth;

    float Tilt(float s, Expression face) => traits.EyeTilt * s * face.Own;

    static float Closed(float s, Expression face) =>
        -0.018f + 0.004f * s - 0.5f * face.Droop * s + face.Arch switch
        {
            > 0 => 0.044f * Bulge(s) - 0.010f,
            0 => 0.006f * Bulge(s) - 0.008f,
            _ => -0.024f * Bulge(s),
        };

    static float Bulge(float s) => MathF.Max(0, 1 - s * s);

    static float Lerp(float from, float to, float share) => from + (to - from) * share;
}
