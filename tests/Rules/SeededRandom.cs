/*
 * Implements IRandom on a seeded Random, so that a test's draws repeat.
 */
namespace Nerith.Rules.Tests;

/// <summary>The same seed gives the same numbers.</summary>
sealed class SeededRandom(int seed) : IRandom
{
    readonly Random random = new(seed);

    /// <summary>
    /// The limit is exclusive; one at or below least gives least.
    /// </summary>
    public int Range(int least, int limit) => least + (int)(random.NextDouble() * Math.Max(0, limit - least));

    public float Range(float least, float most) => least + (most - least) * random.NextSingle();
}
