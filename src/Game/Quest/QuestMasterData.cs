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

    /// <summary>The player's record of a quest of the main story, as it was at the start.</summary>
    public Api.Mainquest.Quest? MainQuest { get; private set; }

    public void Set(MMainStoryQuest quest, Api.Mainquest.Quest? progress) => Keep(quest, progress);

    public void Set(MEventStoryQuest quest) => Keep(quest);

    public void Set(MHeroineScenario scenario) => Keep(scenario);

    public void Set(MTowerHierarchy floor) => Keep(floor);

    public void Set(MDungeonQuest quest) => Keep(quest);

    public void Reset() => Keep(null);

    public override string ToString() => row is null ? "null" : $"{row.GetType().Name}:{row}";

    void Keep(object? quest, Api.Mainquest.Quest? progress = null)
    {
        row = quest;
        MainQuest = progress;
    }
}
