namespace Nerith.UI;

/// <summary>
/// The presenter of screens that play an animation and close when it has ended or is skipped. Overrides of OnAwake must
/// call it.
/// </summary>
public class AnimationPresenterBase : UIPresenter
{
    [Authored] readonly Animator? animator = null;
    [Authored] readonly bool autoFinish = true;
    [Authored] readonly Button? buttonEx = null;

    protected AnimatorObservable Observable { get; private set; } = null!;

    /// <summary>Closes the screen without waiting for the end of the animation.</summary>
    public void Next() => Observable.ForceCompleted();

    protected override void OnAwake() =>
        Observable = AnimatorObservable.Closing(baseView, animator, autoFinish, buttonEx);
}

/// <summary>The presenter of animation screens that are opened with a context.</summary>
public abstract class AnimationPresenterBase<T> : UIPresenter<T>
{
    [Authored] readonly Animator? animator = null;
    [Authored] readonly bool autoFinish = true;
    [Authored] readonly Button? buttonEx = null;

    protected AnimatorObservable Observable { get; private set; } = null!;

    public void Next() => Observable.ForceCompleted();

    protected override void OnAwake(T data) =>
        Observable = AnimatorObservable.Closing(baseView, animator, autoFinish, buttonEx);
}
