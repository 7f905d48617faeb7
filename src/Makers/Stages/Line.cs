using System.Numerics;

namespace Nerith.Makers.Stages;

/// <summary>One line of a stage or of the kit: plain words, then values as <c>name=1,2,3</c>.</summary>
sealed class Line
{
    readonly TextLine text;
    /// <summary>The values that somebody has asked for. A seed only counts where a line isn't within a part.</summary>
    readonly HashSet<string> asked = ["seed"];

    Line(TextLine text)
    {
        this.text = text;
        Words = [.. text.Words.Where(word => !word.Contains('='))];
        foreach (var pair in text.Words.Select(word => word.Split('=')).Where(pair => pair.Length > 1))
            Values[pair[0]] = pair[1];
    }

    public string[] Words { get; }

    public Dictionary<string, string> Values { get; } = [];

    /// <summary>The indented lines below it.</summary>
    public List<Line> Body { get; } = [];

    /// <summary>The names of the values that nobody has asked for.</summary>
    public IEnumerable<string> Unread
    {
        get
        {
            lock (asked)
                return [.. Values.Keys.Except(asked)];
        }
    }

    public static List<Line> ReadAll(string file)
    {
        var lines = new List<Line>();
        foreach (var text in TextLine.Read(file))
            (text.Indent > 0 && lines.Count > 0 ? lines[^1].Body : lines).Add(new(text));
        return lines;
    }

    public string Word(int index) => index < Words.Length ? Words[index] : throw Fault("a word is missing");

    public string? Text(string name)
    {
        // Several parts of a plan are built at once, and may have this one in common.
        lock (asked)
            asked.Add(name);
        return Values.GetValueOrDefault(name);
    }

    public float[]? Numbers(string name) =>
        Text(name) is { } list ? text.Try(() => Array.ConvertAll(list.Split(',', ':'), Wording.ToNumber)) : null;

    public float Number(string name, float otherwise = 0) => Numbers(name)?[0] ?? otherwise;

    /// <summary>Two numbers; one counts for both.</summary>
    public Vector2 Pair(string name, Vector2 otherwise = default) =>
        Numbers(name) is { } given ? new(given[0], given[^1]) : otherwise;

    /// <summary>Width, height and depth; with two numbers the depth is the width, with one all are alike.</summary>
    public Vector3 Extent(string name) => Numbers(name) switch
    {
        null => Vector3.One,
        [var all] => new(all),
        [var across, var up] => new(across, up, across),
        var three => new(three),
    };

    /// <summary>A list such as <c>1:0,0.5:2</c>, whose items have so many numbers each.</summary>
    public float[][] List(string name, int each) => Numbers(name) is { } numbers && numbers.Length % each == 0
        ? [.. numbers.Chunk(each)]
        : throw Fault($"{name}= needs items of {each} numbers");

    public InvalidDataException Fault(string what) => text.Fault(what);
}
