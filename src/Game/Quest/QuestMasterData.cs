namespace Nerith.General;

/// <summary>The row of the quest that is being played, whatever its kind.</summary>
public sealed class QuestMasterData
{
    object? row;

    public MMainStoryQuest? MMainStoryQuest => row as MMainStoryQuest;
    public MEventStoryQuest? MEventStoryQuest => row as MEventStoryQuest;
    public MHeroineScenario? MHeroineScenario => row as MHeroineScenario;
    public MTowerHierarchy? MTowerHierarchy => row as MTowerHierarchy;
    public MDungeonQuest? MDungeonQuest => row as MDungeonQuest;

    /// <summary>How far the player had come with a quest of the main story when it began.</summary>
    public Api.Mainquest.Quest? MainQuest { get; private set; }

    public void Set(MMainStoryQuest quest, Api.Mainquest.Quest? progress) => (row, MainQuest) = (quest, progress);

    public void Set(MEventStoryQuest quest) => (row, MainQuest) = (quest, null);

    public void Set(MHeroineScenario scenario) => (row, MainQuest) = (scenario, null);

    public void Set(MTowerHierarchy floor) => (row, MainQuest) = (floor, null);

    public void Set(MDungeonQuest quest) => (row, MainQuest) = (quest, null);

    public void Reset() => (row, MainQuest) = (null, null);

    public override string ToString() => row is null ? "null" : $"{row.GetType().Name}:{row}";
}
