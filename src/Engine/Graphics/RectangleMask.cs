namespace Nerith.Engine;

/// <summary>Cuts off what lies below an element at the edges of its rectangle.</summary>
[OnQuad]
public sealed class RectangleMask : Component
{
    protected override void OnEnable() => InterfaceLayer.MarkChanged();

    protected override void OnDisable() => InterfaceLayer.MarkChanged();
}
