using System.Numerics;

namespace Nerith.Makers.Scenes;

/// <summary>Directions on the ground, in degrees: 0 is along z, 90 along x.</summary>
static class Compass
{
    public static float YawTo(this Vector3 from, Vector3 to) => float.RadiansToDegrees(MathF.Atan2(to.X - from.X, to.Z - from.Z));

    public static Vector3 Ahead(float yaw) =>
        new(MathF.Sin(float.DegreesToRadians(yaw)), 0, MathF.Cos(float.DegreesToRadians(yaw)));

    /// <summary>The shorter turn from one direction to another; to the right is more than 0.</summary>
    public static float Turn(float from, float to) => MathF.IEEERemainder(to - from, 360);

    /// <summary>Reads "x,z", or "x,y,z".</summary>
    public static Vector3 ToPosition(this string text) => text.Split(',').Select(Wording.ToNumber).ToList() switch
    {
        [var x, var z] => new(x, 0, z),
        [var x, var y, var z] => new(x, y, z),
        _ => throw new FormatException($"\"{text}\" is neither x,z nor x,y,z")
    };
}
