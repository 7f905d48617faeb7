using System.Numerics;
using static Nerith.Makers.Figures.Motions.Turning;

namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// Inverse kinematics of an arm: angles for a position of the hand. Positions and directions are outwards (to the arm's
/// own side), up and forwards, with the chest at rest; positions are hundredths of the body height.
/// </summary>
static class Reaching
{
    /// <summary>The arm whose wrist is at a place; a fourth number lifts the elbow sideways, in degrees.</summary>
    public static float[] Arm(float[] reach)
    {
        const float Upper = Body.UpperArm, Lower = Body.Forearm;
        var offset = new Vector3(reach) / 100 - Body.Shoulder;
        var line = Vector3.Normalize(offset);
        var length = MathF.Min(offset.Length(), (Upper + Lower) * 0.998f);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(reach.Length > 3 ? reach[3] : 15));
        var bend = Vector3.Normalize(Vector3.Cross(line, Vector3.UnitX)) * -cos + Vector3.UnitX * sin;
        bend = Vector3.Normalize(bend - line * Vector3.Dot(bend, line));
        var along = (Upper * Upper + length * length - Lower * Lower) / (2 * length);
        var elbow = line * along + bend * MathF.Sqrt(Upper * Upper - along * along);
        var forwards = Degrees(elbow.Z, -elbow.Y);
        var sideways = float.RadiansToDegrees(MathF.Asin(elbow.X / Upper));
        var lower = Vector3.Transform(line * length - elbow, Quaternion.Inverse(ForearmOf([forwards, sideways, 0, 0])));
        return [forwards, sideways, Degrees(-lower.X, lower.Z), Degrees(new Vector2(lower.X, lower.Z).Length(), -lower.Y)];
    }

    /// <summary>The arm whose wrist is at a place, as numbers of <see cref="Channel.SwingL"/>.</summary>
    public static float[] Swing(float[] reach)
    {
        var offset = new Vector3(reach) / 100 - Body.Shoulder;
        // A hand reaches behind the back around its own side.
        var outwards = 80 + MathF.IEEERemainder(Degrees(offset.X, offset.Z) - 80, 360);
        var length = 100 * offset.Length() / (Body.UpperArm + Body.Forearm);
        return [outwards, Degrees(offset.Y, new Vector2(offset.X, offset.Z).Length()), length, reach.ElementAtOrDefault(3), 1];
    }

    /// <summary>Angles of the hand with which its thumb, and so a held weapon, points in a direction.</summary>
    public static float[] Aim(float[] arm, float[] direction) => Hand(arm, new(direction), null);

    /// <summary>Angles of the hand: fingers along the first three numbers, palm towards the last three.</summary>
    public static float[] Palm(float[] arm, float[] directions)
    {
        var fingers = new Vector3(directions);
        return Hand(arm, Vector3.Cross(new(directions.AsSpan(3)), fingers), fingers);
    }

    static float[] Hand(float[] arm, Vector3 thumb, Vector3? fingers)
    {
        var back = Quaternion.Inverse(ForearmOf(arm));
        thumb = Vector3.Transform(Vector3.Normalize(thumb), back);
        var tilt = float.RadiansToDegrees(MathF.Asin(thumb.Y));
        var roll = Degrees(-thumb.X, thumb.Z);
        var flat = fingers is { } direction
            ? Vector3.Transform(direction, Quaternion.Inverse(Poser.Turn(-tilt, -roll, 0)) * back) : -Vector3.UnitY;
        return [Degrees(-flat.X, -flat.Y), tilt, roll];
    }

    static Quaternion ForearmOf(float[] arm) => Poser.Turn(-arm[0], 0, arm[1]) * Poser.Turn(-arm[3], -arm[2], 0);
}
