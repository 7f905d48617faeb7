namespace Nerith.Engine;

/// <summary>
/// Sizes or places interface elements by a rule. Once a frame, where something has changed, all widths and horizontal
/// places are set from the top down, then all heights and vertical places. Either pass may create, destroy or place
/// children.
/// </summary>
[OnQuad]
public abstract class Layout : Component
{
    public Quadnode Quad => (Quadnode)Transform;

    /// <summary>
    /// On one element, layouts that size the element itself (0) run before those that place its children (1).
    /// </summary>
    internal virtual int Rank => 1;

    /// <summary>The next active layout on the same element.</summary>
    internal Layout? Next;

    // Used by LayoutPass alone.
    internal bool IsMarked, HasChanged, IsDue, IsLaid;
    internal Vector2 LaidSize;
    internal int Turn;

    protected virtual void SetLayoutHorizontal() { }

    protected virtual void SetLayoutVertical() { }

    internal void Set(int axis)
    {
        if (axis == 0)
            SetLayoutHorizontal();
        else
            SetLayoutVertical();
    }

    /// <summary>Has the layout run again before the next picture, because its rule has changed.</summary>
    public void MarkChanged()
    {
        if (IsActive)
            Quad.InvalidateLayout();
    }

    /// <summary>Sets the field of a property. If the value is new, the layout runs again.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    /// <summary>
    /// Sets the size of the layout's own element along an axis, and has the layout around it run again.
    /// </summary>
    private protected void SetSize(int axis, float size)
    {
        var former = Quad.Rect.Size[axis];
        Quad.SetLaidSize(axis, size);
        if (Quad.Rect.Size[axis] != former)
            (Quad.Parent as Quadnode)?.InvalidateLayout();
    }

    private protected override void Switch(bool on)
    {
        if (on)
            Quad.Add(this);
        else
            Quad.Remove(this);
        Quad.InvalidateLayout();
    }
}
