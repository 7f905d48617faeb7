using Nerith.UI;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.Tutorial;

/// <summary>
/// Lessons that come while the player may have something else in mind. A tap beside what they point at, or the back key, ends them, and
/// they don't return.
/// </summary>
static class OptionalLesson
{
    public static bool IsDue(CustomFlag lesson) => TutorialFlag.Instance.IsFlag(lesson) && !Preferences.Game.Has(KeyOf(lesson));

    /// <summary>
    /// Waits until the player taps a button. If the player leaves the lesson instead, the wait lasts as long as the screen, so that
    /// nothing follows.
    /// </summary>
    public static IEnumerator<Wait> PointAt(Button button, CustomFlag lesson, Action? tapped = null) =>
        Pointing.PointAt(button, tapped, left: () => GamePlayerPrefs.Instance.SetInt(KeyOf(lesson), 1));

    static string KeyOf(CustomFlag lesson) => $"Left{lesson}";
}
