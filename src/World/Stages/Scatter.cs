/*
 * Offers random draws from a caller's dice, and smooth noise that needs none. Noise blends the
 * hashes of four grid corners, so a place gives the same value in whatever order it is asked.
 */
using System.Numerics;

namespace Nerith.World.Stages;

/// <summary>Chance, as stages use it: the same on every build.</summary>
static class Scatter
{
    public static float Between(this Random dice, float from, float to) => from + (to - from) * dice.NextSingle();

    public static float Around(this Random dice, float reach) => dice.Between(-reach, reach);

    public static Vector3 Direction(this Random dice)
    {
        // An even draw of height spreads directions evenly over the sphere; the root keeps their
        // length at 1.
        var up = dice.Around(1);
        return Compass(dice.Between(0, 360)) * MathF.Sqrt(1 - up * up) + Vector3.UnitY * up;
    }

    /// <summary>The level direction so many degrees clockwise from the z axis.</summary>
    public static Vector3 Compass(float degrees) => new(float.SinPi(degrees / 180), 0, float.CosPi(degrees / 180));

    public static float Ease(float from, float to, float at)
    {
        // Also works downwards, with from above to, but the two must differ.
        var share = Math.Clamp((at - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <summary>Rolls between 0 and 1, about once a unit.</summary>
    public static float Noise(float x, float z)
    {
        // Floor, unlike a bare cast, rounds -0.3 to -1, so the shares stay between 0 and 1.
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(z));
        var (across, along) = (Ease(0, 1, x - column), Ease(0, 1, z - row));
        return float.Lerp(
            float.Lerp(Hash(column, row), Hash(column + 1, row), across),
            float.Lerp(Hash(column, row + 1), Hash(column + 1, row + 1), across), along);
    }

    public static float Hash(int x, int z)
    {
        // Relies on integer overflow wrapping round.
        var mixed = (uint)(x * 374761393 + z * 668265263 + 1013904223);
        mixed = (mixed ^ (mixed >> 13)) * 1274126177;
        return ((mixed ^ (mixed >> 16)) & 0xFFFF) / 65535f;
    }
}
