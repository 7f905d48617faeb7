namespace Nerith.UI;

public sealed partial class QuestEnemyPresenter
{
    /// <summary>The battle that the party prepares for. The screen is rebuilt from it after a side trip.</summary>
    public sealed record Context : QuestContext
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

        /// <summary>Copies what the information screen knows, and shares its <see cref="QuestContext.Actions"/>.</summary>
        public Context(QuestInfoPresenter.Context info) : base(info)
        {
            IsAutomatable = info.IsSkippable;
            InfoContext = info;
            Restore = info.Restore.EnemyRestore ?? new();
            if (DungeonParam is not null)
                Actions.UpdateDungeonParam = DungeonParam.UpdateParam;
        }

        public bool IsAutomatable { get; }
        public bool IsSkippable => IsAutomatable;

        /// <summary>Starts the battle in place of <see cref="QuestUtility.CoStartQuest"/>.</summary>
        public Action? OnStartQuest { get; }

        public Restore Restore { get; } = new();

        /// <summary>The context of the information screen below, if there is one.</summary>
        public QuestInfoPresenter.Context? InfoContext { get; }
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
