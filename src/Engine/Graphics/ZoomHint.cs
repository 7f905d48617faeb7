namespace Nerith.Engine;

/// <summary>
/// Says that all below its element is changing size from frame to frame. While it is on, a processor stretches the pixels that it
/// has kept of shapes and texts, where it would paint each anew; they turn sharp again when it goes off.
/// </summary>
public sealed class ZoomHint : Component
{
    protected override void OnEnable() => InterfaceLayer.MarkChanged();

    protected override void OnDisable() => InterfaceLayer.MarkChanged();
}
