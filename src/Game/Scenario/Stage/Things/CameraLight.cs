namespace Nerith.EventMacro;

/// <summary>Turns a light with the main camera, so that it falls on the faces from whichever side they are seen.</summary>
public sealed class CameraLight : Component, ILateUpdate
{
    /// <summary>Direction of the light relative to the camera: degrees down and to the right.</summary>
    [Authored] readonly Vector2 aside = default;

    public void LateUpdate() =>
        Transform.WorldAngles = new(aside.X, aside.Y + (Camera.Main?.Transform.WorldAngles.Y ?? 0), 0);
}
