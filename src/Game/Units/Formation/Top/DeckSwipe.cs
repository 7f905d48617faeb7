namespace Nerith.UI;

/// <summary>
/// Reports horizontal swipes over more than a third of the screen that begin on this node or inside it.
/// </summary>
public sealed class DeckSwipe : Component, IDrag
{
    readonly Subject<int> swiped = new();

    /// <summary>1 for a swipe to the left, which brings the next deck; -1 for one to the right.</summary>
    public Observable<int> Swiped => swiped;

    void IDrag.OnEndDrag(Pointer pointer)
    {
        var distance = (pointer.Position.X - pointer.PressPosition.X) * CanvasEx.Scale;
        if (Enabled && MathF.Abs(distance) > CanvasEx.width / 3)
            swiped.OnNext(-MathF.Sign(distance));
    }
}
