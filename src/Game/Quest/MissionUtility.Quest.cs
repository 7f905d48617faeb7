using static Nerith.General.ResumeSettings;
using static Nerith.General.TutorialDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.UI;

// The ways from a mission or a banner into the quests.
public static partial class MissionUtility
{
    public static bool IsAvailableCommunicate() => eTutorialIds.COMMUNICATION_13.IsDoneElseTell();

    public static bool IsAvailableDungeon() => eTutorialIds.DUNGEON_QUEST_PREPARATION_10.IsDoneElseTell();

    public static bool IsAvailableTower() => eTutorialIds.TOWER_PREPARATION_16.IsDoneElseTell();

    public static bool IsAvailablePvP_Tarsk() => eTutorialIds.RANKMATCH_PREPARATION_32.IsDoneElseTell();

    /// <param name="option">The chapter, the kind of dungeon or the event; 0 for none in particular.</param>
    public static void GoToWorldMap(QuestType type, int option = 0)
    {
        var resume = ResumeSettings.Instance;
        switch (type)
        {
            case QuestType.MainQuest:
                if (option > 0)
                    resume.WorldMapChapterID.Value = option;
                GoToQuests(DATA_KEY_MAIN_QUEST);
                break;
            case QuestType.Dungeon when IsAvailableDungeon():
                var kind = (DungeonType)option;
                GoToDungeonView(kind is > DungeonType.Portal and < DungeonType.Count ? kind : DungeonType.Portal);
                break;
            case QuestType.EventQuest when IsAvailableCommunicate():
                resume.EventID.Value = option;
                GoToQuests(NEED_API_KEY, DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY);
                break;
            case QuestType.Tarsk when IsAvailablePvP_Tarsk():
                resume.EventID.Value = option;
                GoToQuests(NEED_API_KEY, DATA_KEY_TARSK, SKIP_PLAY_BGM_KEY);
                break;
            case QuestType.Tower when IsAvailableTower():
                GoToQuests(NEED_API_KEY, DATA_KEY_TOWER, SKIP_PLAY_BGM_KEY);
                break;
            case QuestType.PvP or QuestType.PvPMock or QuestType.EventPvP:
                GoToPvPTopView(type);
                break;
            case QuestType.CharaStory or QuestType.Memory or QuestType.None:
                GoToQuests();
                break;
        }
    }

    public static void GoToDungeonView(DungeonType type)
    {
        ResumeSettings.Instance.dungeonType.Value = type;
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
        GoToQuests([NEED_API_KEY, DATA_KEY_PVP, SKIP_PLAY_BGM_KEY, .. kind]);
    }

    static void GoToQuests(params string[] keys) => GoTo(Section.Quest,
        keys is [] ? null : keys.ToDictionary(static key => key, static object? (_) => null));
}
