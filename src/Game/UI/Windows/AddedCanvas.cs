namespace Nerith.UI;

/// <summary>
/// The canvas of a window, with a layer for content and one for overlays. The overlays are in another part of the
/// interface, above the header.
/// </summary>
public sealed class AddedCanvas : Component
{
    [Authored] public LayerManager ContentManager { get; } = null!;

    [Authored] public LayerManager OverlayManager { get; } = null!;

    [Authored] public HitArea TouchGuard { get; } = null!;

    [Authored] public Canvas Canvas { get; } = null!;

    protected override void OnDestroy() => OverlayManager.Node.DestroyNow();
}
