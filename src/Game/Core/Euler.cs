namespace Nerith.General;

/// <summary>Angles in degrees on the circle.</summary>
public static class Euler
{
    /// <summary>Brings an angle into 0 to 360 by whole turns; a negative multiple of 360 gives 360.</summary>
    public static float Normalize(float angle)
    {
        if (angle >= 360)
            angle -= 360 * (int)(angle / 360);
        if (angle < 0)
            angle += 360 * ((int)(angle / -360) + 1);
        return angle;
    }

    /// <summary>Whether an angle lies on the shorter arc between two others.</summary>
    public static bool CircleThrough(float angle, float a, float b)
    {
        var low = MathF.Min(a, b);
        var high = MathF.Max(a, b);
        return high - low < low + 360 - high
            ? low <= angle && angle <= high
            : high <= angle && angle <= 360 || 0 <= angle && angle <= low;
    }

    /// <summary>Keeps an angle on the arc from min up to max; outside, it snaps to the nearer end.</summary>
    public static float AngleValidRange(float angle, float max, float min)
    {
        angle = Normalize(angle);
        return min <= angle && angle <= max
            ? angle
            : AngleValidRange(angle, max, min, Normalize((min - max + 360) / 2 + max));
    }

    /// <summary>
    /// Keeps an angle on the arc from min up to max. An angle outside snaps to max up to the threshold, and to min
    /// beyond it.
    /// </summary>
    public static float AngleValidRange(float angle, float max, float min, float threshold)
    {
        angle = Normalize(angle);
        if (threshold > max)
        {
            if (angle > max && angle <= threshold)
                return max;
            return angle < min || angle > threshold ? min : angle;
        }
        if (threshold >= min)
            return angle;
        if (angle > threshold && angle < min)
            return min;
        return angle <= threshold || angle > max ? max : angle;
    }
}
