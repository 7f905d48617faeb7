namespace Nerith;

/// <summary>Tells a press that is held from a short one. Icons show what they are while they are held.</summary>
public sealed class ObservableLongPointerDownTrigger : Component, IPress, IClick, ILongPress
{
    readonly Subject<bool> onLongPointerDown = new();
    readonly Subject<Unit> onPointerUpInside = new();
    readonly Subject<Unit> onClick = new();
    bool longTapRunning;

    /// <summary>How long a press must rest to be a long one.</summary>
    [Authored] public float IntervalSecond { get; set; } = Pointer.LongPressSeconds;

    float ILongPress.Seconds => IntervalSecond;

    /// <summary>True when a press has become long, false when that press ends.</summary>
    public Observable<bool> OnLongPointerDownAsObservable() => onLongPointerDown;

    /// <summary>A short press has ended over some object.</summary>
    public Observable<Unit> OnPointerUpInsideAsObservable() => onPointerUpInside;

    public Observable<Unit> OnClickAsObservable() => onClick;

    void ILongPress.OnLongPress(Pointer pointer)
    {
        longTapRunning = true;
        onLongPointerDown.OnNext(true);
    }

    void IPress.OnPointerUp(Pointer pointer)
    {
        if (!EndLongPress() && pointer.Over.Alive() is not null)
            onPointerUpInside.OnNext(Unit.Default);
    }

    void IClick.OnPointerClick(Pointer pointer) => onClick.OnNext(Unit.Default);

    /// <summary>What a long press has opened must not stay when its object goes.</summary>
    protected override void OnDisable() => EndLongPress();

    protected override void OnDestroy()
    {
        onLongPointerDown.OnCompleted();
        onPointerUpInside.OnCompleted();
        onClick.OnCompleted();
    }

    bool EndLongPress()
    {
        if (!longTapRunning)
            return false;
        longTapRunning = false;
        onLongPointerDown.OnNext(false);
        return true;
    }
}

public static class ObservableLongPointerDownTriggerExtensions
{
    public static Observable<bool> OnLongPointerDownAsObservable(this Scenode? node) =>
        node.Alive()?.GetOrAdd<ObservableLongPointerDownTrigger>().OnLongPointerDownAsObservable() ?? Observable.Empty<bool>();

    public static Observable<bool> OnLongPointerDownAsObservable(this Component? component) =>
        (component.Alive()?.Node).OnLongPointerDownAsObservable();
}
