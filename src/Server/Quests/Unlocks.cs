using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>What a player's victories have opened. The game learns of it by the player's tutorial steps.</summary>
static class Unlocks
{
    public static void Pass(this Player player, eTutorialIds step) => player.User.TutorialFlags |= BitOf(step);

    public static bool HasPassed(this Player player, eTutorialIds step) => (player.User.TutorialFlags & BitOf(step)) != 0;

    /// <summary>Asks the quests and not the steps, which a game may set by itself.</summary>
    public static bool HasUnlocked(this Player player, eTutorialIds step) =>
        player.HasCleared(BattleCategory.MainQuest, StoryUnlocks.Quests[step]);

    /// <summary>What must be unlocked before any quest of a kind can be started.</summary>
    public static eTutorialIds? StepOf(BattleCategory category) => category switch
    {
        BattleCategory.Dungeon => eTutorialIds.DUNGEON_QUEST_PREPARATION_10,
        BattleCategory.Tower => eTutorialIds.TOWER_PREPARATION_16,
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
