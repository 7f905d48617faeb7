namespace Nerith.Makers.Shows;

/// <summary>A line of a script with its parameters filled in: plain words, and options such as <c>for=.4</c>.</summary>
public sealed class ScriptLine(TextLine line, string[] words, IReadOnlyDictionary<string, string> values)
{
    readonly Dictionary<string, string> options =
        words.Select(word => word.Split('=', 2)).Where(pair => pair.Length == 2).ToDictionary(pair => pair[0], pair => pair[1]);

    readonly HashSet<string> asked = [];

    /// <summary>The line of the authored file.</summary>
    public TextLine Source => line;

    public string[] Words { get; } = [.. words.Where(word => !word.Contains('='))];

    /// <summary>The values of parameters at this line, from figure, element, show and piece.</summary>
    public IReadOnlyDictionary<string, string> Values => values;

    public string? this[string option]
    {
        get
        {
            asked.Add(option);
            return options.GetValueOrDefault(option);
        }
    }

    public float? Number(string option) => this[option]?.ToNumber();

    /// <summary>Numbers with commas between them, as a template writes them.</summary>
    public string? Vector(string option) => this[option] is { } text ? VectorOf(text) : null;

    public static string VectorOf(string text) => text.Split(',').Select(Wording.ToNumber).ToList() is [_, _, _]
        ? text.Replace(',', ' ')
        : throw new FormatException($"\"{text}\" is not x,y,z");

    /// <summary>Reads the line; an option that the reader has not asked for is a fault.</summary>
    public void Read(Action read) => line.Try(() =>
    {
        read();
        if (options.Keys.FirstOrDefault(option => !asked.Contains(option)) is { } stray)
            throw new FormatException($"\"{stray}\" is not an option here; there are {string.Join(", ", asked)}");
    });
}
