using Nerith.UI;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.Tutorial;

/// <summary>
/// Lessons that point at one button after the other. Those that are not forced come while the player may have something else in mind: a tap
/// beside the button, or the back key, ends them, and they don't return.
/// </summary>
static class Lesson
{
    public static bool IsDue(CustomFlag lesson) => TutorialFlag.Instance.IsFlag(lesson) && !Preferences.Game.Has(KeyOf(lesson));

    /// <summary>
    /// Waits until the player taps a button. If the player leaves the lesson instead, the wait lasts as long as the screen, so that
    /// nothing follows.
    /// </summary>
    public static IEnumerator<Wait> PointAt(Button button, CustomFlag lesson, Action? tapped = null) =>
        Pointing.PointAt(button, tapped, left: IsForced(lesson) ? null : () => GamePlayerPrefs.Instance.SetInt(KeyOf(lesson), 1));

    static bool IsForced(CustomFlag lesson) => lesson <= CustomFlag.Forced_AssetBundleDownload;

    static string KeyOf(CustomFlag lesson) => $"Left{lesson}";
}
