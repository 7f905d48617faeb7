namespace Nerith.Makers.Sounds;

/// <summary>A random number generator with the same sequence in every build.</summary>
sealed class Dice(int seed)
{
    uint state = (uint)seed * 2654435761 + 0x9E3779B9 | 1;

    /// <summary>A random number from −1 to 1, evenly distributed.</summary>
    public float Noise()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    /// <summary>A random number from 0 to 1.</summary>
    public float Value() => (Noise() + 1) / 2;

    /// <summary>Mostly near 0, seldom beyond -1 and 1.</summary>
    public float Bell() => (Noise() + Noise() + Noise()) / 1.7f;
}
