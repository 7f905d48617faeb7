namespace Nerith.UI;

/// <summary>
/// Signals once when an animator's state has been played to its end, or when <see cref="ForceCompleted"/> is called.
/// </summary>
public sealed class AnimatorObservable(Animator animator) : Observable<Unit>
{
    readonly Subject<Unit> ended = new();

    public Animator Animator => animator;

    /// <summary>Signals if the animation has ended.</summary>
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

    /// <summary>Closes an animation screen at the end of its animation, or when its skip button is tapped.</summary>
    internal static AnimatorObservable Closing(UIView view, Animator? animator, bool autoFinish, Button? skip)
    {
        var end = new AnimatorObservable(animator ?? view.Node.Below<Animator>(inactive: true)
            ?? throw new InvalidOperationException($"{view} has no animator; begin its template with <AnimationScreen>."));
        end.Subscribe(_ =>
        {
            view.Close();
            TouchGuard.ShowBriefly();
        });
        // While rewards are still appearing, the first tap shows them all, and the second closes the screen.
        skip?.Clicked.Where(_ => view.Node.Below<IArriving>()?.Hurry() != true).Subscribe(_ => end.ForceCompleted());
        if (autoFinish)
            GameFrames.Every.TakeUntil(end).Subscribe(_ => end.VerifyCompleted()).AddTo(view);
        return end;
    }

    protected override IDisposable SubscribeCore(Observer<Unit> observer) => ended.Subscribe(observer.Wrap());
}
