using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.Makers.Screenplays;

/// <summary>Collects the rows and labels of a scenario, and writes them as JSON.</summary>
sealed class Script(TextLine heading)
{
    static readonly JsonSerializerOptions readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly List<(Row Row, TextLine Origin)> rows = [];
    readonly Dictionary<string, int> labels = [];
    readonly List<(Row Row, string Label, TextLine Origin)> jumps = [];

    /// <summary>The number of the scenario.</summary>
    public int Number { get; } = int.Parse(heading.Words[1]);

    /// <summary>The line of the screenplay that new rows come from.</summary>
    public TextLine Line { get; set; } = heading;

    /// <summary>The number that the next row gets.</summary>
    public int Next => rows.Count;

    public Row Add(Row row)
    {
        rows.Add((row, Line));
        return row;
    }

    public Row Add(string command, params object[] parameters) => Add(new Row(command, parameters));

    public void Wait(float seconds) => Add("WAIT", Row.Frames(seconds));

    public void Label(string name)
    {
        Add("TAG", name);
        if (!labels.TryAdd(name, Next))
            throw new FormatException($"the label \"{name}\" is there already");
    }

    /// <summary>Adds a row that leads to a label, which may be set further down.</summary>
    public void Add(Row row, string label) => jumps.Add((Add(row), label, Line));

    /// <summary>A row to a line, for whoever has to look into the result.</summary>
    public string ToJson()
    {
        foreach (var (row, label, origin) in jumps)
            row.Targets = [origin.Try(() => labels.Named(label, "label"))];
        return $"[\n{string.Join(",\n", rows.Select(entry => entry.Row.ToJson(entry.Origin).ToJsonString(readable)))}\n]\n";
    }
}
