namespace Nerith.UI;

/// <summary>
/// A scroll view that reports when the player begins to drag it, and when its content has stopped after that.
/// </summary>
public sealed class ScrollRectEx : ScrollView
{
    bool isLetGo;

    public ActionObservable onBeginScroll { get; } = new();

    public ActionObservable onFixScroll { get; } = new();

    public override void OnBeginDrag(Pointer pointer)
    {
        base.OnBeginDrag(pointer);
        isLetGo = false;
        onBeginScroll.Invoke();
    }

    public override void OnEndDrag(Pointer pointer)
    {
        base.OnEndDrag(pointer);
        isLetGo = true;
    }

    public override void LateUpdate()
    {
        var before = Position;
        base.LateUpdate();
        if (!isLetGo || Position != before || Velocity != Vector2.Zero)
            return;
        isLetGo = false;
        onFixScroll.Invoke();
    }
}
