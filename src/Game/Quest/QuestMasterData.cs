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

    public void Set(MMainStoryQuest quest, Api.Mainquest.Quest? progress)
    {
        row = quest;
        MainQuest = progress;
    }

    public void Set(MEventStoryQuest quest)
    {
        row = quest;
        MainQuest = null;
    }

    public void Set(MHeroineScenario scenario)
    {
        row = scenario;
        MainQuest = null;
    }

    public void Set(MTowerHierarchy floor)
    {
        row = floor;
        MainQuest = null;
    }

    public void Set(MDungeonQuest quest)
    {
        row = quest;
        MainQuest = null;
    }

    public void Reset()
    {
        row = null;
        MainQuest = null;
    }

    public override string ToString() => row is null ? "null" : $"{row.GetType().Name}:{row}";
}
