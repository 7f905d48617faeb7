namespace Nerith.UI;

/// <summary>The quests of the main story in one difficulty, with the player's records. A quest with a record is open.</summary>
public sealed class StoryMap(IReadOnlyList<Api.Mainquest.Quest> records, bool isHard)
{
    public IReadOnlyList<Api.Mainquest.Quest> Records => records;

    public bool IsHard => isHard;

    /// <summary>
    /// The number of a chapter as players read it. It is one less than the id, as the prologue is case 00.
    /// </summary>
    public static string CaseNumber(int chapterId) => $"{chapterId - 1:D2}";

    /// <summary>The name of a chapter without the number before the full stop.</summary>
    public static string TitleOf(MMainStoryChapter chapter) =>
        chapter.Name.Split('.') is [_, var title, ..] ? title : chapter.Name;

    /// <summary>The latest chapter of which the player has a record; 0 without any record.</summary>
    public static int LatestChapter(IEnumerable<Api.Mainquest.Quest> records) => records.Select(ChapterOf).DefaultIfEmpty().Max();

    public bool IsOpen(int chapterId) => chapterId > 0 && records.Any(record => ChapterOf(record) == chapterId);

    /// <summary>Whether a quest of the chapter has been cleared.</summary>
    public bool IsBegun(int chapterId) => QuestsOf(chapterId).Exists(IsCleared);

    public bool IsComplete(int chapterId) => QuestsOf(chapterId).TrueForAll(IsCleared);

    public Api.Mainquest.Quest? RecordOf(int questId) => records.FirstOrDefault(record => record.QuestId == questId);

    /// <summary>The quests of a chapter, in the order in which they are played.</summary>
    public List<MMainStoryQuest> QuestsOf(int chapterId) =>
        [.. MasterData.Tables.Story().Quests
            .Where(row => row.IsHard == (isHard ? 1 : 0) && row.MainStoryChapterId.ToInt(0) == chapterId)];

    /// <summary>The first open quest that is not cleared, else the last open battle. Null if nothing is open.</summary>
    public MMainStoryQuest? NextOf(int chapterId)
    {
        var open = QuestsOf(chapterId).FindAll(row => RecordOf(row.Id) is not null);
        return open.Find(row => RecordOf(row.Id)!.IsCleared == 0) ?? open.FindLast(static row => row.BattleId != 0);
    }

    /// <summary>Behind the last chapter nothing follows. Who has read it to its end is seen off as the valley does it.</summary>
    public IDisposable TellOfTheEnd() => MasterData.GetMMainStoryQuestAll().Any(row => row.IsLast == 1 && IsCleared(row))
        ? Dialog.ShowNotice(Word.STORY_FAREWELL_TITLE, Word.STORY_FAREWELL)
        : Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, Word.QUEST_UNRELEASE_CASE);

    bool IsCleared(MMainStoryQuest row) => RecordOf(row.Id) is { IsCleared: > 0 };

    static int ChapterOf(Api.Mainquest.Quest record) =>
        MasterData.GetMMainStoryQuest(record.QuestId)?.MainStoryChapterId.ToInt(0) ?? 0;
}
