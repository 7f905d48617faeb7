using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>A smooth path through places in space, measured by length from 0 to 1.</summary>
public sealed class Path3
{
    const int Samples = 64;

    readonly Vector3[] samples = new Vector3[Samples + 1];
    readonly float[] lengths = new float[Samples + 1];

    public Path3(params IReadOnlyList<Vector3> points)
    {
        for (var sample = 0; sample <= Samples; sample++)
        {
            var at = (float)sample / Samples * (points.Count - 1);
            var index = Math.Min((int)at, points.Count - 2);
            samples[sample] = CatmullRom(points, index, at - index);
            if (sample > 0)
                lengths[sample] = lengths[sample - 1] + Vector3.Distance(samples[sample - 1], samples[sample]);
        }
    }

    public float Length => lengths[^1];

    public Vector3 this[float share]
    {
        get
        {
            var length = Math.Clamp(share, 0, 1) * Length;
            var index = Array.BinarySearch(lengths, length);
            if (index >= 0)
                return samples[index];
            index = Math.Clamp(~index, 1, Samples);
            var span = lengths[index] - lengths[index - 1];
            return Vector3.Lerp(samples[index - 1], samples[index], span > 0 ? (length - lengths[index - 1]) / span : 0);
        }
    }

    public Vector3 Direction(float share) => Vector3.Normalize(this[share + 0.02f] - this[share - 0.02f]);

    static Vector3 CatmullRom(IReadOnlyList<Vector3> points, int index, float t)
    {
        var p1 = points[index];
        var p2 = points[index + 1];
        var p0 = index > 0 ? points[index - 1] : 2 * p1 - p2;
        var p3 = index + 2 < points.Count ? points[index + 2] : 2 * p2 - p1;
        return 0.5f * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * t * t + (3 * p1 - p0 - 3 * p2 + p3)
            * t * t * t);
    }
}
