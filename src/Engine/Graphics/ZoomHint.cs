namespace Nerith.Engine;

/// <summary>
/// Marks an element whose content changes size from frame to frame. While it is on and there is no graphics card, the
/// kept pixels of shapes and texts are stretched instead of painted again; they turn sharp when it goes off.
/// </summary>
public sealed class ZoomHint : Component
{
    protected override void OnEnable() => InterfaceLayer.MarkChanged();

    protected override void OnDisable() => InterfaceLayer.MarkChanged();
}
