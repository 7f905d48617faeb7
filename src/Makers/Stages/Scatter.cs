using System.Numerics;

namespace Nerith.Makers.Stages;

/// <summary>Random numbers and directions for stages.</summary>
static class Scatter
{
    public static float Between(this Random random, float from, float to) => from + (to - from) * random.NextSingle();

    public static float Around(this Random random, float reach) => random.Between(-reach, reach);

    public static Vector3 Direction(this Random random)
    {
        var up = random.Around(1);
        return Compass(random.Between(0, 360)) * MathF.Sqrt(1 - up * up) + Vector3.UnitY * up;
    }

    /// <summary>The level direction so many degrees clockwise from the z axis.</summary>
    public static Vector3 Compass(float degrees) => new(float.SinPi(degrees / 180), 0, float.CosPi(degrees / 180));
}
