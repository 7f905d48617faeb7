using static Nerith.General.MessageDefine;
using static Nerith.General.TutorialDefine;

namespace Nerith.General;

public static class TutorialDefineExtensions
{
    /// <summary>Whether the feature that a step opens is available. If not, a toast tells how to open it.</summary>
    public static bool IsDoneElseTell(this eTutorialIds step)
    {
        var isDone = Tutorial.TutorialFlag.Instance.IsFlag(step);
        if (!isDone)
            UI.UIManager.CreateToast(MessageUtility.GetMessage(step));
        return isDone;
    }

    extension(TutorialDefine)
    {
        /// <summary>The message that tells what the player must do to open the feature of a step.</summary>
        public static eMessageIds ExchangeMassageId(eTutorialIds tutorialId) => tutorialId switch
        {
            eTutorialIds.COMMUNICATION_13 => eMessageIds.OPEN_CONDITION_CASE_0,
            eTutorialIds.IVREL_15 => eMessageIds.OPEN_CONDITION_CASE_1,
            eTutorialIds.LESSON_PREPARATION_14 => eMessageIds.OPEN_CONDITION_CASE_1_2,
            eTutorialIds.DUNGEON_QUEST_PREPARATION_10 => eMessageIds.OPEN_CONDITION_CASE_2,
            eTutorialIds.HARDQUEST_PREPARATION_29 => eMessageIds.OPEN_CONDITION_CASE_3,
            eTutorialIds.WEAPON_CREATE_24 => eMessageIds.OPEN_CONDITION_CASE_4,
            eTutorialIds.TOWER_PREPARATION_16 => eMessageIds.OPEN_CONDITION_CASE_5,
            eTutorialIds.SEASONPASS_TIER1_22 or eTutorialIds.RANKMATCH_PREPARATION_32 => eMessageIds.OPEN_CONDITION_CASE_6,
            _ => eMessageIds.UNOPENED
        };
    }
}
