namespace Nerith.Server;

/// <summary>How far a player has come in each quest that was ever started.</summary>
static class QuestLog
{
    public sealed class Progress
    {
        public int Clears { get; set; }

        /// <summary>The missions that have been met, by their places from 0.</summary>
        public SortedSet<int> Stars { get; init; } = [];
    }

    [State("quests")]
    sealed class Log
    {
        /// <summary>Progress by the number of the category and the id of the quest.</summary>
        public Dictionary<int, Dictionary<int, Progress>> Started { get; init; } = [];
    }

    /// <summary>The player's progress in a quest; null while it is new to the player.</summary>
    public static Progress? ProgressIn(this Player player, Quest quest) => player.ProgressIn(quest.Category, quest.Id);

    public static bool HasCleared(this Player player, BattleCategory category, int id) =>
        player.ProgressIn(category, id) is { Clears: > 0 };

    public static bool HasStarted(this Player player, BattleCategory category, int id) =>
        player.ProgressIn(category, id) is not null;

    public static bool HasCleared(this Player player, Quest quest) => player.HasCleared(quest.Category, quest.Id);

    /// <summary>The player's progress, to be changed; from now on the quest is not new.</summary>
    public static Progress Enter(this Player player, Quest quest)
    {
        var started = player.State<Log>().Started;
        started.TryAdd((int)quest.Category, []);
        started[(int)quest.Category].TryAdd(quest.Id, new());
        return started[(int)quest.Category][quest.Id];
    }

    /// <summary>
    /// Opens a quest for a test: all that come before it in its kind count as cleared, and the one that unlocks the
    /// kind, without their rewards.
    /// </summary>
    internal static void ClearAllBefore(this Player player, BattleCategory category, int id)
    {
        var master = player.Realm.Master;
        var target = Quest.Of(master, category, id);
        if (Quest.StepOf(category) is { } step)
            player.CountAsCleared(Quest.Of(master, BattleCategory.MainQuest, StoryUnlocks.Quests[step]));
        foreach (var quest in Quest.All(master, category).TakeWhile(quest => quest.Id != target.Id))
            player.CountAsCleared(quest);
    }

    /// <summary>The same with the quest itself, so that a test finds open what it opens.</summary>
    internal static void ClearUpTo(this Player player, BattleCategory category, int id)
    {
        player.ClearAllBefore(category, id);
        player.CountAsCleared(Quest.Of(player.Realm.Master, category, id));
    }

    /// <summary>Lets a test skip a quest: it counts as won with all its stars, and skipping as unlocked.</summary>
    internal static void MakeSkippable(this Player player, BattleCategory category, int id)
    {
        var quest = Quest.Of(player.Realm.Master, category, id);
        player.ClearUpTo(BattleCategory.MainQuest, StoryUnlocks.Quests[TutorialDefine.eTutorialIds.COMMUNICATION_13]);
        player.ClearUpTo(category, id);
        player.Enter(quest).Stars.UnionWith(Enumerable.Range(0, quest.MissionsFor(player)?.MissionList.Count ?? 0));
    }

    static void CountAsCleared(this Player player, Quest quest)
    {
        if (!player.HasCleared(quest))
            player.Enter(quest).Clears = 1;
    }

    static Progress? ProgressIn(this Player player, BattleCategory category, int id) =>
        player.State<Log>().Started.GetValueOrDefault((int)category)?.GetValueOrDefault(id);
}
