namespace Nerith.UI;

/// <summary>
/// What screens and sub-panels share: they open, hide, show and close in an animation each, and tell of its moments.
/// Every callback property adds an action; they run in the order in which they were added.
/// </summary>
[OnQuad]
public abstract class UIPanel : Component
{
    protected const float OPEN_ANIMATION_TIME = 0.4f, SHOW_ANIMATION_TIME = 0.2f, HIDE_ANIMATION_TIME = 0.4f, CLOSE_ANIMATION_TIME = 0.2f;

    readonly Moments open = new(), show = new(), hide = new(), close = new();
    Action? destroyBeforCallback;
    Tween? animation;
    bool isTerminated;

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

    /// <summary>From the start of its closing on; nothing brings it back then.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>From the start of its hiding until it is shown again.</summary>
    public bool IsHidden { get; private set; }

    protected CanvasGroup GetCanvasGroup => field ??= Node.GetOrAdd<CanvasGroup>();

    /// <summary>What moves as a whole while the panel comes and goes.</summary>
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

    /// <summary>Goes at once. The actions for the end of the closing animation don't run.</summary>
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

    /// <summary>Takes a running animation to its end, with all that follows from that.</summary>
    internal void FinishAnimation() => animation?.Kill(complete: true);

    private protected void PlayOpen() => Play(open, OpenAnimation, OnOpened);

    internal void PlayClose() => Play(close, CloseAnimation, Terminate);

    protected abstract Tween OpenAnimation();
    protected abstract Tween ShowAnimation();
    protected abstract Tween HideAnimation();
    protected abstract Tween CloseAnimation();

    private protected virtual void OnOpened() { }
    private protected virtual void OnShown() { }

    /// <summary>It has begun to move or come to rest; only a panel that has come is in reach.</summary>
    private protected virtual void SetInReach(bool isInReach) { }

    void Play(Moments moments, Func<Tween> animate, Action? completed = null)
    {
        // Two animations would fight over the same values, and end in either order.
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
