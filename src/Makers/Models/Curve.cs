/*
 * Precomputes a slope for each point, then answers a lookup by finding the span around the
 * argument and passing its ends to Easing.Between. Points must ascend in At without repeats, as
 * neighbouring distances are divisors. The array is kept, not copied, so the slopes fit only while
 * it stays unchanged.
 */
namespace Nerith.Makers.Models;

/// <summary>A smooth line through given values, without overshoot; flat beyond its ends.</summary>
public sealed class Curve
{
    readonly (float At, float Value)[] points;
    readonly float[] slopes;

    public Curve(params (float At, float Value)[] points)
    {
        this.points = points;
        slopes = new float[points.Length];
        for (var index = 1; index < points.Length - 1; index++)
            slopes[index] = Easing.Slope(Slope(index - 1), Slope(index));
        if (points.Length > 1)
            (slopes[0], slopes[^1]) = (Slope(0), Slope(points.Length - 2));
    }

    public float this[float at]
    {
        get
        {
            if (at <= points[0].At)
                return points[0].Value;
            if (at >= points[^1].At)
                return points[^1].Value;
            var index = 0;
            // Needs no bound, since at is below the last At here. With points at 0, 1 and 3, at =
            // 2 gives index 1, width 2 and t 0.5.
            while (at > points[index + 1].At)
                index++;
            var width = points[index + 1].At - points[index].At;
            var t = (at - points[index].At) / width;
            return Easing.Between(points[index].Value, slopes[index], points[index + 1].Value, slopes[index + 1], width, t);
        }
    }

    float Slope(int index) => (points[index + 1].Value - points[index].Value) / (points[index + 1].At - points[index].At);
}
