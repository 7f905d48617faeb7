/*
 * Turns the pointer interfaces into events that listeners can subscribe to. Before Handlers picks
 * a receiver or calls it, it asks Handles whether an event belonging to that interface is heard;
 * only then do the interface methods below run and pass the pointer on to their event.
 */
namespace Nerith.Engine;

/// <summary>
/// Raises events for what pointers do to an element. Events without a listener go on to the elements above it.
/// </summary>
public sealed class PointerTrigger : Component, IPress, IClick, IHover, IDrag, IDrop, IWheel, ILongPress
{
    [Authored] public AuthoredEvent<Pointer> Entered { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> Left { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> WentDown { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> WentUp { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> Clicked { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> LongPressed { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> DragBegan { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> Dragged { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> DragEnded { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> Dropped { get; private set; } = new();
    [Authored] public AuthoredEvent<Pointer> Wheeled { get; private set; } = new();

    /// <summary>
    /// Compares exact types, so an interface without a case here yields false and Handlers passes
    /// the component over, even if the class implements it. The answer is worked out anew at each
    /// lookup.
    /// </summary>
    internal bool Handles(Type handler)
    {
        // Either event is enough, because Pointer picks the receiver of the release when it goes
        // down: with only WentUp heard, the element must already be found then.
        if (handler == typeof(IPress))
            return WentDown.IsHeard || WentUp.IsHeard;
        if (handler == typeof(IClick))
            return Clicked.IsHeard;
        if (handler == typeof(IHover))
            return Entered.IsHeard || Left.IsHeard;
        // With only DragEnded heard, the element still takes the whole drag. As Wants keeps its
        // default, it does so in any direction.
        if (handler == typeof(IDrag))
            return DragBegan.IsHeard || Dragged.IsHeard || DragEnded.IsHeard;
        if (handler == typeof(IDrop))
            return Dropped.IsHeard;
        if (handler == typeof(IWheel))
            return Wheeled.IsHeard;
        return handler == typeof(ILongPress) && LongPressed.IsHeard;
    }

    void IHover.OnPointerEnter(Pointer pointer) => Entered.Invoke(pointer);

    void IHover.OnPointerExit(Pointer pointer) => Left.Invoke(pointer);

    void IPress.OnPointerDown(Pointer pointer) => WentDown.Invoke(pointer);

    void IPress.OnPointerUp(Pointer pointer) => WentUp.Invoke(pointer);

    void IClick.OnPointerClick(Pointer pointer) => Clicked.Invoke(pointer);

    void ILongPress.OnLongPress(Pointer pointer) => LongPressed.Invoke(pointer);

    void IDrag.OnBeginDrag(Pointer pointer) => DragBegan.Invoke(pointer);

    void IDrag.OnDrag(Pointer pointer) => Dragged.Invoke(pointer);

    void IDrag.OnEndDrag(Pointer pointer) => DragEnded.Invoke(pointer);

    void IDrop.OnDrop(Pointer pointer) => Dropped.Invoke(pointer);

    bool IWheel.OnWheel(Pointer pointer)
    {
        Wheeled.Invoke(pointer);
        // True ends the climb in Pointer.Turn, so wheel handlers further up do not get this turn.
        return true;
    }
}
