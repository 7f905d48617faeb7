namespace Nerith.Engine;

/// <summary>
/// The ring around the selected control while the player uses keys or a gamepad. It glides to the next control, and
/// stands on a canvas over all others.
/// </summary>
public sealed class SelectionRing : Component, ILateUpdate
{
    // The distance in units between a control and the ring, how much of its line lies outside of its edge, and the seconds in
    // which it covers most of its way.
    const float Gap = 5, HalfLine = 3, GlideSeconds = 0.04f;

    bool wasSeen;

    public void LateUpdate()
    {
        var quad = (Quadnode)Transform;
        var control = Selection.IsReady ? Selection.Current.Alive() : null;
        // Where a press anywhere continues, there is nothing to point at but the words that say so.
        var framed = control?.Framed.Alive()?.Transform as Quadnode;
        if (control is not null && framed is null && FocusSearch.FillsPicture(control))
            control = null;
        if (Node.Get<Shape>() is { } shape)
            shape.Enabled = control is not null;
        var glides = wasSeen;
        wasSeen = control is not null;
        if (control is null)
            return;
        framed ??= control.Quad;
        var rect = framed.Rect;
        var from = framed.ToScreen(rect.At(Vector2.Zero));
        var to = framed.ToScreen(rect.At(Vector2.One));
        var room = (Quadnode)quad.Parent!;
        if (room.FromScreen(from) is not { } lower || room.FromScreen(to) is not { } upper)
            return;
        // Around a control at the picture's edge, the ring stays inside.
        var low = Vector2.Max(Vector2.Min(lower, upper) - new Vector2(Gap), room.Rect.At(Vector2.Zero) + new Vector2(HalfLine));
        var high = Vector2.Min(Vector2.Max(lower, upper) + new Vector2(Gap), room.Rect.At(Vector2.One) - new Vector2(HalfLine));
        var size = high - low;
        var position = (low + high) / 2 - room.Rect.Center;
        var share = glides ? 1 - MathF.Exp(-Time.UnscaledDelta / GlideSeconds) : 1;
        var middle = new Vector2(0.5f);
        quad.Pivot = middle;
        quad.AnchorMin = middle;
        quad.AnchorMax = middle;
        quad.SizeDelta = Near(quad.SizeDelta, size, share);
        quad.AnchoredPosition = Near(quad.AnchoredPosition, position, share);
    }

    /// <summary>
    /// A step from one value to another. It ends the movement when the rest cannot be seen, so that the picture comes
    /// to rest.
    /// </summary>
    static Vector2 Near(Vector2 from, Vector2 to, float share)
    {
        var next = Vector2.Lerp(from, to, share);
        return Vector2.DistanceSquared(next, to) < 0.25f ? to : next;
    }
}
