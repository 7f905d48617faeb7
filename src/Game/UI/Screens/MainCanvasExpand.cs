namespace Nerith.UI;

/// <summary>Extensions that wait until a screen has opened or closed.</summary>
public static class MainCanvasExpand
{
    /// <summary>
    /// Signals when the screen is destroyed; at once if it is null. Disposing the subscription earlier closes the
    /// screen.
    /// </summary>
    public static Observable<Unit> AsObservable(this UIView? view) => Observable.Create<Unit>(observer =>
    {
        if (view.IsGone())
        {
            Tell();
            return Disposable.Empty;
        }
        view.Node.WhenDestroyed(Tell);
        return Disposable.Create(() => view.Alive()?.Close());

        void Tell()
        {
            observer.OnNext(Unit.Default);
            observer.OnCompleted();
        }
    });

    public static IDisposable Subscribe(this UIView? view, Action<Unit>? onNext = null, Action? onComplete = null) =>
        view.AsObservable().Subscribe(onNext ?? (static _ => { }), _ => onComplete?.Invoke());

    /// <summary>Runs an action when the screen has opened; at once if it is open already or null.</summary>
    public static void WhenOpen(this UIView? view, Action? action)
    {
        if (view is { IsOpen: false } && action is not null)
            view.AfterOpen += action;
        else
            action?.Invoke();
    }

    public static Wait ToYieldInstruction(this UIView? view) => Wait.For(view.AsObservable());
}
