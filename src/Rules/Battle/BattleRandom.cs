namespace Nerith.Battle;

/// <summary>
/// The random numbers of one battle, by SplitMix64: a seed gives the same numbers on every platform and runtime.
/// </summary>
public sealed class BattleRandom(int seed) : IRandom
{
    const int FloatSteps = (1 << 24) - 1;

    ulong state = (uint)seed;

    /// <summary>An empty range gives its least number, and still takes one draw.</summary>
    public int Range(int least, int limit) =>
        least + (int)((ulong)Next() * (ulong)Math.Max(0L, (long)limit - least) >> 32);

    public float Range(float least, float most) => least + (most - least) * ((Next() >> 8) / (float)FloatSteps);

    uint Next()
    {
        state += 0x9E3779B97F4A7C15;
        var mixed = state;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return (uint)((mixed ^ mixed >> 31) >> 32);
    }
}

/// <summary>Choices that a battle draws from its own generator, so that the same seed gives the same battle.</summary>
static class RandomChoices
{
    /// <summary>A copy of the items in a random order; all orders are equally likely.</summary>
    public static T[] Shuffled<T>(this IRandom random, IEnumerable<T> items)
    {
        T[] shuffled = [.. items];
        for (var last = shuffled.Length - 1; last > 0; last--)
        {
            var other = random.Range(0, last + 1);
            (shuffled[last], shuffled[other]) = (shuffled[other], shuffled[last]);
        }
        return shuffled;
    }
}
