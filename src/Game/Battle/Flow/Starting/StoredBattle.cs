namespace Nerith.Battle;

/// <summary>The stored part of a battle: the quest and its missions from the map, and the state of a raid's last turn.</summary>
static class StoredBattle
{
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
