using Nerith.Api.DataUserBattle;
using Nerith.Master;

namespace Nerith.UI;

public sealed partial class QuestInfoPresenter
{
    /// <summary>A battle quest of the story, an event or a dungeon. The screen is rebuilt from it after a side trip.</summary>
    public sealed record Context : QuestContext
    {
        public Context(MMainStoryQuest row, Api.Mainquest.Quest? quest, IEnumerable<Mission> missions, bool isOpen, bool isClear,
            bool isSkippable) : this((IQuestColumns)row, missions, isOpen, isClear, isSkippable)
        {
            Quest = quest;
            WhatOpens = QuestUtility.WhatOpens(row);
        }

        public Context(MEventStoryQuest row, IEnumerable<Mission> missions, bool isOpen, bool isClear, bool isSkippable)
            : this((IQuestColumns)row, missions, isOpen, isClear, isSkippable)
        {
            EventId = row.EventId;
            WhatOpens = QuestUtility.WhatOpens(row);
        }

        public Context(MDungeonQuest row, IEnumerable<Mission> missions, QuestUtility.DungeonParam dungeonParam, bool isOpen,
            bool isClear, bool isSkippable) : this(row, missions, isOpen, isClear, isSkippable) =>
            DungeonParam = dungeonParam;

        Context(IQuestColumns row, IEnumerable<Mission> missions, bool isOpen, bool isClear, bool isSkippable) : base(row)
        {
            Missions = [.. missions];
            IsOpen = isOpen;
            IsClear = isClear;
            IsSkippable = isSkippable;
        }

        public IReadOnlyList<Mission> Missions { get; }

        /// <summary>Whether it can be started. A closed quest only shows its information.</summary>
        public bool IsOpen { get; }

        /// <summary>What a closed quest says instead of its button.</summary>
        public string WhatOpens { get; } = Word.QUEST_LOCKED;

        /// <summary>Whether all missions are cleared.</summary>
        public bool IsSkippable { get; }

        public Restore Restore { get; } = new();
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
