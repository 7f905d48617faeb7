using Nerith.UI;

namespace Nerith.General;

/// <summary>The look of a dialog: a frame that is unseen at first, grows open and shrinks closed.</summary>
public abstract class DialogView : Component
{
    const float EmphasisMargin = 0.1f;

    [Authored] readonly Quadnode dialogRect = null!;

    Tween? tween;
    Routine? waitRoutine;

    /// <summary>Without it the dialog stays unseen until the loading screen has gone.</summary>
    [Authored] public bool IsShowInLoading { get; set; } = true;

    public virtual float AnimationTime => Dialog.DIALOG_ANIMATION_TIME;

    /// <summary>Whether it is its turn, but a loading screen holds it back.</summary>
    public bool IsWaiting => waitRoutine is { IsDone: false };

    CanvasGroup Group => field ??= dialogRect.Node.GetOrAdd<CanvasGroup>();

    Flattened Flattened => field ??= dialogRect.Node.GetOrAdd<Flattened>();

    /// <summary>Opens when subscribed to, and tells when the frame stands.</summary>
    public virtual Observable<Unit> Open() => Animate(Vector3.One, 1, Ease.CubicOut).Do(onSubscribe: () => Group.BlocksTouches = true);

    public virtual Observable<Unit> Close() => Animate(new(1, 0, 1), 0, Ease.CubicIn);

    public void Pause(bool isPause)
    {
        if (isPause)
            tween?.Pause();
        else
            tween?.Play();
    }

    /// <summary>Takes no input from now on, and goes on looking as it did.</summary>
    public void Lock()
    {
        Group.BlocksTouches = false;
        foreach (var button in Node.AllBelow<Button>())
            button.Enabled = false;
    }

    /// <summary>Points the player at one button, for the tutorial: once the dialog is open, nothing else can be pressed.</summary>
    public void Emphasize(Button button) => Run(EmphasizeWhenOpen(button));

    protected override void OnCreate()
    {
        dialogRect.LocalScale = new(1, 0, 0);
        Group.Alpha = 0;
        Group.BlocksTouches = false;
    }

    Observable<Unit> Animate(Vector3 scale, float alpha, Ease ease) => Observable.Defer(() =>
    {
        tween?.Kill();
        Flattened.Enabled = true;
        var own = tween = new Sequence()
            .Append(dialogRect.ScaleTo(scale, AnimationTime))
            .Join(Group.FadeTo(alpha, AnimationTime).Ease(ease))
            .Unscaled()
            .OnKill(() => Flattened.Enabled = false);
        waitRoutine?.Stop();
        if (alpha > 0 && Group.Alpha == 0 && !IsShowInLoading && Loading.IsShown)
            waitRoutine = Run(WaitStart());
        return own.AsObservable().Do(onDispose: () => own.Kill());
    });

    IEnumerator<Wait> WaitStart()
    {
        Pause(true);
        Dialog.Instance.PauseBackImage(true);
        try
        {
            yield return Wait.Until(static () => !Loading.IsShown);
            Pause(false);
        }
        finally
        {
            // Also when the dialog is taken away unseen: the next one needs its ground.
            if (Dialog.Instance.DialogCount > 0)
                Dialog.Instance.PauseBackImage(false);
        }
    }

    IEnumerator<Wait> EmphasizeWhenOpen(Button button)
    {
        var (canvas, presenter) = (UIManager.Instance.GetDialogCanvas(), Node.Get<DialogPresenter>()!);
        yield return Wait.Until(() => presenter.IsCurrent);
        try
        {
            canvas.EmphasisGuardActive(isTouchActive: true, isBgActive: false);
            canvas.EmphasisTouchGuard(true);
            yield return Wait.UnscaledSeconds(AnimationTime + EmphasisMargin);
            if (button.Node.Below<TutorialEmphasisButton>()?.CreateTutorialClone() is not { } clone)
                yield break;
            canvas.EmphasisToggle(clone);
            var emphasis = clone.Below<TutorialEmphasisButton>()!;
            emphasis.SetHighLight(true);
            yield return Wait.For(emphasis.AddTutorialEmphasisButtonEvent().Take(1));
        }
        finally
        {
            canvas.EmphasisButton(null);
        }
        button.Click();
    }
}
