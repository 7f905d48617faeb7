namespace Nerith;

/// <summary>Tells long presses from short ones. Icons show their details during a long press.</summary>
public sealed class ObservableLongPointerDownTrigger : Component, IPress, IClick, ILongPress
{
    readonly Subject<bool> onLongPointerDown = new();
    readonly Subject<Unit> onPointerUpInside = new();
    readonly Subject<Unit> onClick = new();
    bool longTapRunning;

    /// <summary>Seconds after which a press is a long one.</summary>
    [Authored] public float IntervalSecond { get; set; } = Pointer.LongPressSeconds;

    float ILongPress.Seconds => IntervalSecond;

    /// <summary>Emits true when a press has become long, and false when that press ends.</summary>
    public Observable<bool> OnLongPointerDownAsObservable() => onLongPointerDown;

    /// <summary>Raised when a short press ends over any object.</summary>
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

    /// <summary>Ends a long press, so that what it has opened does not stay open.</summary>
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
        node.Alive()?.GetOrAdd<ObservableLongPointerDownTrigger>().OnLongPointerDownAsObservable()
            ?? Observable.Empty<bool>();

    public static Observable<bool> OnLongPointerDownAsObservable(this Component? component) =>
        (component.Alive()?.Node).OnLongPointerDownAsObservable();

    /// <summary>Emits as soon as a press has become long.</summary>
    public static Observable<Unit> OnLongPressAsObservable(this Component? component) =>
        component.OnLongPointerDownAsObservable().Where(static isHeld => isHeld).Select(static _ => Unit.Default);
}
