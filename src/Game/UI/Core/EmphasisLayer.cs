namespace Nerith.UI;

/// <summary>
/// A layer on which the tutorial can leave one control to be touched: a copy of it stands above a dimmed guard.
/// The part <c>Emphasis</c> holds what is needed; without it nothing happens.
/// </summary>
public abstract class EmphasisLayer : Component
{
    [Authored] readonly Scenode? emphasis_backgraound = null, emphasis_touch_guard = null;

    Scenode? emphasis_button;

    public bool IsEmphasisButton() => !emphasis_button.IsGone();

    /// <summary>Whether a lesson points at something here, or keeps all touches off while it waits.</summary>
    public bool IsGuarding => IsEmphasisButton() || emphasis_touch_guard.Alive()?.Get<Graphic>() is { IsActive: true, IsTarget: true };

    /// <summary>Takes a copy over in place of the last, to sit in the guard as it sat in its parent. None ends the emphasis.</summary>
    public void EmphasisButton(Scenode? control) => Emphasize(control, keepWorld: false);

    /// <summary>The same for a copy that keeps its place on the screen.</summary>
    public void EmphasisToggle(Scenode? control) => Emphasize(control, keepWorld: true);

    /// <summary>A tap beside the copy, or the back key, ends the emphasis, and every control can be pressed again.</summary>
    public void AllowLeaving(TutorialEmphasis copy)
    {
        copy.RestoreBackAction();
        BackButtonManager.RegisterBackAction(End).AddTo(copy);
        emphasis_touch_guard?.Get<Button>()?.Clicked.Subscribe(_ => End()).AddTo(copy);

        void End() => EmphasisToggle(null);
    }

    public void EmphasisActive(bool isCloneActive) => emphasis_button.Alive()?.ActiveSelf = isCloneActive;

    public void EmphasisGuardActive(bool isTouchActive, bool isBgActive)
    {
        emphasis_touch_guard?.ActiveSelf = isTouchActive;
        emphasis_backgraound?.ActiveSelf = isBgActive;
    }

    /// <summary>Whether the guard catches the touches beside the copy, or lets them through.</summary>
    public void EmphasisTouchGuard(bool isTouchActive)
    {
        emphasis_touch_guard?.Get<Button>()?.Interactable = isTouchActive;
        emphasis_touch_guard?.Get<Graphic>()?.IsTarget = isTouchActive;
    }

    void Emphasize(Scenode? control, bool keepWorld)
    {
        if (emphasis_backgraound is null || emphasis_touch_guard is null)
            return;
        // Out of sight at once: what is destroyed is still drawn in this frame, which may stand for seconds while the next thing loads.
        emphasis_button.Alive()?.ActiveSelf = false;
        emphasis_button.Alive()?.Destroy();
        emphasis_button = control;
        EmphasisGuardActive(control is not null, control is not null);
        if (control is null)
        {
            // Whoever points next finds it closed.
            EmphasisTouchGuard(true);
            return;
        }
        var pose = control.Transform.LocalPose;
        control.SetParent(emphasis_touch_guard, keepWorld);
        if (!keepWorld)
            control.Transform.LocalPose = pose;
    }
}
