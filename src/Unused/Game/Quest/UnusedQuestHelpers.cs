/*
 * Builds the argument dictionaries for a return from each kind of quest. The methods differ only
 * in the flags they pass to Won, which adds a won battle result to them.
 */
using Nerith.Battle;
using Nerith.UI;
using static Nerith.UI.SendParameter;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;

namespace Nerith.General;

/// <summary>
/// What the quest scene can be told when the player comes back from a quest; the game asks the kind of quest for it. Also shorter
/// names for two other questions.
/// </summary>
public static class UnusedQuestHelpers
{
    extension(QuestUtility)
    {
        public static Arguments ReturnParametersMainQuest() => Won(DATA_KEY_MAIN_QUEST);

        // Events, towers and both forms of PvP also carry SKIP_PLAY_BGM_KEY; main quests,
        // memories, dungeons and raids do not.
        public static Arguments ReturnParametersEventQuest() => Won(DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY);

        public static Arguments ReturnParametersMemory() => Won(DATA_KEY_MEMORY);

        public static Arguments ReturnParametersDungeon() => Won(DATA_KEY_DUNGEON);

        public static Arguments ReturnParametersTower() => Won(DATA_KEY_TOWER, SKIP_PLAY_BGM_KEY);

        public static Arguments ReturnParametersRaid() => Won(DATA_KEY_TARSK);

        public static Arguments ReturnParametersPvP(bool isLimited) =>
            isLimited ? Won(DATA_KEY_PVP, DATA_KEY_LIMITED_PVP, SKIP_PLAY_BGM_KEY) : Won(DATA_KEY_PVP, SKIP_PLAY_BGM_KEY);

        public static Arguments ReturnParametersPvPMock(bool isLimited)
        {
            // Starts from the flags of ordinary PvP, so a change there reaches the mock too. Won
            // makes a new dictionary for each call, so adding to it affects no other caller.
            var arguments = QuestUtility.ReturnParametersPvP(isLimited);
            arguments.AddPvPMock();
            return arguments;
        }

        public static string GetMissionTitle(MBattleMission? mission) => mission is null ? "" : BattleMissions.TitleOf(mission);

        public static int GetDeckPower(int deckNo) => CharaMenuUtility.DeckPower(deckNo);
    }

    /// <summary>
    /// The flags are keys with a null value, so only their presence says anything. The indexer lets
    /// a repeated flag pass, where Add would throw.
    /// </summary>
    static Arguments Won(params ReadOnlySpan<string> flags)
    {
        Arguments arguments = [];
        foreach (var flag in flags)
            arguments[flag] = null;
        arguments.AddBattleResult((int)BattleEndType.Win);
        return arguments;
    }
}
