using System.Numerics;

namespace Nerith.Makers.Figures.Motions;

/// <summary>Rotations and two-bone inverse kinematics for limbs and cloth. Angles are degrees.</summary>
static class Turning
{
    public static Vector3 Turned(this Vector3 vector, Quaternion turn) => Vector3.Transform(vector, turn);

    public static Vector3 TurnedBack(this Vector3 vector, Quaternion turn) => Vector3.Transform(vector, Quaternion.Inverse(turn));

    public static float Degrees(float opposite, float adjacent) => float.RadiansToDegrees(MathF.Atan2(opposite, adjacent));

    /// <summary>A share of the shortest turn from one direction to another.</summary>
    public static Quaternion Arc(Vector3 from, Vector3 to, float share = 1)
    {
        var axis = Vector3.Cross(from, to);
        return axis.LengthSquared() < 1e-12f
            ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Atan2(axis.Length(), Vector3.Dot(from, to)) * share);
    }

    /// <summary>
    /// The turn that takes a bone's rest to a direction while its joint keeps bending around the hinge.
    /// </summary>
    public static Quaternion Hinged(Vector3 rest, Vector3 to, Vector3 hinge) =>
        Quaternion.CreateFromRotationMatrix(Matrix4x4.Transpose(Frame(rest, Vector3.UnitX)) * Frame(to, hinge));

    /// <summary>
    /// The two bones of a limb that reaches as far along a way as it can, with its joint towards a side.
    /// </summary>
    public static (Vector3 Upper, Vector3 Lower, Vector3 Hinge) Bend(Vector3 offset, Vector3 side, float upper, float lower)
    {
        var length = Math.Clamp(offset.Length(), 0.3f * upper, (upper + lower) * 0.9995f);
        var line = Vector3.Normalize(offset);
        side = Vector3.Normalize(side - line * Vector3.Dot(side, line));
        var along = (upper * upper + length * length - lower * lower) / (2 * length);
        var joint = line * along + side * MathF.Sqrt(MathF.Max(0, upper * upper - along * along));
        return (joint, line * length - joint, Vector3.Cross(side, line));
    }

    /// <summary>The point of a stretch that is nearest to a place.</summary>
    public static Vector3 Nearest(Vector3 from, Vector3 to, Vector3 position) =>
        Vector3.Lerp(from, to, Math.Clamp(Vector3.Dot(position - from, to - from) / Vector3.DistanceSquared(from, to), 0, 1));

    static Matrix4x4 Frame(Vector3 along, Vector3 hinge)
    {
        var y = Vector3.Normalize(along);
        var x = Vector3.Normalize(hinge - y * Vector3.Dot(hinge, y));
        var z = Vector3.Cross(x, y);
        return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1);
    }
}
