namespace Nerith.Entity;

/// <summary>Adds callbacks without parameters to the events of a pointer trigger. A null trigger is ignored.</summary>
public static class EventTrigger
{
    public static void SetButtonDownEvent(PointerTrigger? trigger, Action callback) => Add(trigger?.WentDown, callback);

    public static void SetButtonUpEvent(PointerTrigger? trigger, Action callback) => Add(trigger?.WentUp, callback);

    public static void SetButtonDragEvent(PointerTrigger? trigger, Action callback) => Add(trigger?.Dragged, callback);

    public static void SetButtonEndDragEvent(PointerTrigger? trigger, Action callback) => Add(trigger?.DragEnded, callback);

    static void Add(AuthoredEvent<Pointer>? happening, Action callback) => happening?.Subscribe(_ => callback());
}
