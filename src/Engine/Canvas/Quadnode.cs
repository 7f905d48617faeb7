namespace Nerith.Engine;

/// <summary>
/// The place of an interface element: a rectangle whose corners are anchored in its parent's rectangle. <see
/// cref="AnchoredPosition"/> is its pivot, seen from the anchors; <see cref="SizeDelta"/> is how much larger it is than
/// the space between them.
/// </summary>
public class Quadnode : Transform
{
    static readonly Vector2 middle = new(0.5f, 0.5f);
    Vector2 anchorMin = middle, anchorMax = middle, pivot = middle;
    Vector2 anchored, sizeDelta = new(100, 100);
    float depth;
    Rect rect;
    bool isRectKnown;
    Layout? layouts;

    [Authored]
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    [Authored]
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    [Authored]
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    [Authored]
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Change(ref sizeDelta, value);
    }

    [Authored]
    public Vector2 AnchoredPosition
    {
        get => anchored;
        set
        {
            if (anchored == value)
                return;
            anchored = value;
            Mark();
        }
    }

    /// <summary>The lower left corner, relative to the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchored - sizeDelta * pivot;
        set
        {
            var change = value - OffsetMin;
            Resize(sizeDelta - change, anchored + change * (Vector2.One - pivot));
        }
    }

    /// <summary>The upper right corner, relative to the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchored + sizeDelta * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            Resize(sizeDelta + change, anchored + change * pivot);
        }
    }

    /// <summary>The rectangle in the element's own space, whose origin is its pivot.</summary>
    public Rect Rect
    {
        get
        {
            if (!isRectKnown)
            {
                var size = ParentRect.Size * (anchorMax - anchorMin) + sizeDelta;
                rect = new Rect(-size.X * pivot.X, -size.Y * pivot.Y, size.X, size.Y);
                isRectKnown = true;
            }
            return rect;
        }
    }

    public float Width
    {
        get => Rect.Width;
        set => SizeDelta = sizeDelta with { X = value - ParentRect.Width * (anchorMax.X - anchorMin.X) };
    }

    public float Height
    {
        get => Rect.Height;
        set => SizeDelta = sizeDelta with { Y = value - ParentRect.Height * (anchorMax.Y - anchorMin.Y) };
    }

    /// <summary>The corners in the world: lower left, upper left, upper right, lower right.</summary>
    public (Vector3, Vector3, Vector3, Vector3) Corners
    {
        get
        {
            var r = Rect;
            return (ToWorld(new(r.X, r.Y, 0)), ToWorld(new(r.X, r.Top, 0)), ToWorld(new(r.Right, r.Top, 0)),
                ToWorld(new(r.Right, r.Y, 0)));
        }
    }

    /// <summary>The outermost element around this one, which fills the picture.</summary>
    public Quadnode Root => Parent is Quadnode parent ? parent.Root : this;

    /// <summary>The canvas that the element lies on.</summary>
    internal Canvas? Canvas => Root.Node.Get<Canvas>();

    Rect ParentRect => (Node?.Parent?.Transform as Quadnode)?.Rect ?? default;

    /// <summary>The point from which the anchored position counts, in the parent's space.</summary>
    Vector2 Origin => ParentRect.At(anchorMin + (anchorMax - anchorMin) * pivot);

    /// <summary>Fills the parent.</summary>
    public void Stretch()
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        Resize(Vector2.Zero, Vector2.Zero);
    }

    /// <summary>
    /// The pixel of the picture, counted from its lower left corner, at which a point of the element's own space is
    /// seen.
    /// </summary>
    public Vector2 ToScreen(Vector2 point) => Canvas?.ToScreen(ToWorld(new Vector3(point, 0))) ?? default;

    /// <summary>
    /// The point of the element's plane that is seen at a pixel of the picture; null when the element is seen edge-on.
    /// </summary>
    public Vector2? FromScreen(Vector2 screen) => RayAt(screen).Point;

    /// <summary>Whether a pixel of the picture lies within the element's own rectangle.</summary>
    public bool Covers(Vector2 screen) => FromScreen(screen) is { } point && Rect.Contains(point);

    internal LocalRay RayAt(Vector2 screen) =>
        Parent is Quadnode parent ? parent.RayAt(screen).Into(this) : Node.Get<Canvas>()?.RayAt(screen) ?? default;

    /// <summary>
    /// The size that the element asks of its layout along an axis: 0 is the width, 1 the height. Null when any size is
    /// right.
    /// </summary>
    public DesiredSize? DesiredSize(int axis)
    {
        DesiredSize? sum = null;
        LayoutElement? own = null;
        var components = Node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutElement element && components[i].IsActive)
            {
                own ??= element as LayoutElement;
                if (element is not LayoutElement && element.DesiredSizeFor(axis) is { } desired)
                    sum = sum is { } other ? Larger(desired, other) : desired;
            }
        return own is null ? sum : own.Over(sum, axis);

        static DesiredSize Larger(DesiredSize a, DesiredSize b) =>
            new(MathF.Max(a.Least, b.Least), MathF.Max(a.Preferred, b.Preferred), MathF.Max(a.Flexible, b.Flexible));
    }

    /// <summary>
    /// Called when the element wants another size: the layouts that depend on it run again before the next picture.
    /// </summary>
    public void InvalidateLayout()
    {
        for (var quad = this; quad is not null; quad = quad.Parent as Quadnode)
        {
            for (var layout = quad.layouts; layout is not null; layout = layout.Next)
                LayoutPass.MarkChanged(layout);
            if (quad != this && quad.layouts is null)
                return;
        }
    }

    /// <summary>Runs the layouts on the element and below it before this call returns.</summary>
    public void LayOutNow()
    {
        foreach (var node in Node.Tree())
            for (var layout = (node.Transform as Quadnode)?.layouts; layout is not null; layout = layout.Next)
                LayoutPass.MarkChanged(layout);
        LayoutPass.Run();
    }

    /// <summary>
    /// Anchors the element to a stretch of its parent along an axis: from one share of the parent to another.
    /// </summary>
    internal void Span(int axis, float from, float to)
    {
        if (anchorMin[axis] == from && anchorMax[axis] == to)
            return;
        anchorMin[axis] = from;
        anchorMax[axis] = to;
        MarkShape();
    }

    /// <summary>Sets the size that a layout gives the element along an axis. Its desired size stays what it is.</summary>
    internal void SetLaidSize(int axis, float size)
    {
        var delta = size - ParentRect.Size[axis] * (anchorMax[axis] - anchorMin[axis]);
        if (sizeDelta[axis] == delta)
            return;
        sizeDelta[axis] = delta;
        MarkSize();
        Mark();
    }

    /// <summary>Places the element at a distance from its parent's left or upper edge.</summary>
    internal void SetLaidPosition(int axis, float start, float scale)
    {
        // Taken before the anchors move, because the size of a stretched element depends on them.
        var size = Rect.Size[axis];
        var anchor = axis == 0 ? 0 : 1;
        var position = axis == 0 ? start + size * pivot.X * scale : -start - size * (1 - pivot.Y) * scale;
        if (anchorMin[axis] == anchor && anchorMax[axis] == anchor && anchored[axis] == position)
            return;
        anchorMin[axis] = anchor;
        anchorMax[axis] = anchor;
        anchored[axis] = position;
        sizeDelta[axis] = size;
        Mark();
    }

    internal void Add(Layout layout)
    {
        ref var next = ref layouts;
        while (next is not null && next.Rank <= layout.Rank)
            next = ref next.Next;
        layout.Next = next;
        next = layout;
    }

    internal void Remove(Layout layout)
    {
        ref var next = ref layouts;
        while (next is not null && next != layout)
            next = ref next.Next;
        next = layout.Next;
    }

    internal override void MarkParent()
    {
        MarkSize();
        Mark();
    }

    protected internal override void MarkChildren()
    {
        InvalidateLayout();
        InterfaceLayer.MarkChanged();
    }

    protected override Vector3 GetLocalPosition() => new(Origin + anchored, depth);

    protected override void SetLocalPosition(Vector3 value)
    {
        anchored = new Vector2(value.X, value.Y) - Origin;
        depth = value.Z;
    }

    protected override void OnMoved()
    {
        if (Node is { ActiveInHierarchy: true })
            InterfaceLayer.MarkChanged();
    }

    void Resize(Vector2 size, Vector2 position)
    {
        sizeDelta = size;
        anchored = position;
        MarkShape();
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        MarkShape();
    }

    /// <summary>
    /// Called when the rectangle has been changed, which the parent's layout has to respect unless it made the change
    /// itself.
    /// </summary>
    void MarkShape()
    {
        MarkSize();
        Mark();
        if (!LayoutPass.IsRunning && Node?.Parent?.Transform is Quadnode { layouts: not null } parent)
            parent.InvalidateLayout();
    }

    /// <summary>
    /// Marks the size of the rectangle as unknown, and with it that of the children that are anchored to both sides.
    /// </summary>
    void MarkSize()
    {
        isRectKnown = false;
        for (var layout = layouts; layout is not null; layout = layout.Next)
            LayoutPass.MarkSize(layout);
        if (Node is null)
            return;
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is Quadnode child && child.anchorMin != child.anchorMax)
                child.MarkSize();
    }
}
