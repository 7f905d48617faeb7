namespace Nerith.UI;

public sealed partial class QuestEnemyPresenter
{
    /// <summary>The battle that the party prepares for. The screen is rebuilt from it after a side trip.</summary>
    public sealed class Context
    {
        public Context(MRaidBattle raid, int needStamina, int eventId)
        {
            QuestName = raid.Name;
            RecommendParam = raid.RecommendParam;
            BattleId = raid.Id;
            NeedStamina = needStamina;
            EventId = eventId;
        }

        public Context(TowerFloorData floor, bool isClear, Action onStartQuest)
        {
            QuestId = floor.ID;
            QuestName = floor.Name;
            QuestNum = floor.Floor;
            RecommendParam = floor.Recommand;
            BattleId = floor.Floor;
            RewardId = floor.RewardID;
            NeedStamina = floor.NeedStamina;
            IsClear = isClear;
            OnStartQuest = onStartQuest;
        }

        public Context(QuestInfoPresenter.Context info)
        {
            QuestId = info.QuestId;
            QuestName = info.QuestName;
            QuestNum = info.QuestNum;
            RecommendParam = info.RecommendParam;
            BattleId = info.BattleId;
            RewardId = info.RewardId;
            NeedStamina = info.NeedStamina;
            EventId = info.EventId;
            IsClear = info.IsClear;
            IsAutomatable = info.IsSkippable;
            Quest = info.Quest;
            DungeonParam = info.DungeonParam;
            InfoContext = info;
            Actions = info.Actions;
            Restore = info.Restore.EnemyRestore ?? new();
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

        public Api.Mainquest.Quest? Quest { get; }
        public QuestUtility.QuestContextActions Actions { get; } = new();

        /// <summary>Starts the battle in place of <see cref="QuestUtility.CoStartQuest"/>.</summary>
        public Action? OnStartQuest { get; }

        public QuestUtility.DungeonParam? DungeonParam { get; }
        public Restore Restore { get; } = new();

        /// <summary>The context of the information screen below, if there is one.</summary>
        public QuestInfoPresenter.Context? InfoContext { get; }

        /// <summary>How many tries are left today in a dungeon; −1 for other quests, which have no limit.</summary>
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
