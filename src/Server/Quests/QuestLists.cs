/*
 * Builds the answers to two requests from the quest screens: one gathers the player's progress by
 * kind of quest, splitting the main story by IsHard, and the other picks the story scenes of past
 * events from the master data.
 */
using Nerith.Api.Quest;

namespace Nerith.Server;

/// <summary>Answers all that the quest screens show.</summary>
static class QuestLists
{
    [Operation("api/quest/get")]
    static ResponseGet Get(Player player, RequestGet request) => new()
    {
        EventList = { player.Realm.EventIds },
        MainQuestNormalProgressList =
        {
            player.Map(BattleCategory.MainQuest, static quest => quest is MainStoryQuest { IsHard: false })
        },
        MainQuestHardProgressList =
        {
            player.Map(BattleCategory.MainQuest, static quest => quest is MainStoryQuest { IsHard: true })
        },
        EventQuestNormalProgressList = { player.Map(BattleCategory.EventQuest) },
        DungeonList = { player.DungeonList() },
        TowerInfo = player.TowerInfo()
    };

    /// <summary>The story events that are over, with all their scenes, whether or not the player was there.</summary>
    [Operation("api/quest/memory")]
    static ResponseMemory Memory(Player player, RequestMemory request)
    {
        var realm = player.Realm;
        // Rows without a scenario are left out. The list is built once, because both parts of the
        // answer read it.
        var scenes = realm.Master.Rows<MEventStoryQuest>()
            .Where(row => row.ScenarioId > 0 && IsOver(row.EventId)).ToList();
        return new()
        {
            EventList = { scenes.Select(static row => row.EventId).Distinct() },
            QuestList = { scenes.Select(static row => new Api.Mainquest.Quest { QuestId = row.Id, IsLast = row.IsLast }) }
        };

        // An event without a master row does not count as over, so its scenes stay out.
        bool IsOver(int eventId) =>
            realm.Master.Find<MEvent>(eventId) is { } held && realm.HasPassed(held.EndAt);
    }
}
