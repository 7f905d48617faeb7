using Nerith.Master;

namespace Nerith.UI;

/// <summary>
/// A story scene on a map. Other modes of its switch show it as the sign at either end of a map.
/// </summary>
public sealed class ScenarioObject : QuestNode
{
    public const SwitchMode StoryEnd = SwitchMode.PatternE, NextChapter = SwitchMode.PatternF;
    public const SwitchMode PreviousChapter = SwitchMode.PatternG, StoryStart = SwitchMode.PatternH;
    public const SwitchMode EventStart = SwitchMode.PatternI, EventEnd = SwitchMode.PatternJ;

    [Authored] readonly TextEx questNameText = null!;
    [Authored] readonly Text episode = null!;
    [Authored] readonly Text? chapter = null;
    [Authored] readonly Scenode resume = null!;

    public int QuestID { get; private set; }

    /// <summary>The record of the quest; null while that is closed.</summary>
    public Api.Mainquest.Quest? Quest { get; private set; }

    public int JumpChapterID { get; private set; }

    public Observable<ScenarioObject> Click => Button.Clicked.Select(_ => this).TakeUntilDestroy(this);

    /// <param name="episodeNo">The number of the scene within its chapter, from 1.</param>
    public void Set(MMainStoryQuest row, Api.Mainquest.Quest? record, bool isNewQuest, int episodeNo)
    {
        Show(row, record, isNewQuest);
        SetChapter(row.MainStoryChapterId.ToInt(1) - 1);
        SetEpisode(episodeNo);
    }

    public void Set(MEventStoryQuest row, Api.Mainquest.Quest? record, bool isNewQuest)
    {
        Show(row, record, isNewQuest);
        SetChapter(row.EventStoryChapterId.ToInt(1));
        SetEpisode(row.QuestNo);
    }

    public void SetNameText(string name) => questNameText.SetLiteral(name);

    public void SetIcon(int scenarioId)
    {
        if (MasterData.GetMScenario(scenarioId) is { } scenario)
            ShowPlace(scenario.PlaceImageId, scenarioId);
    }

    public void SetChapter(int number) => chapter?.Value = $"{number}";

    public void SetEpisode(int number) => episode.Value = $"{number}";

    public void SetJumpChapterID(int chapterId) => JumpChapterID = chapterId;

    /// <summary>A sign that leads nowhere lets touches through, and doesn't look like a button that is off.</summary>
    public void ButtonInteractable(bool isInteractable) => Button.Interactable = Button.IsTouchable = isInteractable;

    void Show(IStoryQuestColumns row, Api.Mainquest.Quest? record, bool isNewQuest)
    {
        QuestID = row.Id;
        Quest = record;
        SetNameText(row.Name);
        SetIcon(row.ScenarioId);
        resume.ActiveSelf = record is not null && ADV.StoryBookmark.IsHalfRead(row.ScenarioId);
        SetMode(LookOf(record is not null, isNewQuest, record?.IsCleared, record?.IsNew));
    }
}
