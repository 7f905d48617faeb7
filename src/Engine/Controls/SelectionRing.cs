namespace Nerith.Engine;

/// <summary>
/// Lies around the selected control while the player uses keys or a pad. It stands on a canvas over all others,
/// and its shape is the theme's.
/// </summary>
public sealed class SelectionRing : Component, ILateUpdate
{
    // Units between a control and the ring.
    const float Gap = 5;

    public void LateUpdate()
    {
        var quad = (Quadnode)Transform;
        var control = Selection.IsShown ? Selection.Current.Alive() : null;
        if (Node.Get<Shape>() is { } shape)
            shape.Enabled = control is not null;
        if (control is null)
            return;
        var rect = control.Quad.Rect;
        var (from, to) = (control.Quad.ToScreen(rect.At(Vector2.Zero)), control.Quad.ToScreen(rect.At(Vector2.One)));
        var room = (Quadnode)quad.Parent!;
        if (room.FromScreen(from) is not { } lower || room.FromScreen(to) is not { } upper)
            return;
        quad.AnchorMin = quad.AnchorMax = quad.Pivot = new(0.5f, 0.5f);
        quad.SizeDelta = Vector2.Abs(upper - lower) + new Vector2(Gap * 2);
        quad.AnchoredPosition = (lower + upper) / 2 - room.Rect.Center;
    }
}
