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
        // A battle that was not chosen on a map has left no missions there.
        if (type == BattleType.Normal && data.missionDatas.Length == 0)
            data.missionDatas = [.. QuestUtility.GetBattleMission(data.battleId).Select(static mission => new MissionData(mission))];
        if (type != BattleType.Raid)
            return;
        // The loop counts both up again.
        data.currentWaveNum = Math.Min(stored!.currentWaveNum, data.waveDatas.Length) - 1;
        data.currentTurnNum = stored.currentTurnNum - 1;
        data.ApplyCharaState(stored);
    }

    /// <summary>Writes down what a battle that the game's end cuts short is resumed from.</summary>
    public static void Store(this ResumeSettings resume, BattleData data)
    {
        resume.BattleData.Value = data.ToJson();
        resume.SaveToPlayerPrefs();
    }

    /// <summary>Makes sure that nothing of a battle which the server has closed is resumed. One that repeats keeps its record.</summary>
    public static void ForgetBattle(this ResumeSettings resume)
    {
        resume.IsRetry.Value = 0;
        if (resume.remainAutoQuestTimes.Value > 0)
            return;
        var stored = resume.BattleData.Value.ToBattleData();
        stored?.ResetBattleData();
        resume.BattleData.Value = stored?.ToJson() ?? "";
        resume.SaveToPlayerPrefs();
    }
}
