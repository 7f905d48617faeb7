namespace Nerith.Engine;

/// <summary>
/// Placed beside a camera, lets pointers touch the colliders that it sees, wherever no interface element covers them.
/// </summary>
public sealed class WorldPicker : Component, IRayTargets
{
    [Authored] public uint Mask { get; set; } = Physics.UsualLayers;

    public Scenode? At(Vector2 screen) =>
        Node.Get<Camera>() is { IsActive: true } camera
            ? Physics.Cast(camera.ScreenToRay(screen), Mask & camera.CullingMask, camera.Far)?.Collider.Node
            : null;

    private protected override void Switch(bool on)
    {
        if (on || Targets.World == this)
            Targets.World = on ? this : null;
    }
}
