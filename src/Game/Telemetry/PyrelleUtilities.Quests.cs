/*
 * Reports the course of stories, quests, dungeons, towers and PvP battles as analytics events.
 * Battle starts tell what the player brings: ids, deck, and a friend or rival. Completions and
 * skips read the answer and add what it brought through Spoils or RewardInfo. Spoils compares the
 * answer with LocalUser, so events that use it must be posted before the merge.
 */
using Nerith.Api.DataUserBattle;

namespace Nerith.General;

// Events of stories and battles.
public static partial class PyrelleUtilities
{
    public static void ScenarioStart(int questId, eQuestType type) =>
        Post("scenario_start", e => Quest(e, questId, type));

    public static void ScenarioComplete(int questId, eQuestType type) =>
        Post("scenario_complete", e => Quest(e, questId, type));

    /// <summary>
    /// With a friend this makes four, five and six fields, 24 with the nine general ones, so one
    /// place is left. A null friend leaves out followCode as well.
    /// </summary>
    public static void QuestStart(int questId, int battleId, int deckNo, eQuestType type, string followCode,
        BattleCharacter? friend) =>
        Post("quest_start",
            e => Battle(e, questId, battleId).SetFormat("deck_id", deckNo).SetFormat("quest_type", (int)type)
                .DeckInfo(deckNo).FriendInfo(followCode, friend));

    /// <summary>
    /// UserInfo gives the balances after the quest, while Spoils sets old values beside new. Spoils
    /// alone asks for 15 places when its four lists have rows, so each field put before it takes
    /// room from its end, where the items are.
    /// </summary>
    public static void QuestComplete(int endType, eQuestType type, Api.Story.ResponseEnd end) =>
        Post("quest_complete",
            e => e.SetFormat("end_type", endType).SetFormat("quest_type", (int)type).UserInfo(end.UserData)
                .Spoils(end.TUserCardInventory, end.TUserCharacterInventory, end.TUserHeroineInventory,
                    end.TUserItemInventory));

    public static void QuestTerminate(int questId, eQuestType type) =>
        Post("quest_terminate", e => Quest(e, questId, type));

    /// <summary>
    /// The count is sent as given, and the amounts from the answer are not divided by it.
    /// </summary>
    public static void QuestSkip(int questId, int battleId, int count, eQuestType type, Api.Story.ResponseSkip skip) =>
        Post("quest_skip",
            e => Battle(e, questId, battleId).SetFormat("skipCount", count).SetFormat("quest_type", (int)type)
                .UserInfo(skip.UserData)
                .Spoils(skip.TUserCardInventory, skip.TUserCharacterInventory, skip.TUserHeroineInventory,
                    skip.TUserItemInventory));

    public static void DungeonStart(int questId, int battleId, int deckNo, string followCode, BattleCharacter? friend) =>
        Post("dungeon_start", e => Battle(e, questId, battleId).SetFormat("deck_id", deckNo).DeckInfo(deckNo)
            .FriendInfo(followCode, friend));

    public static void DungeonComplete(int endType, Api.Dungeon.ResponseEnd end) =>
        Post("dungeon_complete", e => e.SetFormat("end_type", endType).UserInfo(end.UserData)
            .Spoils(end.TUserCardInventory, end.TUserCharacterInventory, end.TUserHeroineInventory,
                end.TUserItemInventory));

    public static void DungeonTerminate(int questId) => Post("dungeon_terminate", e => e.SetFormat("quest_id", questId));

    /// <summary>
    /// Writes battle_id directly, since Battle also needs a quest id and this call has none.
    /// </summary>
    public static void DungeonSkip(int battleId, int count, Api.Dungeon.ResponseSkip skip) =>
        Post("dungeon_skip", e => e.SetFormat("battle_id", battleId).SetFormat("skipCount", count).UserInfo(skip.UserData)
            .Spoils(skip.TUserCardInventory, skip.TUserCharacterInventory, skip.TUserHeroineInventory,
                skip.TUserItemInventory));

    /// <summary>
    /// A tower battle is told by tower and floor, the latter sent as hierarchy, in place of quest
    /// and battle ids.
    /// </summary>
    public static void TowerStart(int towerId, int floor, int deckNo, string followCode, BattleCharacter? friend) =>
        Post("tower_start",
            e => e.SetFormat("tower_id", towerId).SetFormat("hierarchy", floor).SetFormat("deck_id", deckNo)
                .DeckInfo(deckNo).FriendInfo(followCode, friend));

    /// <summary>
    /// If FirstRewardList is empty, its three fields are absent and their places go to Spoils.
    /// </summary>
    public static void TowerEnd(int endType, Api.Tower.ResponseEnd end) =>
        Post("tower_end", e => e.SetFormat("end_type", endType).RewardInfo(end.FirstRewardList)
            .Spoils(end.TUserCardInventory, end.TUserCharacterInventory, end.TUserHeroineInventory,
                end.TUserItemInventory));

    /// <summary>
    /// The player's own deck is added before the rival's and so has the first claim on the places
    /// left. With a null RivalDeck the follow code is still sent, but no other field of the rival.
    /// </summary>
    public static void PvPStart(bool isLimited, int deckNo, string rivalFollowCode, Api.Pvp.ResponseStart start) =>
        Post("pvp_start", e => e.SetFormat("limited", isLimited ? 1 : 0).SetFormat("deck_id", deckNo)
            .SetFormat("rival_follow_code", rivalFollowCode)
            .DeckInfo(deckNo).RivalDeckInfo(start.RivalDeck));

    /// <summary>
    /// Gain and total both come from the answer, so this event does not depend on what LocalUser
    /// holds.
    /// </summary>
    public static void PvPComplete(int endType, Api.Pvp.ResponseEnd end) =>
        Post("pvp_complete", e => e.SetFormat("end_type", endType).SetFormat("event_rank", end.EventRank)
            .SetFormat("get_event_point", end.GetEventPoint).SetFormat("total_event_point", end.TotalEventPoint)
            .RewardInfo(end.RewardList));

    public static void PvPRetire() => Post("pvp_retire");

    /// <summary>
    /// The type goes out as its number, so renumbering eQuestType would change the meaning of the
    /// reported values.
    /// </summary>
    static AnalyticsEvent Quest(AnalyticsEvent e, int questId, eQuestType type) =>
        e.SetFormat("quest_id", questId).SetFormat("quest_type", (int)type);

    static AnalyticsEvent Battle(AnalyticsEvent e, int questId, int battleId) =>
        e.SetFormat("quest_id", questId).SetFormat("battle_id", battleId);
}
