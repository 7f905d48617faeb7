using Nerith.Quests;
using static Nerith.UI.QuestCaseSelectView;

namespace Nerith.UI;

/// <summary>The list of chapters. The story's map shows the one that is chosen.</summary>
public sealed class QuestCaseSelectPresenter : UIPresenter<QuestSelectPresenter.Context>
{
    [Authored] readonly QuestCaseSelectView view = null!;

    StoryMap normal = null!;

    /// <summary>
    /// The chapters that are open with a record of these quests, and the next one. One quest of a chapter opens it.
    /// </summary>
    public static List<(int ChapterId, SwitchMode Mode)> CasesOf(IEnumerable<int> questIds)
    {
        var known = questIds.ToHashSet();
        var chapters = MasterData.GetMMainStoryQuestAll().GroupBy(ChapterOf).OrderBy(static chapter => chapter.Key).ToList();
        var reached = chapters.Where(chapter => chapter.Any(row => known.Contains(row.Id)))
            .Select(static chapter => chapter.Key).ToList();
        var next = chapters.Find(chapter => chapter.Key > reached.LastOrDefault())?.Key ?? NoChapter;
        var mode = next == NoChapter || IsUnrelease(next) ? Unreleased : Locked;
        return [.. reached.Select(static id => (id, Reached)), (next, mode)];
    }

    protected override void OnAwake(QuestSelectPresenter.Context data)
    {
        normal = new(data.NormalQuestList, isHard: false);
        var progress = QuestKind.MainStory.ShowsHardQuests ? data.HardQuestList : data.NormalQuestList;
        view.CreateList(CasesOf(progress.Select(static quest => quest.QuestId)), ButtonAction);
    }

    static int ChapterOf(MMainStoryQuest row) => row.MainStoryChapterId.ToInt(0);

    static bool IsUnrelease(int chapterId) =>
        MasterData.GetMMainStoryQuestAll().FirstOrDefault(static row => row.IsLast == 1) is { } last && chapterId > ChapterOf(last);

    void ButtonAction(int chapterId, SwitchMode mode)
    {
        if (mode != Reached)
        {
            var notice = mode == Unreleased
                ? normal.TellOfTheEnd()
                : Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, Word.QUEST_LOCKED_CASE);
            notice.AddTo(this);
            return;
        }
        QuestKind.MainStory.Chapter = chapterId;
        view.Close();
    }
}
