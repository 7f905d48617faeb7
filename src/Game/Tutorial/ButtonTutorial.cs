using Nerith.UI;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.Tutorial;

/// <summary>
/// Tutorials that point at one button after the other. Those that are not forced come while the player may have something else in
/// mind: a tap beside the button, or the back key, ends them, and they don't return.
/// </summary>
static class ButtonTutorial
{
    public static bool IsDue(CustomFlag tutorial) => TutorialFlag.Instance.IsFlag(tutorial) && !Preferences.Game.Has(KeyOf(tutorial));

    /// <summary>
    /// Waits until the player taps a button. If the player leaves the tutorial instead, the wait lasts as long as the screen, so that
    /// nothing follows.
    /// </summary>
    public static IEnumerator<Wait> PointAt(Button button, CustomFlag tutorial, Action? tapped = null) =>
        Pointing.PointAt(button, tapped, left: IsForced(tutorial) ? null : () => GamePlayerPrefs.Instance.SetInt(KeyOf(tutorial), 1));

    static bool IsForced(CustomFlag tutorial) => tutorial <= CustomFlag.Forced_AssetBundleDownload;

    static string KeyOf(CustomFlag tutorial) => $"Left{tutorial}";
}
