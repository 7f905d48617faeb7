using System.Numerics;

namespace Nerith.Battle;

/// <summary>
/// The dome over a battlefield that its stage keeps free and its cameras stay in. It has no hollows, so nothing of a
/// stage comes between a camera and those who fight.
/// </summary>
public static class CameraRoom
{
    public const float Radius = 11;

    /// <summary>Things up to this height, such as grass, may stand in the room.</summary>
    public const float KneeHeight = 0.7f;

    /// <summary>Metres by which a shot may drift or shake out of it.</summary>
    public const float Margin = 0.6f;

    /// <summary>Cameras stand on the near side of the field.</summary>
    public static readonly Vector3 Middle = new(0, 0, -6);

    public static bool Holds(Vector3 position) => Beyond(position) == 0;

    /// <summary>The distance in metres from a position to the room; 0 within it.</summary>
    public static float Beyond(Vector3 position) => MathF.Max(Vector3.Distance(position, Middle) - Radius, 0);

    /// <summary>Whether a stage must keep a position free.</summary>
    public static bool IsBarredBy(Vector3 position) => position.Y > KneeHeight && Beyond(position) < Margin;

    /// <summary>How much of the line from a position in the room to another lies within the room, from 0 to 1.</summary>
    public static float ShareWithin(Vector3 from, Vector3 to)
    {
        if (Holds(to) || !Holds(from))
            return 1;
        var start = from - Middle;
        var path = to - from;
        var a = path.LengthSquared();
        var b = Vector3.Dot(start, path);
        var c = start.LengthSquared() - Radius * Radius;
        return (MathF.Sqrt(b * b - a * c) - b) / a;
    }
}
