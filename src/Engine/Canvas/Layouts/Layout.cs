namespace Nerith.Engine;

/// <summary>
/// Sizes or places interface elements by a rule. Once a frame, where something has changed, all widths and horizontal
/// places are set from the top down, then all heights and vertical places. Either pass may create, destroy or place children.
/// </summary>
[OnQuad]
public abstract class Layout : Component
{
    public Quadnode Quad => (Quadnode)Transform;

    /// <summary>Those that size their own element (0) come before those that fill it (1).</summary>
    internal virtual int Rank => 1;

    /// <summary>The next active layout on the same element.</summary>
    internal Layout? Next;

    // What LayoutPass remembers of each.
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

    /// <summary>The rule has changed: the layout runs again before the next picture.</summary>
    public void MarkChanged()
    {
        if (IsActive)
            Quad.InvalidateLayout();
    }

    /// <summary>Sets what a property holds; another value runs the layout again.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    /// <summary>Gives the layout's own element a size along an axis; the layout around it makes room.</summary>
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
