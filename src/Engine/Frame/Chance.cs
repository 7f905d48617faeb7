namespace Nerith.Engine;

/// <summary>
/// The game's own random numbers: the same seed gives the same game. Ids, keys and everything that goes over the
/// network come from the system's cryptographic generator instead, so that they never shift this sequence.
/// </summary>
public sealed class Chance
{
    uint a, b, c, d;

    public Chance(int seed) => Seed(seed);

    /// <summary>The one generator of the game.</summary>
    public static Chance Game { get; } = new(Environment.TickCount);

    public (uint, uint, uint, uint) State
    {
        get => (a, b, c, d);
        set => (a, b, c, d) = value == default ? (1, 0, 0, 0) : value;
    }

    public void Seed(int seed)
    {
        // Spreads neighbouring seeds over the whole state.
        var x = (ulong)(uint)seed;
        uint Next()
        {
            x += 0x9E3779B97F4A7C15;
            var z = x;
            z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
            z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
            return (uint)(z >> 32);
        }
        a = Next();
        b = Next();
        c = Next();
        d = Next() | 1;
    }

    /// <summary>A random number from 0 up to, not including, 1.</summary>
    public float Value => (Draw() >> 8) * (1f / (1 << 24));

    /// <summary>
    /// A random whole number from least up to, not including, limit. It always takes one draw, also when there is only
    /// one choice.
    /// </summary>
    public int Range(int least, int limit)
    {
        var drawn = Draw();
        return limit <= least ? least : (int)(least + (long)((ulong)drawn * (ulong)((long)limit - least) >> 32));
    }

    public float Range(float least, float most) => least + (most - least) * Value;

    public T Pick<T>(IReadOnlyList<T> choices) => choices[Range(0, choices.Count)];

    uint Draw()
    {
        var result = uint.RotateLeft(b * 5, 7) * 9;
        var t = b << 9;
        c ^= a;
        d ^= b;
        b ^= c;
        a ^= d;
        c ^= t;
        d = uint.RotateLeft(d, 11);
        return result;
    }
}
