using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.UI;

public sealed partial class QuestEnemyPresenter
{
    /// <summary>The battle that the party is about to go into. It outlives the screen, which is rebuilt from it.</summary>
    public sealed class Context
    {
        public Context(MRaidBattle raid, int needStamina, int eventId)
        {
            (QuestName, RecommendParam, BattleId) = (raid.Name, raid.RecommendParam, raid.Id);
            (NeedStamina, EventId) = (needStamina, eventId);
        }

        public Context(TowerFloorData floor, bool isClear, Action onStartQuest)
        {
            (QuestId, QuestName, QuestNum, RecommendParam) = (floor.ID, floor.Name, floor.Floor, floor.Recommand);
            (BattleId, RewardId, NeedStamina) = (floor.Floor, floor.RewardID, floor.NeedStamina);
            (IsClear, OnStartQuest) = (isClear, onStartQuest);
        }

        public Context(QuestInfoPresenter.Context info)
        {
            (QuestId, QuestName, QuestNum, RecommendParam) = (info.QuestId, info.QuestName, info.QuestNum, info.RecommendParam);
            (BattleId, RewardId, NeedStamina, EventId) = (info.BattleId, info.RewardId, info.NeedStamina, info.EventId);
            (IsClear, IsAutomatable, Quest, DungeonParam) = (info.IsClear, info.IsSkippable, info.Quest, info.DungeonParam);
            (InfoContext, Actions, Restore) = (info, info.Actions, info.Restore.EnemyRestore ?? new());
            if (DungeonParam is not null)
                Actions.UpdateDungeonParam = DungeonParam.UpdateParam;
        }

        /// <summary>The id of the quest's or the floor's row; -1 for a raid.</summary>
        public int QuestId { get; } = -1;

        public string QuestName { get; }
        public int QuestNum { get; } = -1;
        public int RecommendParam { get; }

        /// <summary>The id of a battle's or a raid battle's row; in the tower, the number of the floor.</summary>
        public int BattleId { get; }

        public int RewardId { get; }
        public bool IsClear { get; }
        public bool IsAutomatable { get; }
        public bool IsSkippable => IsAutomatable;
        public int NeedStamina { get; }

        /// <summary>The event whose bonuses count; 0 for none.</summary>
        public int EventId { get; }

        public Progress? Quest { get; }
        public QuestUtility.QuestContextActions Actions { get; } = new();

        /// <summary>Starts the battle in place of <see cref="QuestUtility.CoStartQuest"/>.</summary>
        public Action? OnStartQuest { get; }

        public QuestUtility.DungeonParam? DungeonParam { get; }
        public Restore Restore { get; } = new();

        /// <summary>That of the information screen which lies under this one, if any does.</summary>
        public QuestInfoPresenter.Context? InfoContext { get; }

        /// <summary>-1 outside dungeons, where there is no limit.</summary>
        public int RemainChallengeNum => DungeonParam?.RemainChallengeNum ?? -1;

        public int RemainRecoveryTimes => DungeonParam?.RemainRecoveryTimes ?? -1;
    }

    /// <summary>Which dialog opens again when the screen comes back from a side trip.</summary>
    public sealed class Restore
    {
        public bool IsOpenSkipDialog { get; set; }
        public bool IsOpenRecoverDungeonDialog { get; set; }
        public bool IsOpenRecoverStaminaDialog { get; set; }

        public void Init() => IsOpenSkipDialog = IsOpenRecoverDungeonDialog = IsOpenRecoverStaminaDialog = false;
    }
}
