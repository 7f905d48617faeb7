using Google.Protobuf.Collections;

namespace Nerith.Master;

/// <summary>The columns that the rows of all quests with a place on a map share, whatever their kind.</summary>
public interface IQuestColumns
{
    int Id { get; }
    string Name { get; }

    /// <summary>The number that the map shows.</summary>
    int QuestNo { get; }

    /// <summary>0 for a quest that only tells its story.</summary>
    int BattleId { get; }

    int NeedStamina { get; }
    int RecommendParam { get; }

    /// <summary>The row of what the first clear brings. In each table this column has a name of its own.</summary>
    int FirstRewardId { get; }
}

/// <summary>A quest of the main story or of an event, which may also tell a story.</summary>
public interface IStoryQuestColumns : IQuestColumns
{
    /// <summary>0 for a quest without a story.</summary>
    int ScenarioId { get; }

    int RewardTierXp { get; }
    int IsLast { get; }
    RepeatedField<int> NextOpenQuestIdsArray { get; }
}

public sealed partial class MasterData0
{
    public static partial class Types
    {
        public sealed partial class MMainStoryQuest : IStoryQuestColumns
        {
            int IQuestColumns.FirstRewardId => MainStoryRewardId;
        }
    }
}

public sealed partial class MasterData2
{
    public static partial class Types
    {
        public sealed partial class MEventStoryQuest : IStoryQuestColumns
        {
            int IQuestColumns.FirstRewardId => EventStoryRewardId;
        }

        public sealed partial class MDungeonQuest : IQuestColumns
        {
            int IQuestColumns.FirstRewardId => DungeonRewardId;
        }
    }
}
