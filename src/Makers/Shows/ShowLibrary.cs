using System.Text.RegularExpressions;

namespace Nerith.Makers.Shows;

/// <summary>
/// The scripts of content/Shows or content/Draws: shows, shared pieces, and values for figures and elements.
/// </summary>
public sealed partial class ShowLibrary
{
    const int DeepestUse = 8;

    readonly Dictionary<string, Dictionary<string, Block>> blocks =
        new() { ["show"] = [], ["piece"] = [], ["figure"] = [], ["element"] = [] };

    public ShowLibrary(IEnumerable<string> files)
    {
        foreach (var file in files)
        {
            List<Block> open = [];
            TextLine.ReadEach(file, line =>
            {
                if (line.Indent == 0)
                    open = Open(line);
                else if (open.Count == 0)
                    throw new FormatException("this line belongs to no show");
                else
                    open.ForEach(block => block.Lines.Add(line));
            });
        }
    }

    public IReadOnlyCollection<string> Shows => blocks["show"].Keys;

    /// <summary>
    /// Reads the show for a requested timeline: its heading, and its lines with pieces inserted and values filled in.
    /// </summary>
    public (ScriptLine Heading, List<ScriptLine> Lines) Read(RequestedTimeline request)
    {
        var show = ShowOf(request);
        var values = new Dictionary<string, string> { ["element"] = $"{request.Element}" };
        foreach (var (kind, name) in new[] { ("element", $"{request.Element}"), ("figure", "*"),
            ("figure", request.User.Figure) })
            if (blocks[kind].GetValueOrDefault(name) is { } block)
                values = With(values, block.Heading, block.Lines.Prepend(block.Heading).SelectMany(line => line.Words));
        return Read(show, values);
    }

    /// <summary>Reads a show by its name.</summary>
    public (ScriptLine Heading, List<ScriptLine> Lines) Read(string show, Dictionary<string, string> values) =>
        Read(blocks["show"][show], values);

    /// <summary>
    /// Fails if a show is never requested. Most likely its name is misspelt, and its skill would silently use the plain
    /// show.
    /// </summary>
    public void CheckAllArePlayed(IEnumerable<RequestedTimeline> requests)
    {
        var played = requests.SelectMany(request => request.Scripts).ToHashSet();
        foreach (var (name, show) in blocks["show"])
            if (!played.Contains(name) && !PlainName().IsMatch(name))
                throw show.Heading.Fault($"no skill is shown by \"{name}\"");
    }

    (ScriptLine Heading, List<ScriptLine> Lines) Read(Block show, Dictionary<string, string> values)
    {
        values = With(values, show.Heading, show.Heading.Words);
        return (new ScriptLine(show.Heading, [], values), [.. Expand(show, values, depth: 0)]);
    }

    Block ShowOf(RequestedTimeline request) =>
        request.Scripts.Select(blocks["show"].GetValueOrDefault).FirstOrDefault(show => show is not null)
        ?? throw new InvalidDataException($"{request.Name} needs a show \"{string.Join("\" or \"", request.Scripts.Distinct())}\"");

    List<Block> Open(TextLine line)
    {
        var known = blocks.Named(line.Words[0], "heading");
        return [.. line.Words.Skip(1).Where(word => !word.Contains('=')).Select(name => known.TryAdd(name, new Block(line, []))
            ? known[name]
            : throw new FormatException($"\"{name}\" is in {known[name].Heading.File}:{known[name].Heading.Number} already"))];
    }

    IEnumerable<ScriptLine> Expand(Block block, Dictionary<string, string> values, int depth) => block.Lines.SelectMany(line => line.Try(() =>
    {
        var words = line.Words.Select(word => Fill(word, values)).ToArray();
        if (words[0] != "use")
            return [new ScriptLine(line, words, values)];
        if (depth == DeepestUse)
            throw new FormatException($"the piece \"{words[1]}\" uses itself");
        var piece = blocks["piece"].Named(words[1], "piece");
        if (words.Skip(2).FirstOrDefault(word => !piece.Heading.Words.Any(own => own.Split('=')[0] == word.Split('=')[0])) is { } stray)
            throw new FormatException($"the piece \"{words[1]}\" takes no \"{stray}\"");
        return Expand(piece, With(values, line, piece.Heading.Words.Concat(words)), depth + 1).ToList();
    }));

    static Dictionary<string, string> With(Dictionary<string, string> values, TextLine line, IEnumerable<string> words) => line.Try(() =>
    {
        var more = new Dictionary<string, string>(values);
        foreach (var word in words)
            if (word.Split('=', 2) is [var key, var value])
                more[key] = Fill(value, more);
        return more;
    });

    static string Fill(string word, Dictionary<string, string> values) =>
        Parameter().Replace(word, found => values.Named(found.Groups[1].Value, "value"));

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Parameter();

    [GeneratedRegex("^(MOB_)?(Attack|Assist|Magic|Support)_(Self|All|One)$")]
    private static partial Regex PlainName();

    sealed record Block(TextLine Heading, List<TextLine> Lines);
}
