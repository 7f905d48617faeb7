namespace Nerith.UI;

/// <summary>Gives a camera the same lens as another one, over whose picture it draws.</summary>
public sealed class SyncCamera : Component, ILateUpdate
{
    [Authored] readonly Camera my_camera = null!, target_camera = null!;

    public void LateUpdate()
    {
        my_camera.FieldOfView = target_camera.FieldOfView;
        my_camera.Near = target_camera.Near;
        my_camera.Far = target_camera.Far;
    }

    protected override void OnCreate() => my_camera.Clear = ClearMode.Nothing;
}
