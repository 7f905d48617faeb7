using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.UI;

/// <summary>
/// How far the tutorial in forming a party has come. In it a new player changes a character, then a card, and then has
/// the party formed automatically; each screen shows its own step.
/// </summary>
static class FormationTutorial
{
    /// <summary>Whether the player has yet to come back to the deck with the first changed character.</summary>
    public static bool IsBeginning => TutorialFlag.Instance.IsNotFlag(eTutorialIds.FORMATION_5);

    public static bool IsRunning =>
        TutorialFlag.Instance.IsNotFlag(eTutorialIds.HOME_7) && !IsDone(Local_Flag.FORMATION_TUTORIAL_END);

    public static bool IsDone(Local_Flag step) => TutorialFlag.Instance.IsFlag(step);

    public static void Finish(Local_Flag step) => TutorialFlag.Instance.SaveFlag(step);
}
