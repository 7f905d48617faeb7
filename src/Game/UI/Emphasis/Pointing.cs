namespace Nerith.UI;

/// <summary>Steps of tutorials: blocking all input for a while, and waiting until the player taps one button.</summary>
static class Pointing
{
    /// <summary>Blocks touches and the back key until a wait is over.</summary>
    public static IEnumerator<Wait> Guard(Wait wait)
    {
        using var backKey = BackButtonManager.RegisterBackAction(null);
        Hold(true);
        try
        {
            yield return wait;
        }
        finally
        {
            // Also if the screen that waits is closed.
            Hold(false);
        }
    }

    /// <summary>Blocks touches and the back key until a screen has opened.</summary>
    public static IEnumerator<Wait> GuardOpening(UIView view)
    {
        var woken = Time.Frame;
        return Guard(Wait.Until(() => Time.Frame > woken && !view.IsAnimation));
    }

    /// <summary>
    /// Waits until the player taps a button, which is the only one that can be tapped. The action runs before the
    /// button's own.
    /// </summary>
    /// <param name="left">
    /// If given, the player may also tap beside the button or press the back key. That ends the emphasis and runs this action, and the
    /// wait goes on.
    /// </param>
    public static IEnumerator<Wait> PointAt(Button button, Action? tapped = null, Action? left = null) =>
        PointAt(button, copy =>
        {
            Header.Instance.EmphasisToggle(copy);
            if (left is not null && copy?.Get<TutorialEmphasis>() is { } emphasis)
                Header.Instance.GetPresenter.AllowLeaving(emphasis, left);
        }, tapped);

    /// <summary>Waits until the player taps a button of an overlay, which is the only one that can be tapped.</summary>
    public static IEnumerator<Wait> PointAtOverlay(Button button)
    {
        UIManager.Instance.SetActiveDialogCanvas(true);
        return PointAt(button, UIManager.Instance.GetDialogCanvas().EmphasisToggle, null);
    }

    /// <summary>Switches the guards of the header and of the overlays, which lie above the header.</summary>
    static void Hold(bool isHeld)
    {
        if (Header.IsInstance)
        {
            Header.Instance.EmphasisGuardActive(isHeld, isBgActive: false);
            Header.Instance.EmphasisTouchGuard(true);
        }
        if (WindowManager.IsInstance && MainCanvas.Instance.GetOverlayCanvas() is { } windows)
        {
            windows.EmphasisGuardActive(isHeld, isBgActive: false);
            windows.EmphasisTouchGuard(true);
        }
    }

    static IEnumerator<Wait> PointAt(Button button, Action<Scenode?> lift, Action? tapped)
    {
        if (button.Node.Get<TutorialEmphasisButton>() is not { } emphasis)
            yield break;
        var isTapped = false;
        emphasis.LeadTo(lift, tapped + (() => isTapped = true));
        yield return Wait.Until(() => isTapped);
    }
}
