using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Where the camera stands and looks. On the screen, x and y run from −1 to 1, rightwards and upwards.
/// </summary>
readonly record struct View(Vector3 Position, float Pitch, float Yaw, float Fov)
{
    public const float Aspect = 1334f / 750;

    public Vector3 Angles => new(Pitch, Yaw, 0);

    float HalfHeight => float.TanPi(Fov / 360);

    /// <summary>Shows a point at a place on the screen.</summary>
    /// <param name="side">The direction in which the camera stands from the point.</param>
    /// <param name="height">How many metres the screen spans there.</param>
    /// <param name="lift">How far above the point the camera is.</param>
    public static View Of(Vector3 point, Vector2 onScreen, float side, float height, float fov, float lift = 0)
    {
        var half = float.TanPi(fov / 360);
        var distance = height / 2 / half;
        return new(point + CastLayout.Direction(side) * distance + Vector3.UnitY * lift,
            Pitch: Degrees(lift / distance) + Degrees(onScreen.Y * half),
            Yaw: side + 180 - Degrees(onScreen.X * half * Aspect), fov);

        static float Degrees(float slope) => float.RadiansToDegrees(MathF.Atan(slope));
    }

    /// <summary>How far in front of the camera a point is.</summary>
    public float Depth(Vector3 point) => Vector3.Dot(point - Position, CastLayout.Direction(Yaw));

    /// <summary>The height of a point in the picture: −1 at its lower edge, 1 at its upper one.</summary>
    public float Up(Vector3 point) => MathF.Tan(float.DegreesToRadians(Pitch) + MathF.Atan(Slope(point))) / HalfHeight;

    /// <summary>How far a point is above the camera, as a share of its distance.</summary>
    public float Slope(Vector3 point) => (point.Y - Position.Y) / Depth(point);

    /// <summary>
    /// The left and the right end on the screen of something that has this width and stands at a point.
    /// </summary>
    public (float Left, float Right) Span(Vector3 point, float width)
    {
        var across = Vector3.Dot(point - Position, CastLayout.Direction(Yaw + 90));
        var half = Depth(point) * HalfHeight * Aspect;
        return ((across - width / 2) / half, (across + width / 2) / half);
    }

    /// <summary>The view moved a little nearer to a point, and around it.</summary>
    public View Drifted(Vector3 point, float nearer, float round)
    {
        var offset = Vector3.Transform(Position - point,
            Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(round)));
        return this with { Position = point + offset * (1 - nearer), Yaw = Yaw + round };
    }
}
