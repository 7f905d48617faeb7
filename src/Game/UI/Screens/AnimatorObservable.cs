namespace Nerith.UI;

/// <summary>One value and the end, when an animator's state has played through or somebody won't wait for that.</summary>
public sealed class AnimatorObservable(Animator animator) : Observable<Unit>
{
    readonly Subject<Unit> ended = new();

    public Animator Animator => animator;

    /// <summary>Tells the end if it has come.</summary>
    public bool VerifyCompleted()
    {
        var isOver = animator.Current().NormalizedTime >= 1;
        if (isOver)
            ForceCompleted();
        return isOver;
    }

    public void ForceCompleted()
    {
        ended.OnNext(Unit.Default);
        ended.OnCompleted();
    }

    /// <summary>The end of an animation screen, which closes it.</summary>
    internal static AnimatorObservable Closing(UIView view, Animator? animator, bool autoFinish, Button? skip)
    {
        var end = new AnimatorObservable(animator ?? view.Node.Below<Animator>(inactive: true)
            ?? throw new InvalidOperationException($"{view} has no animator; begin its template with <AnimationScreen>."));
        end.Subscribe(_ => view.Close());
        // While rewards still arrive, a tap brings them all; the next one closes.
        skip?.Clicked.Where(_ => view.Node.Below<IArriving>()?.Hurry() != true).Subscribe(_ => end.ForceCompleted());
        if (autoFinish)
            GameFrames.Every.TakeUntil(end).Subscribe(_ => end.VerifyCompleted()).AddTo(view);
        return end;
    }

    protected override IDisposable SubscribeCore(Observer<Unit> observer) => ended.Subscribe(observer.Wrap());
}
