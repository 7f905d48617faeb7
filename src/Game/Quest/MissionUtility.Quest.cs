/*
 * Leads from missions and banners to the quest section, and answers whether a feature's tutorial
 * is done. World maps go through QuestKind, while dungeons and PvP go through GoToQuests, which
 * passes keys to the section.
 */
using Nerith.Quests;
using static Nerith.General.ResumeSettings;
using static Nerith.General.TutorialDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.UI;

// How missions and banners lead to the quests.
public static partial class MissionUtility
{
    public static bool IsAvailableCommunicate() => eTutorialIds.COMMUNICATION_13.IsDoneElseTell();

    public static bool IsAvailableDungeon() => eTutorialIds.DUNGEON_QUEST_PREPARATION_10.IsDoneElseTell();

    public static bool IsAvailableTower() => eTutorialIds.TOWER_PREPARATION_16.IsDoneElseTell();

    public static bool IsAvailablePvP_Tarsk() => eTutorialIds.RANKMATCH_PREPARATION_32.IsDoneElseTell();

    /// <param name="option">The chapter, the kind of dungeon or the event; 0 for none in particular.</param>
    public static void GoToWorldMap(QuestType type, int option = 0) => QuestKind.Of(type).Visit(option);

    public static void GoToDungeonView(DungeonType type)
    {
        // Set before the section changes, since the key alone doesn't say which kind of dungeon is
        // wanted.
        QuestKind.Dungeons.DungeonType = type;
        GoToQuests(DATA_KEY_DUNGEON);
    }

    public static void GoToPvPTopView(QuestType type)
    {
        if (!IsAvailablePvP_Tarsk())
            return;
        string[] kind = type switch
        {
            QuestType.EventPvP => [DATA_KEY_LIMITED_PVP],
            QuestType.PvPMock => [DATA_KEY_PVP_MOCK],
            _ => []
        };
        // PvPMock sends four keys, the three common ones and its own; a type not listed above
        // sends three.
        GoToQuests([NEED_API_KEY, DATA_KEY_PVP, SKIP_PLAY_BGM_KEY, .. kind]);
    }

    /// <summary>
    /// Only the keys carry meaning, as their values are null. They must be distinct, because
    /// ToDictionary throws on a duplicate.
    /// </summary>
    internal static void GoToQuests(params string[] keys) => GoTo(Section.Quest,
        keys is [] ? null : keys.ToDictionary(static key => key, static object? (_) => null));
}
