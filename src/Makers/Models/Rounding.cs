using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>Rounds numbers so that they end early in binary. Such numbers pack well.</summary>
static class Rounding
{
    /// <param name="grain">A power of two.</param>
    public static Vector3 RoundTo(this Vector3 value, float grain) =>
        // The sum has no negative zero, which would be a second pattern of bits for the most frequent number.
        Vector3.Round(value / grain) * grain + Vector3.Zero;

    public static float RoundTo(this float value, float grain) => MathF.Round(value / grain) * grain + 0f;

    /// <summary>The largest power of two that is not above a number.</summary>
    public static float GrainWithin(float size) => MathF.ScaleB(1, MathF.ILogB(size));
}
