namespace Nerith.UI;

/// <summary>
/// The base of screens and of panels within them. They are animated when they open, hide, show and close, and run
/// callbacks before, at the start and at the end of each animation. Setting a callback property adds an action to those
/// that are there.
/// </summary>
[OnQuad]
public abstract class UIPanel : Component
{
    protected const float OPEN_ANIMATION_TIME = 0.4f, SHOW_ANIMATION_TIME = 0.2f, HIDE_ANIMATION_TIME = 0.4f,
        CLOSE_ANIMATION_TIME = 0.2f;

    readonly Moments open = new(), show = new(), hide = new(), close = new();
    Action? destroyBeforCallback;
    Tween? animation;
    bool isTerminated;

    // Setting one of these adds an action to those that are there already.
    public Action AddOpenBeforCallback { set => open.Before += value; }
    public Action AddOpenStartCallback { set => open.Start += value; }
    public Action AddOpenComplateCallback { set => open.Complete += value; }
    public Action AddShowBeforCallback { set => show.Before += value; }
    public Action AddShowStartCallback { set => show.Start += value; }
    public Action AddShowComplateCallback { set => show.Complete += value; }
    public Action AddHideBeforCallback { set => hide.Before += value; }
    public Action AddHideStartCallback { set => hide.Start += value; }
    public Action AddHideComplateCallback { set => hide.Complete += value; }
    public Action AddCloseBeforCallback { set => close.Before += value; }
    public Action AddCloseStartCallback { set => close.Start += value; }
    public Action AddCloseComplateCallback { set => close.Complete += value; }
    public Action AddDestroyBeforCallback { set => destroyBeforCallback += value; }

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
        destroyBeforCallback?.Invoke();
        Node.Destroy();
    }

    sealed class Moments
    {
        public Action? Before, Start, Complete;
    }
}
