namespace Nerith.Engine;

// These interfaces are implemented by components that react to pointers. An event goes to the element under the pointer
// if it handles the event, else to the nearest one above that does. There, all components that implement the interface
// receive it.

/// <summary>
/// A component whose element can be touched in its whole rectangle, unless a graphic on it says otherwise.
/// </summary>
public interface ITouchable
{
    bool IsTouchable { get; }
}

/// <summary>Handles a pointer that goes down here, and up again wherever it is by then.</summary>
public interface IPress
{
    void OnPointerDown(Pointer pointer) { }

    void OnPointerUp(Pointer pointer) { }
}

/// <summary>Handles a pointer that has gone down and up here.</summary>
public interface IClick
{
    void OnPointerClick(Pointer pointer);
}

/// <summary>Handles a pointer that comes over the element or something below it, and leaves.</summary>
public interface IHover
{
    void OnPointerEnter(Pointer pointer) { }

    void OnPointerExit(Pointer pointer) { }
}

/// <summary>Handles a pointer that went down here and moves while it is held.</summary>
public interface IDrag
{
    /// <summary>Called when the pointer goes down. A drag or a click may follow.</summary>
    void OnDragPossible(Pointer pointer) { }

    /// <summary>
    /// Whether the component takes a drag that begins in this direction. If not, elements further up are asked.
    /// </summary>
    bool Wants(Pointer pointer) => true;

    void OnBeginDrag(Pointer pointer) { }

    void OnDrag(Pointer pointer) { }

    void OnEndDrag(Pointer pointer) { }
}

/// <summary>Handles a pointer that drops something here.</summary>
public interface IDrop
{
    void OnDrop(Pointer pointer);
}

/// <summary>Handles the wheel over the element.</summary>
public interface IWheel
{
    /// <summary>Returns false to pass the turn on to elements further up.</summary>
    bool OnWheel(Pointer pointer);
}

/// <summary>Handles a pointer that is held here for a moment. Its release is no click then.</summary>
public interface ILongPress
{
    /// <summary>How long the pointer has to be held.</summary>
    float Seconds => Pointer.LongPressSeconds;

    void OnLongPress(Pointer pointer);
}
