namespace Nerith.UI;

/// <summary>
/// The base of popups: small windows outside the system of screens and dialogs. While a popup is closed, its object is
/// inactive.
/// </summary>
public abstract class PopupBase : Component
{
    [Authored] readonly float openAnimationTime = 0.2f, closeAnimationTime = 0.2f;
    [Authored] readonly Ease openEaseType = Ease.BackOut, closeEaseType = Ease.BackIn;
    [Authored] readonly Transform? animationTarget = null;

    bool opened;
    Tween? tweener;

    /// <summary>The part that grows and shrinks when the popup opens and closes.</summary>
    public Transform AnimationTarget => animationTarget ?? Transform;

    /// <summary>Runs once when the popup has closed, also if the animation was interrupted.</summary>
    public Action? OnClosed { get; set; }

    public void Open()
    {
        if (!opened)
            OnFirstOpen();
        opened = true;
        OnOpen();
        KillTweener();
        AnimationTarget.LocalScale = Vector3.Zero;
        Node.ActiveSelf = true;
        tweener = AnimationTarget.ScaleTo(1, openAnimationTime).Ease(openEaseType);
    }

    public void Close()
    {
        OnClose();
        KillTweener();
        AnimationTarget.LocalScale = Vector3.One;
        tweener = AnimationTarget.ScaleTo(0, closeAnimationTime).Ease(closeEaseType).OnKill(OnCloseComplete);
    }

    public void KillTweener()
    {
        var running = tweener;
        tweener = null;
        running?.Kill();
    }

    protected override void OnCreate() => AnimationTarget.LocalScale = Vector3.Zero;

    protected virtual void OnFirstOpen() { }

    protected virtual void OnOpen() { }

    protected virtual void OnClose() { }

    protected virtual void OnCloseComplete()
    {
        var closed = OnClosed;
        OnClosed = null;
        closed?.Invoke();
        Node.ActiveSelf = false;
    }

    protected override void OnDestroy() => KillTweener();
}
