namespace Nerith.UI;

/// <summary>A screen that plays one animation and closes when it has ended or is skipped. Overrides of OnAwake call it.</summary>
public class AnimationPresenterBase : UIPresenter
{
    [Authored] readonly Animator? animator = null;
    [Authored] readonly bool autoFinish = true;
    [Authored] readonly Button? buttonEx = null;

    protected AnimatorObservable Observable { get; private set; } = null!;

    /// <summary>Ends the screen without waiting for its animation.</summary>
    public void Next() => Observable.ForceCompleted();

    protected override void OnAwake() => Observable = AnimatorObservable.Closing(baseView, animator, autoFinish, buttonEx);
}

/// <summary>The same for a screen with a context.</summary>
public abstract class AnimationPresenterBase<T> : UIPresenter<T>
{
    [Authored] readonly Animator? animator = null;
    [Authored] readonly bool autoFinish = true;
    [Authored] readonly Button? buttonEx = null;

    protected AnimatorObservable Observable { get; private set; } = null!;

    public void Next() => Observable.ForceCompleted();

    protected override void OnAwake(T data) => Observable = AnimatorObservable.Closing(baseView, animator, autoFinish, buttonEx);
}
