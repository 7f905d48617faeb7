namespace Nerith.UI;

/// <summary>The steps of a lesson that keep the player waiting, or leave her one thing to tap.</summary>
static class Pointing
{
    /// <summary>Keeps fingers and the back key off everything until the wait is over.</summary>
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
            // Also when the screen that waits is taken away.
            Hold(false);
        }
    }

    /// <summary>The same until a screen has opened and is laid out.</summary>
    public static IEnumerator<Wait> GuardOpening(UIView view)
    {
        var woken = Time.Frame;
        return Guard(Wait.Until(() => Time.Frame > woken && !view.IsAnimation));
    }

    /// <summary>Leaves one button to be tapped. After the tap comes the action, and then the button's own work.</summary>
    public static IEnumerator<Wait> PointAt(Button button, Action? tapped = null) =>
        PointAt(button, Header.Instance.EmphasisToggle, tapped);

    /// <summary>The same for a button of an overlay, which lies above the header's guard.</summary>
    public static IEnumerator<Wait> PointAtOverlay(Button button)
    {
        UIManager.Instance.SetActiveDialogCanvas(true);
        return PointAt(button, UIManager.Instance.GetDialogCanvas().EmphasisToggle, null);
    }

    /// <summary>Windows lie above the header, so their layer has a guard of its own.</summary>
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
