namespace Nerith.General;

/// <summary>An event with a value.</summary>
public sealed class ActionObservable<T> : ActionObservableBase<T>
{
    Action<T>? onAction;

    /// <summary>Calls the present subscribers in the order in which they subscribed.</summary>
    public void Invoke(T value) => onAction?.Invoke(value);

    public ActionObservable<T> Take(int count)
    {
        TakeBase(count);
        return this;
    }

    public ActionObservable<T> TakeUntilDestroy(Component component)
    {
        TakeUntilDestroyBase(component);
        return this;
    }

    protected override Observable<T> FromEvent() =>
        Observable.FromEvent<T>(handler => onAction += handler, handler => onAction -= handler);
}

/// <summary>
/// An event that its owner raises. It never ends or fails by itself. <c>Take</c> and <c>TakeUntilDestroy</c> set the event
/// itself: every later subscription, whoever makes it, ends after so many values or with that component.
/// </summary>
public abstract class ActionObservableBase<T> : Observable<T>
{
    Component? component;
    int take;

    protected abstract Observable<T> FromEvent();

    protected override IDisposable SubscribeCore(Observer<T> observer)
    {
        var stream = FromEvent();
        if (component.Alive() is { } owner)
            stream = stream.TakeUntilDestroy(owner);
        if (take > 0)
            stream = stream.Take(take);
        return stream.Subscribe(observer.OnNext, observer.OnErrorResume, observer.OnCompleted);
    }

    protected void TakeBase(int count) => take = count;

    protected void TakeUntilDestroyBase(Component owner) => component = owner;
}

/// <summary>An event without a value.</summary>
public sealed class ActionObservable : ActionObservableBase<Unit>
{
    Action? onAction;

    public void Invoke() => onAction?.Invoke();

    public ActionObservable Take(int count)
    {
        TakeBase(count);
        return this;
    }

    public ActionObservable TakeUntilDestroy(Component component)
    {
        TakeUntilDestroyBase(component);
        return this;
    }

    protected override Observable<Unit> FromEvent() =>
        Observable.FromEvent(handler => onAction += handler, handler => onAction -= handler);
}
