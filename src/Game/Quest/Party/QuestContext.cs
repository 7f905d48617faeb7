using Nerith.Master;

namespace Nerith.UI;

/// <summary>What the screens between a map and a battle all know of the quest.</summary>
public abstract record QuestContext
{
    protected QuestContext() { }

    protected QuestContext(IQuestColumns row)
    {
        QuestId = row.Id;
        QuestName = row.Name;
        QuestNum = row.QuestNo;
        RecommendParam = row.RecommendParam;
        BattleId = row.BattleId;
        RewardId = row.FirstRewardId;
        NeedStamina = row.NeedStamina;
    }

    /// <summary>The id of the quest's or the floor's row; -1 for a raid.</summary>
    public int QuestId { get; protected init; } = -1;

    public string QuestName { get; protected init; } = "";
    public int QuestNum { get; protected init; } = -1;
    public int RecommendParam { get; protected init; }

    /// <summary>The id of a battle's or a raid battle's row; in the tower, the number of the floor.</summary>
    public int BattleId { get; protected init; }

    public int RewardId { get; protected init; }
    public int NeedStamina { get; protected init; }

    /// <summary>The event to which the quest belongs, and whose bonuses count; 0 for none.</summary>
    public int EventId { get; protected init; }

    public bool IsClear { get; protected init; }

    /// <summary>The player's record of a quest of the main story; null for all others.</summary>
    public Api.Mainquest.Quest? Quest { get; protected init; }

    public QuestUtility.DungeonParam? DungeonParam { get; protected init; }
    public QuestUtility.QuestContextActions Actions { get; } = new();

    /// <summary>How many tries are left today in a dungeon; −1 for other quests, which have no limit.</summary>
    public int RemainChallengeNum => DungeonParam?.RemainChallengeNum ?? -1;

    public int RemainRecoveryTimes => DungeonParam?.RemainRecoveryTimes ?? -1;
}
