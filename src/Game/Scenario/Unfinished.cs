using Nerith.Date;

namespace Nerith.ADV;

/// <summary>What the player was reading when the game was closed, for the marks on the way back there.</summary>
static class Unfinished
{
    public static bool IsInMainStory => MasterData.GetMMainStoryQuestAll().Any(static row => IsHalfRead(row.ScenarioId));

    /// <summary>In the main story or in a story event that is still running.</summary>
    public static bool IsInQuests => StoryBookmark.ExistsAny && (IsInMainStory
        || IsInEvent(QuestUtility.GetOpenEventIdFromEventType(eEventTypes.MarathonA))
        || IsInEvent(QuestUtility.GetOpenEventIdFromEventType(eEventTypes.MarathonB)));

    public static bool IsWithHeroines => IsOuting || MasterData.GetMHeroineAll().Any(static heroine => IsStoryOf(heroine.Id));

    public static int? OutingHeroineId =>
        MasterData.GetMHeroineAll().FirstOrDefault(static heroine => IsOutingWith(heroine.Id))?.Id;

    public static bool IsInChapter(int chapterId) => MasterData.GetMMainStoryQuestAll()
        .Any(row => IsHalfRead(row.ScenarioId) && row.MainStoryChapterId.ToInt(0) == chapterId);

    public static bool IsInEvent(int eventId) =>
        MasterData.GetMEventStoryQuestAll().Any(row => row.EventId == eventId && IsHalfRead(row.ScenarioId));

    public static bool IsStoryOf(int heroineId) =>
        MasterData.GetMHeroineScenarioAll().Any(row => row.HeroineId == heroineId && IsHalfRead(row.ScenarioNo));

    public static bool IsOuting => OutingHeroineId is not null;

    /// <summary>The ticket is spent as soon as the story of the way there begins.</summary>
    public static bool IsOutingWith(int heroineId) => MasterData.GetMDatingAll().Any(row => row.HeroineId == heroineId
        && (DateDataUtility.IsUnderWay(row.Id) || StoryBookmark.Exists(row.OpeningScenarioId)));

    static bool IsHalfRead(int scenarioId) => scenarioId != 0 && StoryBookmark.IsHalfRead(scenarioId);
}
