using Nerith.UI;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.Tutorial;

/// <summary>
/// A tutorial that waits in another section. The player is pointed there once, at home or on the story's map, and may go elsewhere.
/// </summary>
sealed record Suggestion(CustomFlag Tutorial, Section Section)
{
    /// <summary>Whether the tutorial waits and the player has not been pointed there yet.</summary>
    public bool IsDue => TutorialFlag.Instance.IsFlag(Tutorial) && !WasMade;

    /// <summary>Whether the player has been pointed there.</summary>
    public bool WasMade => Preferences.Game.Has(Key);

    string Key => $"Suggested{Tutorial}";

    public void PointAtSection()
    {
        GamePlayerPrefs.Instance.SetInt(Key, 1);
        Header.Instance.EmphasisGrandMenu(Section, null, mayLeave: true);
    }
}
