namespace Nerith.UI;

/// <summary>The screens of one window, in two layers. The overlays stand elsewhere, above the header, and end with it.</summary>
public sealed class AddedCanvas : Component
{
    [Authored] public LayerManager ContentManager { get; } = null!;

    [Authored] public LayerManager OverlayManager { get; } = null!;

    [Authored] public HitArea TouchGuard { get; } = null!;

    [Authored] public Canvas Canvas { get; } = null!;

    protected override void OnDestroy() => OverlayManager.Node.DestroyNow();
}
