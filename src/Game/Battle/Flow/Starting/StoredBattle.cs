namespace Nerith.Battle;

/// <summary>
/// The battle that was chosen or is being fought, as the device keeps it: for the battle's scene, and so that a battle can go
/// on after the game was closed.
/// </summary>
static class StoredBattle
{
    /// <summary>A battle row, a tower floor or the player's raid; 0 for matches.</summary>
    public static int Id => Resume.BattleId.Value;

    public static BattleType Type => (BattleType)Resume.BattleType.Value;

    /// <summary>Whether the next battle is one that the server has kept.</summary>
    public static bool IsResumed
    {
        get => Resume.IsRetry.Value == 1;
        set => Resume.IsRetry.Value = value ? 1 : 0;
    }

    /// <summary>
    /// The quest and its missions from the map, and the state of a raid's last turn. Null if nothing readable is stored.
    /// </summary>
    public static BattleData? Data => Resume.BattleData.Value.ToBattleData();

    static ResumeSettings Resume => ResumeSettings.Instance;

    public static void Choose(BattleType type, int id)
    {
        Resume.BattleType.Value = (int)type;
        Resume.BattleId.Value = id;
    }

    /// <summary>Keeps what the map knows of the chosen battle. Null deletes what was kept of another.</summary>
    public static void Describe(BattleData? data) => Resume.BattleData.Value = data?.ToJson() ?? "";

    /// <summary>Stores a battle, so that it can be resumed if the game ends before the battle does.</summary>
    public static void Save(BattleData data)
    {
        Describe(data);
        Resume.SaveToPlayerPrefs();
    }

    /// <summary>
    /// Resets the stored battle, because the server has closed it. While a quest repeats by itself, the record is kept.
    /// </summary>
    public static void Reset()
    {
        IsResumed = false;
        UnseenVictory.Forget();
        StoredMoves.Delete();
        if (QuestUtility.IsRepeating)
            return;
        var stored = Data;
        stored?.ResetBattleData();
        Describe(stored);
        Resume.SaveToPlayerPrefs();
    }
}
