using Nerith.UI;

namespace Nerith.General;

/// <summary>The base of dialog views. The dialog's frame grows when it opens and shrinks when it closes.</summary>
public abstract class DialogView : Component
{
    const float EmphasisMargin = 0.1f;

    [Authored] readonly Quadnode dialogRect = null!;

    Tween? tween;
    Routine? waitRoutine;

    /// <summary>Whether the dialog is visible above a loading screen; otherwise it opens when that has gone.</summary>
    [Authored] public bool IsShowInLoading { get; set; } = true;

    public virtual float AnimationTime => Dialog.DIALOG_ANIMATION_TIME;

    /// <summary>Whether the dialog waits for the end of a loading screen.</summary>
    public bool IsWaiting => waitRoutine is { IsDone: false };

    CanvasGroup Group => field ??= dialogRect.Node.GetOrAdd<CanvasGroup>();

    Flattened Flattened => field ??= dialogRect.Node.GetOrAdd<Flattened>();

    /// <summary>Opens the dialog when it is subscribed to, and signals when the animation has ended.</summary>
    public virtual Observable<Unit> Open() =>
        Animate(Vector3.One, 1, Ease.CubicOut).Do(onSubscribe: () => Group.BlocksTouches = true);

    public virtual Observable<Unit> Close() => Animate(new(1, 0, 1), 0, Ease.CubicIn);

    public void Pause(bool isPause)
    {
        if (isPause)
            tween?.Pause();
        else
            tween?.Play();
    }

    /// <summary>Stops all input without changing the look of the buttons.</summary>
    public void Lock()
    {
        Group.BlocksTouches = false;
        foreach (var button in Node.AllBelow<Button>())
            button.Enabled = false;
    }

    /// <summary>Points the player at one button when the dialog has opened. Nothing else can be pressed then.</summary>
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
            // Also if the dialog is removed before it was visible: the next dialog needs the dimmed background.
            if (Dialog.Instance.DialogCount > 0)
                Dialog.Instance.PauseBackImage(false);
        }
    }

    IEnumerator<Wait> EmphasizeWhenOpen(Button button)
    {
        var canvas = UIManager.Instance.GetDialogCanvas();
        var presenter = Node.Get<DialogPresenter>()!;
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
