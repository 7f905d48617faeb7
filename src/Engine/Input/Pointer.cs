namespace Nerith.Engine;

/// <summary>The mouse or a finger: where it is, what lies under it, and what it presses or drags.</summary>
public sealed class Pointer
{
    /// <summary>Seconds after which a press counts as a long one.</summary>
    public const float LongPressSeconds = 0.3f;

    // The distance in units of the interface at which a press becomes a drag. A hand is never quite still.
    const float DragDistance = 10;

    readonly List<Scenode> hovered = [];
    Scenode? pressed, clicked, dragged, inInterface, placedOn;
    (Vector2 Position, int Version) looked = (default, -1);
    double pressTime;
    bool isPresent, hasRested, isEnding, isTaken;

    internal Pointer(int id) => Id = id;

    /// <summary>Tells pointers apart. The mouse and the first finger have 0.</summary>
    public int Id { get; }

    /// <summary>Pixels from the lower left corner of the picture.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>The position at which it last went down.</summary>
    public Vector2 PressPosition { get; private set; }

    /// <summary>
    /// The position at which the press became a drag. Measured from here, things follow without a jump.
    /// </summary>
    public Vector2 DragPosition { get; private set; }

    /// <summary>The movement in pixels since the pointer's last event.</summary>
    public Vector2 Delta { get; private set; }

    /// <summary>How far the wheel turned: y is positive away from the player.</summary>
    public Vector2 Wheel { get; private set; }

    public bool IsDown { get; private set; }

    /// <summary>Whether it went down in this frame.</summary>
    public bool WentDown { get; private set; }

    public bool WentUp { get; private set; }

    /// <summary>Whether the pointer drags something. Still true during a click that ends a drag.</summary>
    public bool IsDragging { get; private set; }

    /// <summary>What the pointer does in this frame; null while it is up.</summary>
    public TouchPhase? Phase { get; private set; }

    /// <summary>The interface element or the object of the 3D world under the pointer.</summary>
    public Scenode? Over { get; private set; }

    /// <summary>What lay under the pointer when it went down.</summary>
    public Scenode? Pressed { get; private set; }

    public bool IsOverInterface => Over?.Transform is Quadnode;

    internal void BeginFrame()
    {
        WentDown = false;
        WentUp = false;
        Wheel = default;
        Phase = IsDown ? TouchPhase.Stationary : null;
        if (isEnding)
            Phase = TouchPhase.Ended;
        isEnding = false;
    }

    internal void MoveTo(Vector2 position)
    {
        Delta = position - Position;
        Position = position;
        isPresent = true;
        if (IsDown && Phase != TouchPhase.Began && Delta != default)
            Phase = TouchPhase.Moved;
        Look();
        if (!IsDown || dragged.IsGone() || Delta == default)
            return;
        var least = DragDistance * Canvas.PixelsPerUnit;
        if (!IsDragging && Vector2.Distance(position, PressPosition) > least)
        {
            DragPosition = PressPosition + Vector2.Normalize(position - PressPosition) * least;
            BeginDrag();
        }
        if (IsDragging)
            Handlers.Tell<IDrag, Pointer>(dragged, this, static (handler, pointer) => handler.OnDrag(pointer));
    }

    /// <summary>Presses an element for a key, whatever else lies at its place.</summary>
    internal void PressOn(Scenode element, Vector2 position)
    {
        placedOn = element;
        Position = position;
        Press();
    }

    internal void Press()
    {
        if (IsDown)
            return;
        Look();
        IsDown = true;
        WentDown = true;
        Phase = TouchPhase.Began;
        PressPosition = Position;
        Delta = default;
        pressTime = Time.UnscaledNow;
        hasRested = false;
        Pressed = Over;
        pressed = Handlers.Find<IPress>(Over);
        clicked = Handlers.Find<IClick>(Over);
        if (placedOn is null && PressShield.Stops(clicked, Position))
            clicked = null;
        dragged = Handlers.Find<IDrag>(Over);
        Handlers.Tell<IDrag, Pointer>(dragged, this, static (handler, pointer) => handler.OnDragPossible(pointer));
        Handlers.Tell<IPress, Pointer>(pressed, this, static (handler, pointer) => handler.OnPointerDown(pointer));
    }

