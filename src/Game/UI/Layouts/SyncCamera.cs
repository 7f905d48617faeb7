namespace Nerith.UI;

/// <summary>Lets a camera draw over another one's picture with the same lens.</summary>
public sealed class SyncCamera : Component, ILateUpdate
{
    [Authored] readonly Camera my_camera = null!, target_camera = null!;

    public void LateUpdate() =>
        (my_camera.FieldOfView, my_camera.Near, my_camera.Far) = (target_camera.FieldOfView, target_camera.Near, target_camera.Far);

    protected override void OnCreate() => my_camera.Clear = ClearMode.Nothing;
}
