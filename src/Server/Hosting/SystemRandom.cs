namespace Nerith.Server;

sealed class SystemRandom(Random random) : IRandom
{
    public int Range(int least, int limit) => random.Next(least, limit);

    public float Range(float least, float most) => least + (most - least) * random.NextSingle();
}
