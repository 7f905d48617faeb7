namespace Nerith.UI;

/// <summary>
/// A layer on which the tutorial can point at one control: a copy of the control is shown above a dimmed guard that
/// catches all other touches. The guard is in the template part <c>Emphasis</c>; without that part nothing happens.
/// </summary>
public abstract class EmphasisLayer : Component
{
    [Authored] readonly Scenode? emphasis_backgraound = null, emphasis_touch_guard = null;

    Scenode? emphasis_button;

    public bool IsEmphasisButton() => !emphasis_button.IsGone();

    /// <summary>Whether a node is the copy at which a tutorial points, or belongs to it.</summary>
    public bool IsPointingAt(Scenode node) => emphasis_button.Alive() is { } copy && (node == copy || node.IsBelow(copy));

    /// <summary>Whether a tutorial points at a control on this layer, or blocks all touches.</summary>
    public bool IsGuarding =>
        IsEmphasisButton() || emphasis_touch_guard.Alive()?.Get<Graphic>() is { IsActive: true, IsTarget: true };

    /// <summary>
    /// Shows a copy of a control above the guard, at the same local position as in its parent. Null ends the emphasis.
    /// </summary>
    public void EmphasisButton(Scenode? control) => Emphasize(control, keepWorld: false);

    /// <summary>
    /// Shows a copy of a control above the guard, at the same place on the screen. Null ends the emphasis.
    /// </summary>
    public void EmphasisToggle(Scenode? control) => Emphasize(control, keepWorld: true);

    /// <summary>Lets the player end the emphasis by a tap beside the copy or by the back key.</summary>
    /// <param name="left">Runs when the player has done so.</param>
    public void AllowLeaving(TutorialEmphasis copy, Action? left = null)
    {
        copy.RestoreBackAction();
        BackButtonManager.RegisterBackAction(End, isOverScreens: true).AddTo(copy);
        emphasis_touch_guard?.Get<Button>()?.Clicked.Subscribe(_ => End()).AddTo(copy);

        void End()
        {
            EmphasisToggle(null);
            left?.Invoke();
        }
    }

    public void EmphasisActive(bool isCloneActive) => emphasis_button.Alive()?.ActiveSelf = isCloneActive;

    public void EmphasisGuardActive(bool isTouchActive, bool isBgActive)
    {
        emphasis_touch_guard?.ActiveSelf = isTouchActive;
        emphasis_backgraound?.ActiveSelf = isBgActive;
    }

    /// <summary>Switches whether touches beside the highlighted control are blocked or reach what lies below.</summary>
    public void EmphasisTouchGuard(bool isTouchActive)
    {
        emphasis_touch_guard?.Get<Button>()?.Interactable = isTouchActive;
        emphasis_touch_guard?.Get<Graphic>()?.IsTarget = isTouchActive;
    }

    void Emphasize(Scenode? control, bool keepWorld)
    {
        if (emphasis_backgraound is null || emphasis_touch_guard is null)
            return;
        // Hidden first: a destroyed object is still drawn in this frame, which may stay on the screen for seconds while
        // something loads.
        emphasis_button.Alive()?.ActiveSelf = false;
        emphasis_button.Alive()?.Destroy();
        emphasis_button = control;
        EmphasisGuardActive(control is not null, control is not null);
        if (control is null)
        {
            // The next emphasis must find the guard closed.
            EmphasisTouchGuard(true);
            return;
        }
        var pose = control.Transform.LocalPose;
        control.SetParent(emphasis_touch_guard, keepWorld);
        if (!keepWorld)
            control.Transform.LocalPose = pose;
    }
}
