namespace Nerith.Engine;

// Implemented by components that something happens to. An event goes to the element under the pointer that handles it,
// else to the nearest one above that does; there, all components that implement the interface receive it.

/// <summary>A component whose element is touched in its whole rectangle, unless a graphic on it says otherwise.</summary>
public interface ITouchable
{
    bool IsTouchable { get; }
}

/// <summary>A pointer goes down here, and up again wherever it is by then.</summary>
public interface IPress
{
    void OnPointerDown(Pointer pointer) { }

    void OnPointerUp(Pointer pointer) { }
}

/// <summary>A pointer has gone down and up here.</summary>
public interface IClick
{
    void OnPointerClick(Pointer pointer);
}

/// <summary>A pointer comes over the element or something below it, and leaves.</summary>
public interface IHover
{
    void OnPointerEnter(Pointer pointer) { }

    void OnPointerExit(Pointer pointer) { }
}

/// <summary>A pointer that went down here moves away while it is held.</summary>
public interface IDrag
{
    /// <summary>The pointer went down; what follows may be a drag or a click.</summary>
    void OnDragPossible(Pointer pointer) { }

    /// <summary>False leaves a drag that begins this way to something further up, if anything there wants it.</summary>
    bool Wants(Pointer pointer) => true;

    void OnBeginDrag(Pointer pointer) { }

    void OnDrag(Pointer pointer) { }

    void OnEndDrag(Pointer pointer) { }
}

/// <summary>Something dragged is let go here.</summary>
public interface IDrop
{
    void OnDrop(Pointer pointer);
}

public interface IWheel
{
    /// <summary>False passes the turn on to something further up.</summary>
    bool OnWheel(Pointer pointer);
}

/// <summary>A pointer rests here for a moment while it is down. Its release is not a click then.</summary>
public interface ILongPress
{
    /// <summary>How long it has to rest.</summary>
    float Seconds => Pointer.LongPressSeconds;

    void OnLongPress(Pointer pointer);
}
