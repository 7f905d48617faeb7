/*
 * Runs story quests from start to end and reports the maps that result. Start and Skip turn the
 * request's quest type into a category, look the quest up and hand it to the player; End closes
 * the battle through the visitor's Finish. End and Skip then send the maps of both categories
 * anew, built by Map. RecoverHardTries renews the count on the player's record that MainStoryQuest
 * checks and spends.
 */
using Nerith.Api.Story;

namespace Nerith.Server;

/// <summary>The quests of the main story and of events, with a battle or without.</summary>
static class Story
{
    [State("hard tries")]
    sealed class HardTries
    {
        /// <summary>The day for which the player's record counts the tries.</summary>
        public int Day { get; set; }
    }

    /// <summary>Gives the player the day's tries for hard quests, and more while the growth pass lasts.</summary>
    public static void RecoverHardTries(this Player player)
    {
        var user = player.User;
        var tries = player.State<HardTries>();
        var isNewDay = player.Realm.IsNewDay(tries.Day);
        var most = player.Realm.IsRunningUntil(user.AccelerationLimitAt)
            ? GameDefine.HARD_QUEST_CHALLENGE_RIGHTS_BOOST
            : GameDefine.HARD_QUEST_CHALLENGE_RIGHTS;
        // Within a day, tries already used stay used when the maximum changes. If it rises from 3
        // to 5 with 1 left, 1 + 5 - 3 gives 3; if it falls from 5 to 3 with 1 left, 1 + 3 - 5 is
        // raised to 0. This needs the old maximum, so the record's maximum is overwritten only
        // afterwards.
        user.HardQuestRights = isNewDay ? most : Math.Max(0, user.HardQuestRights + most - user.HardQuestRightsMax);
        user.HardQuestRightsMax = most;
        tries.Day = isNewDay ? player.Realm.Today : tries.Day;
    }

    /// <summary>The quests of a kind that are open to the player, as the maps show them.</summary>
    public static IEnumerable<Api.Mainquest.Quest> Map(
        this Player player, BattleCategory category, Func<StoryQuest, bool>? fits = null) =>
        from quest in Quest.All(player.Realm.Master, category).Cast<StoryQuest>()
        where fits?.Invoke(quest) != false && quest.IsOpenTo(player)
        select new Api.Mainquest.Quest
        {
            QuestId = quest.Id,
            IsCleared = player.HasCleared(quest) ? 1 : 0,
            IsNew = player.ProgressIn(quest) is null ? 1 : 0,
            IsLast = quest.IsLast ? 1 : 0,
            BattleMission = quest.MissionsFor(player)
        };

    [Operation("api/story/start")]
    static ResponseStart Start(Player player, RequestStart request)
    {
        var quest = Quest.Of(player.Realm.Master, CategoryOf(request.QuestType), request.QuestId)
            .WithBattle(request.BattleId);
        return player.Start<ResponseStart>(quest, request.DeckNo, request.FollowCode, request.RetryFlag);
    }

    [Operation("api/story/end")]
    static ResponseEnd End(Visitor visitor, RequestEnd request)
    {
        var loot = visitor.Finish(CategoryOf(request.QuestType), request.EndType, request.MissionResult);
        var player = visitor.Player;
        var answer = loot.Answer<ResponseEnd>();
        answer.FriendReward = loot.Helper;
        // Read after Finish, because the map follows from the player's progress: a quest opened by
        // this victory is then already in it.
        answer.QuestList.Add(player.Map(BattleCategory.MainQuest));
        answer.EventQuestList.Add(player.Map(BattleCategory.EventQuest));
        return answer;
    }

    [Operation("api/story/skip")]
    static ResponseSkip Skip(Player player, RequestSkip request)
    {
        var quest = Quest.Of(player.Realm.Master, CategoryOf(request.QuestType), request.QuestId)
            .WithBattle(request.BattleId);
        var loot = player.Skip(quest, request.DeckNo, request.SkipCount);
        var answer = loot.Answer<ResponseSkip>();
        answer.FriendReward = new();
        answer.QuestList.Add(player.Map(BattleCategory.MainQuest));
        answer.EventQuestList.Add(player.Map(BattleCategory.EventQuest));
        return answer;
    }

    /// <summary>
    /// The cast accepts any number, so unknown types reach the last arm and throw. Callers evaluate
    /// this before they start, finish or skip anything.
    /// </summary>
    static BattleCategory CategoryOf(int questType) => (eQuestType)questType switch
    {
        eQuestType.MainQuest => BattleCategory.MainQuest,
        eQuestType.EventQuest => BattleCategory.EventQuest,
        _ => throw new GameError(ErrorCode.RequestParameterIsIncomplete, "クエストの種類が正しくありません")
    };
}
