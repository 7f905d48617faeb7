/*
 * Numbers the tutorial's steps and maps those that open a feature to the message with its
 * condition. Steps without a case of their own, such as WEAPON_GROW_26, get UNOPENED, while the
 * season pass and rank match steps share one message.
 */
using static Nerith.General.MessageDefine;

namespace Nerith.General;

public static class TutorialDefine
{
    /// <summary>The steps that the server remembers; a step's value is its bit in the player's mask.</summary>
    public enum eTutorialIds
    {
        /// <summary>
        /// Only the first value is written out; the rest count up, and each equals the number that
        /// ends its name. Inserting or reordering a step would shift the later ones onto other bits
        /// of the stored mask, so new ones belong at the end. Values reach 37, so a mask needs 64
        /// bits: in int arithmetic 1 &lt;&lt; 37 wraps to 1 &lt;&lt; 5.
        /// </summary>
        FIRST_SCENARIO_CLEAR_1 = 1, FIRST_BATTLE_CLEAR_2, GACHA_DRAW_3, CHARACTER_GROWTH_4, FORMATION_5, COUNTING_FORMATION_6, HOME_7,
        ASSETBUNDLE_DOWNLOADED_8, TUTORIAL_9, DUNGEON_QUEST_PREPARATION_10, FRIEND_FOLLOW_11, FRIEND_ASSIST_12, COMMUNICATION_13,
        LESSON_PREPARATION_14, IVREL_15, TOWER_PREPARATION_16, LESSON_SET_CHARACTER_17, LESSON_CHARGE_18, DATE_SELECT_SPOT_19,
        DATE_PRESENT_20, IVREL_MASS_RELEASE_21, SEASONPASS_TIER1_22, BOUNTY_CHALLENGE_PREPARATION_23, WEAPON_CREATE_24,
        WEAPON_GROW_PREPARATION_25, WEAPON_GROW_26, AUTO_AROUND_27, DUNGEON_QUEST_PREPARATION_28, HARDQUEST_PREPARATION_29, HARDQUEST_30,
        TOWER_31, RANKMATCH_PREPARATION_32, RANKMATCH_33, CARD_GROWTH_34, BOUNTY_CHALLENGE_35, SEASONPASS_36, LESSON_37
    }

    /// <summary>The message that tells how the feature behind a step is opened.</summary>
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
