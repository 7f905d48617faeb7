using static Nerith.General.TutorialDefine;
using static Nerith.General.TutorialDefine.eTutorialIds;

namespace Nerith.Rules;

/// <summary>
/// Battles of the main story open the rest of the game. The messages on locked buttons name them by their numbers.
/// </summary>
public static class StoryUnlocks
{
    /// <summary>The quest whose first victory passes a tutorial step.</summary>
    public static readonly IReadOnlyDictionary<eTutorialIds, int> Quests = new Dictionary<eTutorialIds, int>
    {
        [DUNGEON_QUEST_PREPARATION_10] = 202,
        [COMMUNICATION_13] = 204,
        [LESSON_PREPARATION_14] = 206,
        [IVREL_15] = 207,
        [WEAPON_CREATE_24] = 209,
        [TOWER_PREPARATION_16] = 211,
        [SEASONPASS_TIER1_22] = 213,
        [RANKMATCH_PREPARATION_32] = 213,
        [HARDQUEST_PREPARATION_29] = 214
    };
}
