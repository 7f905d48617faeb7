/*
 * Keeps one entry per chosen answer, with its index and count, and converts the list to and from
 * JSON. Choices and merged counts pass through the private Add, which raises a known entry or
 * appends a new one. The list order is therefore data: Check treats the first entry as the first
 * choice, so the list must not be sorted.
 */
using System.Text.Json;

namespace Nerith.Migrate;

/// <summary>Counts how often each answer to a question was chosen, in the order of the first choices.</summary>
public sealed class History
{
    public enum Status { NotSelected, Selected, FirstSelect, MostSelected }

    public History(int index) => Add(index);

    public History(string json) => Parse(json);

    public List<Content> Contents { get; private set; } = [];

    public void Add(int index) => Add(index, 1);

    /// <summary>Reads the counts from JSON. Invalid texts are logged and ignored.</summary>
    public void Parse(string json) => Contents = Read(json) ?? Contents;

    public string ToJson() => JsonSerializer.Serialize(Contents);

    /// <summary>
    /// Adds the counts to the present ones; new answers go to the end, so an existing first choice
    /// stays first.
    /// </summary>
    public void Merge(string json) => Read(json)?.ForEach(content => Add(content.Index, content.Count));

    public int GetCount(int index) => Find(index)?.Count ?? 0;

    /// <summary>
    /// The first choice takes precedence over the highest count, and ties share MostSelected. With
    /// counts 1, 3, 3 in list order, the results are FirstSelect, MostSelected, MostSelected.
    /// </summary>
    public Status Check(int index) => Find(index) switch
    {
        null => Status.NotSelected,
        var found when found == Contents[0] => Status.FirstSelect,
        var found when found.Count == Contents.Max(static content => content.Count) => Status.MostSelected,
        _ => Status.Selected,
    };

    static List<Content>? Read(string json)
    {
        try
        {
            // OfType drops null entries, so Find and Check can rely on real objects. The text
            // "null" gives null without a log entry.
            return JsonSerializer.Deserialize<List<Content?>>(json)?.OfType<Content>().ToList();
        }
        catch (JsonException)
        {
            Log.Error("SelectionHistory:Parse");
            return null;
        }
    }

    Content? Find(int index) => Contents.Find(content => content.Index == index);

    void Add(int index, int count)
    {
        if (Find(index) is { } known)
            known.Count += count;
        else
            Contents.Add(new() { Index = index, Count = count });
    }

    public sealed class Content
    {
        /// <summary>
        /// An entry whose JSON lacks an index keeps -1, so it is not mistaken for answer 0.
        /// </summary>
        public int Index { get; set; } = -1;
        public int Count { get; set; }
    }
}

/// <summary>The histories of several questions, by their keys.</summary>
public sealed class HistoryList : Dictionary<string, History>;

public sealed record ScenarioFinishResponse;

public static class SceneUtil
{
    public static string GetCurrentScene() => Scenes.Active.Name;
}
