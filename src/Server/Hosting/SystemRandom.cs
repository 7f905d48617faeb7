namespace Nerith.Server;

/// <summary>Random numbers that can be repeated, if the generator has a seed.</summary>
sealed class SystemRandom(Random random) : IRandom
{
    public int Range(int least, int limit) => random.Next(least, limit);

    public float Range(float least, float most) => least + (most - least) * random.NextSingle();
}
