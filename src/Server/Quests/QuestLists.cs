using Nerith.Api.Quest;

namespace Nerith.Server;

/// <summary>All that the quest screens show.</summary>
static class QuestLists
{
    [Operation("api/quest/get")]
    static ResponseGet Get(Player player, RequestGet request) => new()
    {
        EventList = { player.Realm.EventIds },
        MainQuestNormalProgressList = { player.Map(BattleCategory.MainQuest, static quest => quest is MainStoryQuest { IsHard: false }) },
        MainQuestHardProgressList = { player.Map(BattleCategory.MainQuest, static quest => quest is MainStoryQuest { IsHard: true }) },
        EventQuestNormalProgressList = { player.Map(BattleCategory.EventQuest) },
        DungeonList = { player.DungeonList() },
        TowerInfo = player.TowerInfo()
    };
}
