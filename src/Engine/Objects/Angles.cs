namespace Nerith.Engine;

/// <summary>Degrees around the three axes, turned around z first, then x, then y.</summary>
public static class Angles
{
    const float ToRadians = MathF.PI / 180;
    const float ToDegrees = 180 / MathF.PI;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    /// <summary>Each angle from 0 up to, not including, 360.</summary>
    public static Vector3 From(Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        // Rows are the turned axes. Looking straight up or down leaves only the sum of the other two angles.
        var pitch = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        var (yaw, roll) = MathF.Abs(m.M32) < 0.99999f
            ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22))
            : (MathF.Atan2(-m.M13, m.M11), 0);
        return new Vector3(Positive(pitch * ToDegrees), Positive(yaw * ToDegrees), Positive(roll * ToDegrees));
    }

    /// <summary>
    /// The rotation whose forward axis points in a direction; the identity for a direction without length.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var side = Vector3.Cross(up, z);
        if (side.LengthSquared() < 1e-12f)
        {
            // Forward is along the given up: any other direction serves as up.
            var otherUp = MathF.Abs(z.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ;
            side = Vector3.Cross(otherUp, z);
        }
        var x = Vector3.Normalize(side);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1));
    }

    /// <summary>The shortest rotation from one direction towards another, by at most limit degrees.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to, float limit = 180)
    {
        var axis = Vector3.Cross(from, to);
        var angle = MathF.Atan2(axis.Length(), Vector3.Dot(from, to));
        // Between opposite directions every way is equally short.
        if (axis.LengthSquared() < 1e-12f)
            axis = Vector3.Cross(from, MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY);
        return axis == Vector3.Zero
            ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Min(angle, limit * ToRadians));
    }

    static float Positive(float degrees)
    {
        var turned = degrees % 360;
        return turned < -1e-4f ? turned + 360 : MathF.Max(turned, 0);
    }
}
