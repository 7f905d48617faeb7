using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.UI;

/// <summary>
/// What the screens share of a newcomer's lesson, in which she changes a character, then a card, and then forms automatically.
/// </summary>
static class FormationLesson
{
    /// <summary>Until she has come back to the deck with her first change.</summary>
    public static bool IsBeginning => TutorialFlag.Instance.IsNotFlag(eTutorialIds.FORMATION_5);

    public static bool IsRunning => TutorialFlag.Instance.IsNotFlag(eTutorialIds.HOME_7) && !IsDone(Local_Flag.FORMATION_TUTORIAL_END);

    public static bool IsDone(Local_Flag step) => TutorialFlag.Instance.IsFlag(step);

    public static void Finish(Local_Flag step) => TutorialFlag.Instance.SaveFlag(step);
}
