using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Scrolls a content that is larger than its element, by dragging, by wheel, with scroll bars or from code. The content
/// is seen through its parent.
/// </summary>
[OnQuad]
public class ScrollView : Component, IDrag, IWheel, ILateUpdate, ITouchable
{
    // Seconds in which a content that was pulled too far comes most of the way back.
    const float ReturnSeconds = 0.1f;
    // The distance in units for a turn of the wheel, and the seconds in which most of it is covered.
    const float WheelStep = 80, WheelSeconds = 0.07f;
    // The speed in units a second below which a movement cannot be seen.
    const float Stillness = 4;

    Vector2 velocity, wheelLeft, dragStart, contentStart, lastPosition;
    (Vector2 Place, Vector2 Length, Vector2 Room) told;
    bool isDragged;

    /// <summary>Raised with the position whenever it changes.</summary>
    [Authored] public AuthoredEvent<Vector2> Changed { get; private set; } = new();

    [Authored] public Quadnode Content { get; set; } = null!;

    [Authored, DefaultValue(true)] public bool Horizontal { get; set; } = true;

    [Authored, DefaultValue(true)] public bool Vertical { get; set; } = true;

    [Authored, DefaultValue(ScrollLimit.Elastic)] public ScrollLimit Limit { get; set; }

    /// <summary>Whether the content keeps moving when it is released.</summary>
    [Authored, DefaultValue(true)] public bool HasInertia { get; set; } = true;

    /// <summary>Whether the wheel scrolls. Off where it has another use, such as zooming.</summary>
    [Authored, DefaultValue(true)] public bool FollowsWheel { get; set; } = true;

    /// <summary>The share of its speed that a content keeps after a second.</summary>
    [Authored, DefaultValue(0.135f)] public float Slowing { get; set; } = 0.135f;

    [Authored] public ScrollBar? HorizontalBar { get; set; }

    [Authored] public ScrollBar? VerticalBar { get; set; }

    /// <summary>A list can also be dragged by the space between its entries.</summary>
    bool ITouchable.IsTouchable => true;

