namespace Nerith.Home;

/// <summary>A turntable on the home's stage, with a camera of its own, on which one costume can be shown.</summary>
public sealed class DressRoomLocator : Component
{
    /// <summary>Holds the place and its camera.</summary>
    [Authored] readonly Scenode characterObject = null!;

    [Authored] readonly Transform rotationObject = null!;

    [Authored] public CharacterController Place { get; } = null!;

    public bool IsShown { get => characterObject.ActiveSelf; set => characterObject.ActiveSelf = value; }

    public Vector3 GetCameraAngle() => rotationObject.LocalAngles;

    /// <summary>Turns the heroine's stand. Only the angle about the upright axis counts.</summary>
    public void SetCameraAngle(Vector3 angle) => rotationObject.LocalAngles = new(0, MathF.IEEERemainder(angle.Y, 360), 0);
}
