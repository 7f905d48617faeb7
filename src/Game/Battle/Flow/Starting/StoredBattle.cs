namespace Nerith.Battle;

/// <summary>The stored part of a battle: the quest and its missions from the map, and the state of a raid's last turn.</summary>
static class StoredBattle
{
    public static void TakeOver(this BattleData data, BattleData? stored, BattleType type)
    {
        if (type == BattleType.Raid && stored is not { currentWaveNum: > 0, currentTurnNum: > 0 })
            return;
        // A tower's floor has no name on a map; it comes with the battle.
        if (type != BattleType.Tower)
            data.questData = stored?.questData ?? new() { QuestNo = "", Title = "" };
        if (type is BattleType.PvP or BattleType.PvPMock)
            return;
        data.missionDatas = stored?.missionDatas ?? [];
        // The map stores the missions. A battle that was started from elsewhere has none stored.
        if (type == BattleType.Normal && data.missionDatas.Length == 0)
            data.missionDatas = [.. QuestUtility.GetBattleMission(data.battleId).Select(static mission => new MissionData(mission))];
        if (type != BattleType.Raid)
            return;
        // The battle's loop will increase both by 1.
        data.currentWaveNum = Math.Min(stored!.currentWaveNum, data.waveDatas.Length) - 1;
        data.currentTurnNum = stored.currentTurnNum - 1;
        data.ApplyCharaState(stored);
    }

    /// <summary>Stores a battle, so that it can be resumed if the game ends before the battle does.</summary>
    public static void Store(this ResumeSettings resume, BattleData data)
    {
        resume.BattleData.Value = data.ToJson();
        resume.SaveToPlayerPrefs();
    }

    /// <summary>
    /// Resets the stored battle, because the server has closed it. While a quest repeats by itself, the record is kept.
    /// </summary>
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
