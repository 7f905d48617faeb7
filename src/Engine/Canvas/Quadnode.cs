namespace Nerith.Engine;

/// <summary>
/// The place of an interface element: a rectangle whose corners hang on anchors in its parent's rectangle.
/// <see cref="AnchoredPosition"/> is where its pivot stands, seen from the anchors; <see cref="SizeDelta"/> is how much
/// larger it is than the space between them.
/// </summary>
public class Quadnode : Transform
{
    static readonly Vector2 middle = new(0.5f, 0.5f);
    Vector2 anchorMin = middle, anchorMax = middle, pivot = middle;
    Vector2 anchored, sizeDelta = new(100, 100);
    float depth;
    Rect rect;
    bool isRectKnown;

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
        set => Change(ref anchored, value);
    }

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchored - sizeDelta * pivot;
        set
        {
            var change = value - OffsetMin;
            Resize(sizeDelta - change, anchored + change * (Vector2.One - pivot));
        }
    }

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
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
            return (ToWorld(new(r.X, r.Y, 0)), ToWorld(new(r.X, r.Top, 0)), ToWorld(new(r.Right, r.Top, 0)), ToWorld(new(r.Right, r.Y, 0)));
        }
    }

    /// <summary>Fills the parent.</summary>
    public void Stretch()
    {
        (anchorMin, anchorMax, anchored, sizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        Mark();
    }

    Rect ParentRect => (Node?.Parent?.Transform as Quadnode)?.Rect ?? default;

    /// <summary>Where the anchored position counts from, in the parent's space.</summary>
    Vector2 Origin => ParentRect.At(anchorMin + (anchorMax - anchorMin) * pivot);

    protected override Vector3 GetLocalPosition() => new(Origin + anchored, depth);

    protected override void SetLocalPosition(Vector3 value) => (anchored, depth) = (new Vector2(value.X, value.Y) - Origin, value.Z);

    protected override void OnMoved()
    {
        isRectKnown = false;
        InterfaceLayer.MarkChanged();
    }

    protected internal override void MarkChildren() => InterfaceLayer.MarkChanged();

    void Resize(Vector2 size, Vector2 position)
    {
        (sizeDelta, anchored) = (size, position);
        Mark();
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        Mark();
    }
}
