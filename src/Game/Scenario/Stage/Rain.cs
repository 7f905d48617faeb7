using Nerith.EventMacro;

namespace Nerith.ADV;

/// <summary>Rain that falls wherever the camera looks.</summary>
static class Rain
{
    public const string Name = "Weather", Effect = "EV_0010_Rain";

    /// <summary>Metres from the camera to the middle of the effect, which is made for one that looks from +z.</summary>
    const float Ahead = 2.9f;

    /// <summary>How high over the ground a camera may be before it must stand on a hill or a terrace.</summary>
    const float Highest = 3.2f, EyeHeight = 1.5f;

    public static void FallBefore(Transform? camera, Transform rain, RootPosition root)
    {
        if (camera is null)
            return;
        var ahead = Vector3.Transform(Vector3.UnitZ, camera.LocalRotation);
        var yaw = MathF.Atan2(ahead.X, ahead.Z);
        var middle = camera.LocalPosition + new Vector3(MathF.Sin(yaw), 0, MathF.Cos(yaw)) * Ahead;
        var ground = camera.LocalPosition.Y is < 0 or > Highest ? camera.LocalPosition.Y - EyeHeight : 0;
        rain.Position = root.ToLocal(middle with { Y = ground });
        rain.Rotation = root.ToLocal(Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw + MathF.PI));
    }
}
