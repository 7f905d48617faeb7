using Nerith.Api.DataUserBattle;
using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.UI;

public sealed partial class QuestInfoPresenter
{
    /// <summary>A battle quest of the story, an event or a dungeon. It outlives the screen, which is rebuilt from it.</summary>
    public sealed class Context
    {
        public Context(MMainStoryQuest row, Progress? quest, IEnumerable<Mission> missions, bool isOpen, bool isClear,
            bool isSkippable) : this(missions, isOpen, isClear, isSkippable)
        {
            (QuestId, QuestName, QuestNum, RecommendParam) = (row.Id, row.Name, row.QuestNo, row.RecommendParam);
            (RewardId, BattleId, NeedStamina, Quest) = (row.MainStoryRewardId, row.BattleId, row.NeedStamina, quest);
        }

        public Context(MEventStoryQuest row, IEnumerable<Mission> missions, bool isOpen, bool isClear, bool isSkippable)
            : this(missions, isOpen, isClear, isSkippable)
        {
            (QuestId, QuestName, QuestNum, RecommendParam) = (row.Id, row.Name, row.QuestNo, row.RecommendParam);
            (RewardId, BattleId, NeedStamina, EventId) = (row.EventStoryRewardId, row.BattleId, row.NeedStamina, row.EventId);
        }

        public Context(MDungeonQuest row, IEnumerable<Mission> missions, QuestUtility.DungeonParam dungeonParam, bool isOpen,
            bool isClear, bool isSkippable) : this(missions, isOpen, isClear, isSkippable)
        {
            (QuestId, QuestName, QuestNum, RecommendParam) = (row.Id, row.Name, row.QuestNo, row.RecommendParam);
            (RewardId, BattleId, NeedStamina, DungeonParam) = (row.DungeonRewardId, row.BattleId, row.NeedStamina, dungeonParam);
        }

        Context(IEnumerable<Mission> missions, bool isOpen, bool isClear, bool isSkippable) =>
            (Missions, IsOpen, IsClear, IsSkippable) = ([.. missions], isOpen, isClear, isSkippable);

        public int QuestId { get; }
        public string QuestName { get; } = "";
        public int QuestNum { get; }
        public int RecommendParam { get; }
        public IReadOnlyList<Mission> Missions { get; }
        public int RewardId { get; }
        public int BattleId { get; }
        public int NeedStamina { get; }

        /// <summary>0 outside events.</summary>
        public int EventId { get; }

        /// <summary>A quest that is not open yet shows all that it holds, but can't be started.</summary>
        public bool IsOpen { get; }

        public bool IsClear { get; }

        /// <summary>All its missions are met.</summary>
        public bool IsSkippable { get; }

        /// <summary>Only quests of the main story bring their record.</summary>
        public Progress? Quest { get; }

        public QuestUtility.DungeonParam? DungeonParam { get; }
        public QuestUtility.QuestContextActions Actions { get; } = new();
        public Restore Restore { get; } = new();

        /// <summary>-1 outside dungeons, where there is no limit.</summary>
        public int RemainChallengeNum => DungeonParam?.RemainChallengeNum ?? -1;

        public int RemainRecoveryTimes => DungeonParam?.RemainRecoveryTimes ?? -1;
    }

    /// <summary>What opens again, once, when the screen comes back from a side trip.</summary>
    public sealed class Restore
    {
        public bool IsOpenQuestEnemyView { get; set; }
        public bool IsOpenDungeonRecoverDialog { get; set; }
        public QuestEnemyPresenter.Restore? EnemyRestore { get; set; }

        public void Init()
        {
            IsOpenQuestEnemyView = false;
            IsOpenDungeonRecoverDialog = false;
            EnemyRestore = null;
        }
    }
}
