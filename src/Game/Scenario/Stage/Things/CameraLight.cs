namespace Nerith.EventMacro;

/// <summary>Turns a light with the main camera, so that it falls on the faces from whichever side they are seen.</summary>
public sealed class CameraLight : Component, ILateUpdate
{
    /// <summary>Degrees down, and to the right of the camera's direction.</summary>
    [Authored] readonly Vector2 aside = default;

    public void LateUpdate() => Transform.WorldAngles = new(aside.X, aside.Y + (Camera.Main?.Transform.WorldAngles.Y ?? 0), 0);
}
