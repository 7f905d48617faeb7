using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>
/// The parts of the game that a player's victories have opened. The game learns of them by the player's tutorial steps.
/// </summary>
static class Unlocks
{
    /// <summary>
    /// Types of banners and campaigns that lead to the outings and the lessons. No event has these types.
    /// </summary>
    const int OutingBanner = 10, LessonBanner = 11;

    public static void Pass(this Player player, eTutorialIds step) => player.User.TutorialFlags |= BitOf(step);

    public static bool HasPassed(this Player player, eTutorialIds step) =>
        (player.User.TutorialFlags & BitOf(step)) != 0;

    /// <summary>
    /// Whether a part of the game is open. This goes by the quests that the player has cleared, because a game may set
    /// the steps by itself.
    /// </summary>
    public static bool HasUnlocked(this Player player, eTutorialIds step) =>
        player.HasCleared(BattleCategory.MainQuest, StoryUnlocks.Quests[step]);

    extension(Player player)
    {
        /// <summary>The running events that the home announces, with a banner and a first scene.</summary>
        public IEnumerable<int> OpenEvents =>
            player.Realm.Events.Where(row => player.CanFollow(row.Type)).Select(static row => row.Id);

        /// <summary>Whether the player may go where an event or a campaign of a type leads.</summary>
        public bool CanFollow(int type) => StepOfBanner(type) is not { } step || player.HasPassed(step);
    }

    /// <summary>
    /// The step that must be unlocked before a banner leads anywhere. Campaigns number the raid and the ranked match
    /// the other way round than events do, but one step opens both.
    /// </summary>
    static eTutorialIds? StepOfBanner(int type) => type switch
    {
        (int)eEventTypes.MarathonA or (int)eEventTypes.MarathonB or OutingBanner => eTutorialIds.COMMUNICATION_13,
        (int)eEventTypes.PvP or (int)eEventTypes.Tarsk => eTutorialIds.RANKMATCH_PREPARATION_32,
        (int)eEventTypes.DungeonQuestDropBonus => eTutorialIds.DUNGEON_QUEST_PREPARATION_10,
        LessonBanner => eTutorialIds.LESSON_PREPARATION_14,
        _ => null
    };

    [Listener]
    static void Unlock(Player player, QuestCleared news)
    {
        if (news.Quest is not MainStoryQuest quest)
            return;
        player.Pass(quest.IsStory ? eTutorialIds.FIRST_SCENARIO_CLEAR_1 : eTutorialIds.FIRST_BATTLE_CLEAR_2);
        if (quest.Battle?.Id == GameDefine.BATTLE_ID_MAIN_QUEST_0_2)
            player.Pass(eTutorialIds.FRIEND_ASSIST_12);
        foreach (var (step, _) in StoryUnlocks.Quests.Where(unlock => unlock.Value == quest.Id))
            player.Pass(step);
    }
}
