using Nerith.Api.DataUserBattle;

namespace Nerith.UI;

public sealed partial class QuestInfoPresenter
{
    /// <summary>A battle quest of the story, an event or a dungeon. The screen is rebuilt from it after a side trip.</summary>
    public sealed class Context
    {
        public Context(MMainStoryQuest row, Api.Mainquest.Quest? quest, IEnumerable<Mission> missions, bool isOpen, bool isClear,
            bool isSkippable) : this(missions, isOpen, isClear, isSkippable)
        {
            QuestId = row.Id;
            QuestName = row.Name;
            QuestNum = row.QuestNo;
            RecommendParam = row.RecommendParam;
            RewardId = row.MainStoryRewardId;
            BattleId = row.BattleId;
            NeedStamina = row.NeedStamina;
            Quest = quest;
            WhatOpens = QuestUtility.WhatOpens(row);
        }

        public Context(MEventStoryQuest row, IEnumerable<Mission> missions, bool isOpen, bool isClear, bool isSkippable)
            : this(missions, isOpen, isClear, isSkippable)
        {
            QuestId = row.Id;
            QuestName = row.Name;
            QuestNum = row.QuestNo;
            RecommendParam = row.RecommendParam;
            RewardId = row.EventStoryRewardId;
            BattleId = row.BattleId;
            NeedStamina = row.NeedStamina;
            EventId = row.EventId;
            WhatOpens = QuestUtility.WhatOpens(row);
        }

        public Context(MDungeonQuest row, IEnumerable<Mission> missions, QuestUtility.DungeonParam dungeonParam, bool isOpen,
            bool isClear, bool isSkippable) : this(missions, isOpen, isClear, isSkippable)
        {
            QuestId = row.Id;
            QuestName = row.Name;
            QuestNum = row.QuestNo;
            RecommendParam = row.RecommendParam;
            RewardId = row.DungeonRewardId;
            BattleId = row.BattleId;
            NeedStamina = row.NeedStamina;
            DungeonParam = dungeonParam;
        }

        Context(IEnumerable<Mission> missions, bool isOpen, bool isClear, bool isSkippable)
        {
            Missions = [.. missions];
            IsOpen = isOpen;
            IsClear = isClear;
            IsSkippable = isSkippable;
        }

        public int QuestId { get; }
        public string QuestName { get; } = "";
        public int QuestNum { get; }
        public int RecommendParam { get; }
        public IReadOnlyList<Mission> Missions { get; }
        public int RewardId { get; }
        public int BattleId { get; }
        public int NeedStamina { get; }

        /// <summary>The id of the event to which the quest belongs; 0 for all other quests.</summary>
        public int EventId { get; }

        /// <summary>Whether it can be started. A closed quest only shows its information.</summary>
        public bool IsOpen { get; }

        /// <summary>What a closed quest says instead of its button.</summary>
        public string WhatOpens { get; } = Word.QUEST_LOCKED;

        public bool IsClear { get; }

        /// <summary>Whether all missions are cleared.</summary>
        public bool IsSkippable { get; }

        /// <summary>The player's record of a quest of the main story; null for all others.</summary>
        public Api.Mainquest.Quest? Quest { get; }

        public QuestUtility.DungeonParam? DungeonParam { get; }
        public QuestUtility.QuestContextActions Actions { get; } = new();
        public Restore Restore { get; } = new();

        /// <summary>How many tries are left today in a dungeon; −1 for other quests, which have no limit.</summary>
        public int RemainChallengeNum => DungeonParam?.RemainChallengeNum ?? -1;

        public int RemainRecoveryTimes => DungeonParam?.RemainRecoveryTimes ?? -1;
    }

    /// <summary>The dialogs that open again, once, after a side trip.</summary>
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
