namespace Nerith.Battle;

/// <summary>What a battle takes from the record that the quest screens, or its own earlier turns, have stored.</summary>
static class StoredBattle
{
    public static void TakeOver(this BattleData data, BattleData? stored, BattleType type)
    {
        if (type == BattleType.Raid && stored is not { currentWaveNum: > 0, currentTurnNum: > 0 })
            return;
        data.questData = stored?.questData ?? new() { QuestNo = "", Title = "" };
        if (type is BattleType.PvP or BattleType.PvPMock)
            return;
        data.missionDatas = stored?.missionDatas ?? [];
        // The end of a battle empties the record, so a rematch finds no missions there.
        if (type == BattleType.Normal && data.missionDatas.Length == 0)
            data.missionDatas = [.. QuestUtility.GetBattleMission(data.battleId).Select(static mission => new MissionData(mission))];
        if (type != BattleType.Raid)
            return;
        // The loop counts both up again.
        data.currentWaveNum = Math.Min(stored!.currentWaveNum, data.waveDatas.Length) - 1;
        data.currentTurnNum = stored.currentTurnNum - 1;
        data.ApplyCharaState(stored);
    }
}
