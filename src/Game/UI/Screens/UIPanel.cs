namespace Nerith.UI;

/// <summary>
/// The base of screens and of panels within them. They are animated when they open, hide, show and close, and tell
/// before, at the start and at the end of each animation.
/// </summary>
[OnQuad]
public abstract class UIPanel : Component
{
    protected const float OPEN_ANIMATION_TIME = 0.4f, SHOW_ANIMATION_TIME = 0.2f, HIDE_ANIMATION_TIME = 0.4f,
        CLOSE_ANIMATION_TIME = 0.2f;

    readonly Moments open = new(), show = new(), hide = new(), close = new();
    Tween? animation;
    bool isTerminated;

    public event Action? BeforeOpen { add => open.Before += value; remove => open.Before -= value; }
    internal event Action? OpenStarted { add => open.Start += value; remove => open.Start -= value; }
    public event Action? AfterOpen { add => open.Complete += value; remove => open.Complete -= value; }
    public event Action? BeforeShow { add => show.Before += value; remove => show.Before -= value; }
    internal event Action? ShowStarted { add => show.Start += value; remove => show.Start -= value; }
    public event Action? AfterShow { add => show.Complete += value; remove => show.Complete -= value; }
    internal event Action? BeforeHide { add => hide.Before += value; remove => hide.Before -= value; }
    internal event Action? HideStarted { add => hide.Start += value; remove => hide.Start -= value; }
    public event Action? AfterHide { add => hide.Complete += value; remove => hide.Complete -= value; }
    public event Action? BeforeClose { add => close.Before += value; remove => close.Before -= value; }
    public event Action? CloseStarted { add => close.Start += value; remove => close.Start -= value; }
    public event Action? AfterClose { add => close.Complete += value; remove => close.Complete -= value; }
    public event Action? BeforeDestroy;

    public bool IsAnimation => animation is not null;

    /// <summary>Whether the panel is closing or closed.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>Whether the panel is hiding or hidden.</summary>
    public bool IsHidden { get; private set; }

    protected CanvasGroup GetCanvasGroup => field ??= Node.GetOrAdd<CanvasGroup>();

    /// <summary>The node that is animated.</summary>
    private protected virtual Scenode Body => Node;

    Flattened Flattened => field ??= Body.GetOrAdd<Flattened>();

    public void Show()
    {
        Play(show, ShowAnimation, OnShown);
        IsHidden = false;
    }

    public void Hide()
    {
        Play(hide, HideAnimation);
        IsHidden = true;
    }

    /// <summary>Closes the panel at once. The callbacks for the end of the closing animation are not run.</summary>
    public void ForceClose()
    {
        if (isTerminated)
            return;
        animation?.Kill();
        animation = null;
        IsClosing = true;
        close.Before?.Invoke();
        Terminate();
        close.Start?.Invoke();
    }

    /// <summary>Ends the running animation at once, including its callbacks.</summary>
    internal void FinishAnimation() => animation?.Kill(complete: true);

    private protected void PlayOpen() => Play(open, OpenAnimation, OnOpened);

    internal void PlayClose() => Play(close, CloseAnimation, Terminate);

    protected abstract Tween OpenAnimation();
    protected abstract Tween ShowAnimation();
    protected abstract Tween HideAnimation();
    protected abstract Tween CloseAnimation();

    private protected virtual void OnOpened() { }
    private protected virtual void OnShown() { }

    /// <summary>Sets whether the panel takes touches. It does so only after it has opened.</summary>
    private protected virtual void SetInReach(bool isInReach) { }

    void Play(Moments moments, Func<Tween> animate, Action? completed = null)
    {
        // Two animations at once would change the same values.
        FinishAnimation();
        if (IsClosing)
            return;
        IsClosing = moments == close;
        moments.Before?.Invoke();
        Flattened.Enabled = true;
        animation = animate().OnComplete(() =>
        {
            animation = null;
            Flattened.Enabled = false;
            SetInReach(moments == open || moments == show);
            moments.Complete?.Invoke();
            completed?.Invoke();
        });
        SetInReach(false);
        moments.Start?.Invoke();
    }

    void Terminate()
    {
        if (isTerminated)
            return;
        isTerminated = true;
        BeforeDestroy?.Invoke();
        Node.Destroy();
    }

    sealed class Moments
    {
        public Action? Before, Start, Complete;
    }
}
