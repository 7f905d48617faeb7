namespace Nerith.Rules;

/// <summary>
/// The order in which the main story is played. It follows from the quests that each quest opens, not from ids, so that
/// a quest can be inserted anywhere under any free id. All code that needs the next, the last or an earlier quest takes
/// it from here.
/// </summary>
public sealed class StoryOrder
{
    readonly Dictionary<int, MMainStoryQuest> byId;
    readonly ILookup<int, MMainStoryQuest> openers;

    public StoryOrder(IReadOnlyList<MMainStoryQuest> rows)
    {
        byId = rows.ToDictionary(static row => row.Id);
        openers = rows.SelectMany(static row => row.NextOpenQuestIdsArray, static (opener, opened) => (opener, opened))
            .ToLookup(static link => link.opened, static link => link.opener);
        Quests = [.. Linked(rows).OrderBy(ChapterOf).ThenBy(static row => row.IsHard)];
    }

    /// <summary>
    /// Chapter by chapter: first the normal quests, each after the one that opens it, then the hard ones in the same
    /// way.
    /// </summary>
    public IReadOnlyList<MMainStoryQuest> Quests { get; }

    /// <summary>
    /// This quest opens as soon as any one of these is cleared. The first quest of the story has none.
    /// </summary>
    public IEnumerable<MMainStoryQuest> OpenersOf(MMainStoryQuest quest) => openers[quest.Id];

    /// <summary>
    /// The quests that can only be reached through this one: the rest of the story, or for a hard quest the rest of the
    /// hard quests in its chapter.
    /// </summary>
    public IEnumerable<MMainStoryQuest> Behind(MMainStoryQuest quest) => Quests.SkipWhile(other => other != quest).Skip(1)
        .Where(other => other.IsHard == quest.IsHard && (quest.IsHard == 0 || ChapterOf(other) == ChapterOf(quest)));

    static int ChapterOf(MMainStoryQuest row) => int.TryParse(row.MainStoryChapterId, out var chapter) ? chapter : 0;

    /// <summary>
    /// Each quest stands right before the first one that it opens. Quests that open nothing stay in ascending id.
    /// </summary>
    List<MMainStoryQuest> Linked(IReadOnlyList<MMainStoryQuest> rows)
    {
        var placed = new HashSet<int>();
        var order = new List<MMainStoryQuest>();
        var starts = rows.Where(row => !openers.Contains(row.Id));
        // All rows once more, so that even those that only open each other have an index.
        foreach (var start in starts.Concat(rows))
        {
            var waiting = new Stack<int>([start.Id]);
            while (waiting.TryPop(out var id))
            {
                if (!byId.TryGetValue(id, out var row) || !placed.Add(id))
                    continue;
                order.Add(row);
                foreach (var next in row.NextOpenQuestIdsArray.Reverse())
                    waiting.Push(next);
            }
        }
        return order;
    }
}

/// <summary>Finds the order of the main story.</summary>
public static class StoryOrderExtensions
{
    /// <summary>The main story in the order in which it is played.</summary>
    public static StoryOrder Story(this MasterTables master) =>
        master.Derive(static tables => new StoryOrder(tables.Rows<MMainStoryQuest>()));
}
