namespace Nerith.Makers.Models;

/// <summary>Removes keys of a movement that linear interpolation between the remaining ones reproduces.</summary>
static class KeyThinning
{
    /// <param name="values">For each time, the numbers of its key.</param>
    /// <param name="tolerance">By how much any of the numbers may be missed.</param>
    /// <returns>The places of the keys to keep, in order; the first and the last are always among them.</returns>
    public static List<int> Of(float[] times, float[][] values, float tolerance)
    {
        List<int> kept = [0];
        if (times.Length > 1)
            KeepUpTo(times.Length - 1);
        return kept;

        void KeepUpTo(int last)
        {
            var first = kept[^1];
            var (miss, worst) = Enumerable.Range(first, last - first).Max(key => (Miss(first, key, last), key));
            if (miss <= tolerance)
            {
                kept.Add(last);
                return;
            }
            KeepUpTo(worst);
            KeepUpTo(last);
        }

        float Miss(int first, int key, int last)
        {
            var share = (times[key] - times[first]) / (times[last] - times[first]);
            var miss = 0f;
            for (var i = 0; i < values[key].Length; i++)
                miss = MathF.Max(miss, MathF.Abs(float.Lerp(values[first][i], values[last][i], share) - values[key][i]));
            return miss;
        }
    }
}
