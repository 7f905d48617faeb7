namespace Nerith.Makers.Tools;

/// <summary>Smooth interpolation.</summary>
static class Easing
{
    /// <summary>
    /// 0 before the first value, 1 after the second, smooth between; the second may be the lower one.
    /// </summary>
    public static float Step(float from, float to, float at)
    {
        var t = Math.Clamp((at - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>
    /// The slope at a key, from those of the stretches beside it. Their harmonic mean never overshoots.
    /// </summary>
    public static float Slope(float before, float after) => before * after <= 0 ? 0 : 2 * before * after / (before + after);

    /// <summary>The value at a share of a stretch that is so wide, from the values and slopes at its ends.</summary>
    public static float Between(float from, float fromSlope, float to, float toSlope, float width, float t)
    {
        var t2 = t * t;
        var t3 = t * t * t;
        return (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * width * fromSlope + (-2 * t3 + 3 * t2) * to
            + (t3 - t2) * width * toSlope;
    }
}