    /// <summary>The speed of the content in units a second.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set => velocity = value;
    }

    /// <summary>
    /// The visible part: x from 0 at the left to 1 at the right, y from 0 at the bottom to 1 at the top.
    /// </summary>
    public Vector2 Position
    {
        get => new(PositionAlong(0), PositionAlong(1));
        set
        {
            SetPosition(0, value.X);
            SetPosition(1, value.Y);
        }
    }

    public float HorizontalPosition
    {
        get => PositionAlong(0);
        set => SetPosition(0, value);
    }

    public float VerticalPosition
    {
        get => PositionAlong(1);
        set => SetPosition(1, value);
    }

    Quadnode View => (Quadnode)Content.Parent!;

    public void StopMovement()
    {
        velocity = default;
        wheelLeft = default;
    }

    /// <summary>Scrolls as little as needed to show an element of the content.</summary>
    public void Reveal(Quadnode element)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            var low = View.Rect.At(Vector2.Zero)[axis];
            var high = View.Rect.At(Vector2.One)[axis];
            var from = ToView(element, Vector2.Zero)[axis];
            var to = ToView(element, Vector2.One)[axis];
            if (!Moves(axis))
                continue;
            if (from < low)
                Move(axis, low - from);
            else if (to > high)
                Move(axis, MathF.Max(high - to, low - from));
        }
    }

    /// <summary>Scrolls to show more of the content in a direction. False at its end.</summary>
    /// <param name="distance">The distance in units.</param>
    /// <param name="glides">Whether the content glides as with the wheel, instead of moving at once.</param>
    internal bool Scroll(Vector2 direction, float distance, bool glides)
    {
        var axis = direction.X != 0 ? 0 : 1;
        if (Limit == ScrollLimit.None || !CanMove(axis))
            return false;
        // A short rest is only the margin after the last entry.
        var position = PositionAlong(axis);
        var hidden = (Length(axis) - View.Rect.Size[axis]) * (direction[axis] < 0 ? position : 1 - position);
        if (hidden < (glides ? 1 : distance / 2))
            return false;
        if (glides)
        {
            wheelLeft[axis] -= direction[axis] * distance;
            return true;
        }
        StopMovement();
        Move(axis, -direction[axis] * distance);
        Move(axis, -Beyond(axis));
        return true;
    }

    void IDrag.OnDragPossible(Pointer pointer) => StopMovement();

    /// <summary>
    /// Whether the view takes a drag: only along an axis in which it scrolls. Other drags go to the elements around it.
    /// </summary>
    bool IDrag.Wants(Pointer pointer) =>
        Horizontal && Vertical || (MathF.Abs(pointer.Delta.X) > MathF.Abs(pointer.Delta.Y) ? Horizontal : Vertical);

    public virtual void OnBeginDrag(Pointer pointer)
    {
        if (View.FromScreen(pointer.DragPosition) is not { } point)
            return;
        isDragged = true;
        dragStart = point;
        contentStart = Content.AnchoredPosition;
    }

    public virtual void OnDrag(Pointer pointer)
    {
        if (!isDragged || View.FromScreen(pointer.Position) is not { } point)
            return;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis))
                continue;
            Move(axis, contentStart[axis] + point[axis] - dragStart[axis] - Content.AnchoredPosition[axis]);
            var beyond = Beyond(axis);
            var room = View.Rect.Size[axis];
            if (Limit == ScrollLimit.Hard)
                Move(axis, -beyond);
            else if (Limit == ScrollLimit.Elastic && room > 0)
                // The further it is pulled, the less it follows, up to half the visible size.
                Move(axis, beyond * room / (room + 2 * MathF.Abs(beyond)) - beyond);
        }
    }

    public virtual void OnEndDrag(Pointer pointer)
    {
        isDragged = false;
        if (!HasInertia)
            velocity = default;
    }

    bool IWheel.OnWheel(Pointer pointer)
    {
        var turn = FollowsWheel ? pointer.Wheel : default;
        // Most wheels turn only one way.
        if (Horizontal && !Vertical && turn.X == 0)
            turn = new(-turn.Y, 0);
        var step = new Vector2(CanMove(0) ? -turn.X : 0, CanMove(1) ? -turn.Y : 0) * WheelStep;
        wheelLeft += step;
        return step != default;
    }

    public virtual void LateUpdate()
    {
        var seconds = Time.UnscaledDelta;
        if (Content.IsGone() || seconds <= 0)
            return;
        if (isDragged)
            velocity = Vector2.Lerp(velocity, (Content.AnchoredPosition - lastPosition) / seconds, MathF.Min(1, seconds * 10));
        else
            for (var axis = 0; axis < 2; axis++)
                if (Moves(axis))
                    Glide(axis, seconds);
        lastPosition = Content.AnchoredPosition;
        TellChange();
    }

    protected override void OnStart()
    {
        if (HorizontalBar is { } bar)
            bar.Changed.Subscribe(value => FollowBar(0, value)).AddTo(this);
        if (VerticalBar is { } other)
            other.Changed.Subscribe(value => FollowBar(1, value)).AddTo(this);
    }

    protected override void OnDisable()
    {
        isDragged = false;
        StopMovement();
    }

    /// <summary>
    /// Moves the content along one axis for a frame: by its speed after a drag, by the wheel, and back if it lies
    /// beyond its end.
    /// </summary>
    void Glide(int axis, float seconds)
    {
        if (wheelLeft[axis] != 0)
        {
            var step = wheelLeft[axis] * (1 - MathF.Exp(-seconds / WheelSeconds));
            wheelLeft[axis] = MathF.Abs(wheelLeft[axis] - step) < 0.5f ? 0 : wheelLeft[axis] - step;
            Move(axis, step);
            if (Limit != ScrollLimit.None && Beyond(axis) != 0)
            {
                Move(axis, -Beyond(axis));
                wheelLeft[axis] = 0;
            }
        }
        var beyond = Limit == ScrollLimit.None ? 0 : Beyond(axis);
        if (beyond != 0 && Limit == ScrollLimit.Elastic)
        {
            // A critically damped spring: it comes back without swinging.
            const float pull = 1 / ReturnSeconds;
            var push = velocity[axis] + pull * beyond;
            var fading = MathF.Exp(-pull * seconds);
            var left = (beyond + push * seconds) * fading;
            velocity[axis] = (velocity[axis] - pull * push * seconds) * fading;
            if (MathF.Abs(left) < 0.5f && MathF.Abs(velocity[axis]) < Stillness * 10)
            {
                left = 0;
                velocity[axis] = 0;
            }
            Move(axis, left - beyond);
            return;
        }
        if (velocity[axis] == 0 && beyond == 0)
            return;
        velocity[axis] *= MathF.Pow(Slowing, seconds);
        if (MathF.Abs(velocity[axis]) < Stillness)
            velocity[axis] = 0;
        Move(axis, velocity[axis] * seconds);
        if (Limit == ScrollLimit.Hard && Beyond(axis) != 0)
        {
            Move(axis, -Beyond(axis));
            velocity[axis] = 0;
        }
    }

    void TellChange()
    {
        var now = (Content.AnchoredPosition, Content.Rect.Size, View.Rect.Size);
        if (now == told)
            return;
        told = now;
        for (var axis = 0; axis < 2; axis++)
            if ((axis == 0 ? HorizontalBar : VerticalBar).Alive() is { } bar)
            {
                // A list that is entirely visible needs no bar.
                bar.Node.ActiveSelf = Length(axis) > View.Rect.Size[axis];
                bar.Size = Length(axis) > 0 ? View.Rect.Size[axis] / Length(axis) : 1;
                bar.Value = PositionAlong(axis);
            }
        Changed.Invoke(Position);
    }

    void FollowBar(int axis, float value)
    {
        // A change that the bar reports because this view has set it must not scroll again.
        if (MathF.Abs(PositionAlong(axis) - value) > 1e-4f && Math.Clamp(PositionAlong(axis), 0, 1) != value)
            SetPosition(axis, value);
    }

    float PositionAlong(int axis)
    {
        var hidden = Length(axis) - View.Rect.Size[axis];
        return hidden > 0 ? -Low(axis) / hidden : Content.Pivot[axis];
    }

    void SetPosition(int axis, float value)
    {
        // Content that has just been added counts too.
        LayoutPass.Run();
        velocity[axis] = 0;
        wheelLeft[axis] = 0;
        var hidden = Length(axis) - View.Rect.Size[axis];
        if (hidden > 0)
            Move(axis, -value * hidden - Low(axis));
    }

    bool Moves(int axis) => axis == 0 ? Horizontal : Vertical;

    bool CanMove(int axis) => Moves(axis) && (Limit == ScrollLimit.None || Length(axis) > View.Rect.Size[axis]);

    void Move(int axis, float distance)
    {
        if (distance == 0)
            return;
        var position = Content.AnchoredPosition;
        position[axis] += distance;
        Content.AnchoredPosition = position;
    }

    float Length(int axis) => Content.Rect.Size[axis] * Content.LocalScale[axis];

    /// <summary>The distance of the content's lower or left edge from that of the visible part.</summary>
    float Low(int axis) =>
        Content.LocalPosition[axis] + Content.Rect.At(Vector2.Zero)[axis] * Content.LocalScale[axis]
            - View.Rect.At(Vector2.Zero)[axis];

    /// <summary>
    /// How far the content has been moved beyond its end. A content that is shorter than the visible part stays where
    /// its pivot holds it.
    /// </summary>
    float Beyond(int axis)
    {
        var free = View.Rect.Size[axis] - Length(axis);
        var low = Low(axis);
        var beyond = low - (free < 0 ? Math.Clamp(low, free, 0) : free * Content.Pivot[axis]);
        // Rounding errors must not keep the content moving.
        return MathF.Abs(beyond) < 0.01f ? 0 : beyond;
    }

    Vector2 ToView(Quadnode element, Vector2 share)
    {
        var point = View.ToLocal(element.ToWorld(new Vector3(element.Rect.At(share), 0)));
        return new(point.X, point.Y);
    }
}

public enum ScrollLimit
{
    /// <summary>The content can be pulled a little beyond its end, and comes back.</summary>
    Elastic,
    Hard,
    /// <summary>For content without an end.</summary>
    None
}