    /// <param name="isLost">Whether the touch was taken away rather than lifted: then it is not a click.</param>
    internal void Release(bool isLost = false)
    {
        if (!IsDown)
            return;
        IsDown = false;
        WentUp = true;
        isEnding = Phase == TouchPhase.Began;
        if (!isEnding)
            Phase = isLost ? TouchPhase.Cancelled : TouchPhase.Ended;
        Look();
        Handlers.Tell<IPress, Pointer>(pressed, this, static (handler, pointer) => handler.OnPointerUp(pointer));
        if (!isLost && clicked.Alive() is { } target && target == Handlers.Find<IClick>(Over))
            Handlers.Tell<IClick, Pointer>(target, this, static (handler, pointer) => handler.OnPointerClick(pointer));
        else if (!isLost && IsDragging)
            Handlers.Tell<IDrop, Pointer>(Handlers.Find<IDrop>(Over), this,
                static (handler, pointer) => handler.OnDrop(pointer));
        if (IsDragging)
            Handlers.Tell<IDrag, Pointer>(dragged, this, static (handler, pointer) => handler.OnEndDrag(pointer));
        IsDragging = false;
        Pressed = null;
        pressed = null;
        clicked = null;
        dragged = null;
    }

    internal void Turn(Vector2 wheel)
    {
        Wheel += wheel;
        if (!isPresent)
        {
            // A key has taken the mouse's mark away, but the wheel still turns what lies under it.
            Look();
            Turn(Over);
            Hover(null);
        }
        else
            Turn(Over);
    }

    void Turn(Scenode? over)
    {
        for (var node = Handlers.Find<IWheel>(over); node is not null; node = Handlers.Find<IWheel>(node.Parent))
        {
            isTaken = false;
            Handlers.Tell<IWheel, Pointer>(node, this,
                static (handler, pointer) => pointer.isTaken |= handler.OnWheel(pointer));
            if (isTaken)
                return;
        }
    }

    /// <summary>
    /// Updates what changes without the pointer moving: elements come and go under it, and a press becomes long.
    /// </summary>
    internal void Rest()
    {
        if (isPresent)
            Look();
        if (!IsDown || IsDragging || hasRested || Handlers.Find<ILongPress>(Pressed.Alive()) is not { } resting
            || Time.UnscaledNow - pressTime < resting.Get<ILongPress>()!.Seconds)
            return;
        hasRested = true;
        if (resting != Handlers.Find<ILongPress>(Over))
            return;
        clicked = null;
        Handlers.Tell<ILongPress, Pointer>(resting, this, static (handler, pointer) => handler.OnLongPress(pointer));
    }

    /// <summary>Called when the mouse has left the window, or the finger the glass.</summary>
    internal void Leave()
    {
        // A mouse that holds something may leave the window with it.
        if (IsDown)
            return;
        isPresent = false;
        Hover(null);
        // The pointer outlives what it was on.
        placedOn = null;
        inInterface = null;
        looked = (default, -1);
    }

    void BeginDrag()
    {
        IsDragging = true;
        var taker = dragged;
        while (taker is not null && !IsWanted(taker))
            taker = Handlers.Find<IDrag>(taker.Parent);
        dragged = taker ?? dragged;
        if (dragged != pressed)
        {
            // The pressed element will not see the pointer go up, because the dragged one takes it along.
            Handlers.Tell<IPress, Pointer>(pressed, this, static (handler, pointer) => handler.OnPointerUp(pointer));
            pressed = null;
        }
        if (dragged != clicked)
            clicked = null;
        Handlers.Tell<IDrag, Pointer>(dragged, this, static (handler, pointer) => handler.OnBeginDrag(pointer));
    }

    bool IsWanted(Scenode node)
    {
        isTaken = true;
        Handlers.Tell<IDrag, Pointer>(node, this, static (handler, pointer) => pointer.isTaken &= handler.Wants(pointer));
        return isTaken;
    }

    /// <summary>
    /// Finds what lies under the pointer. The interface is searched only when the pointer has moved or something there
    /// has changed.
    /// </summary>
    void Look()
    {
        if (placedOn is not null)
        {
            Hover(placedOn.Alive());
            return;
        }
        if (looked != (Position, InterfaceLayer.Version))
        {
            looked = (Position, InterfaceLayer.Version);
            inInterface = Targets.InInterface(Position);
        }
        Hover(inInterface ?? Targets.World?.At(Position));
    }

    void Hover(Scenode? over)
    {
        if (over == Over)
            return;
        Over = over;
        for (var i = hovered.Count - 1; i >= 0; i--)
        {
            var node = hovered[i];
            if (over is not null && (node == over || over.IsBelow(node)))
                continue;
            hovered.RemoveAt(i);
            Handlers.Tell<IHover, Pointer>(node, this, static (handler, pointer) => handler.OnPointerExit(pointer));
        }
        Enter(over);
    }

    void Enter(Scenode? node)
    {
        if (node is null || hovered.Contains(node))
            return;
        Enter(node.Parent);
        hovered.Add(node);
        Handlers.Tell<IHover, Pointer>(node, this, static (handler, pointer) => handler.OnPointerEnter(pointer));
    }
}

/// <summary>What a pointer does in a frame. One that went down and up within a frame ends in the next.</summary>
public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }
