namespace Nerith.UI;

/// <summary>Tells of a finger that has crossed more than a third of the screen sideways, on this node or on anything in it.</summary>
public sealed class DeckSwipe : Component, IDrag
{
    readonly Subject<int> swiped = new();

    /// <summary>1 when it went to the left, which brings the next deck; else -1.</summary>
    public Observable<int> Swiped => swiped;

    void IDrag.OnEndDrag(Pointer pointer)
    {
        var way = (pointer.Position.X - pointer.PressPosition.X) * CanvasEx.Scale;
        if (Enabled && MathF.Abs(way) > CanvasEx.width / 3)
            swiped.OnNext(-MathF.Sign(way));
    }
}
