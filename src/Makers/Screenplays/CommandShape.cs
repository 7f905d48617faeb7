using Nerith.Makers.Content;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// The columns of a script command's rows. With them, screenplays can use any command directly.
/// </summary>
/// <param name="Declaration">Words of the form label[:kind][=default].</param>
sealed record CommandShape(string Keyword, string Declaration)
{
    const string Unused = "_", Rest = "...", TwinEnding = "_A", Twin = $"({TwinEnding})";

    /// <summary>The kind of a column that names somebody if the row's own "kind" is a character, and otherwise anything.</summary>
    const string Whatever = "any";

    /// <summary>Labels that are keys of the row; every other is a position among its parameters.</summary>
    static readonly HashSet<string> rowKeys =
        [.. "name position anim eye voice easing fov layer title anchor fontsize target disp_name log_chara log_icon heard".Words()];

    /// <summary>The table of all commands.</summary>
    public static string TableOf(string content) => Path.Combine(content, "Scenario", "Commands.txt");

    public static Dictionary<string, CommandShape> ReadAll(string content) =>
        (from line in TextLine.Read(TableOf(content))
         let hasTwin = line.Words is [_, Twin, ..]
         let columns = string.Join(' ', line.Words.Skip(hasTwin ? 2 : 1))
         from keyword in hasTwin ? [line.Words[0], line.Words[0] + TwinEnding] : new[] { line.Words[0] }
         select new CommandShape(keyword, columns)).ToDictionary(shape => shape.Keyword);

    /// <summary>
    /// Makes the command's row. Plain words fill the parameters in order, "-" skips one, label=value sets one by name,
    /// and the text fills the last.
    /// </summary>
    public Row Fill(IEnumerable<string> words, string? text, NameResolver names)
    {
        var slots = Declaration.Words().Select(Slot.Of).ToList();
        var open = new Queue<Slot>(slots.Where(slot => slot.Label != Unused));
        foreach (var word in words)
            if (word.Split('=', 2) is [var label, var value] && label.Length > 0 && label.All(IsOfLabel))
                (slots.Find(slot => slot.Label == label) ?? throw Misfit($"has no \"{label}\"")).Given.Add(value);
            else if (!open.TryPeek(out var slot))
                throw Misfit($"has no room for \"{word}\"");
            else
                (slot.TakesRest ? slot : open.Dequeue()).Given.Add(word == "-" ? slot.Default : word);
        if (text is not null)
            (slots.FindLast(slot => !rowKeys.Contains(slot.Label)) ?? throw Misfit("takes no text")).Given.Add(text);

        var row = new Row(Keyword, [.. slots.Where(slot => !rowKeys.Contains(slot.Label)).SelectMany(ValuesOf)]);
        foreach (var slot in slots.Where(slot => rowKeys.Contains(slot.Label)))
            row[slot.Label] = ValuesOf(slot).First();
        return row;

        IEnumerable<string> ValuesOf(Slot slot) => slot.Given.Count > 1 && !slot.TakesRest
            ? throw Misfit($"is given its \"{slot.Label}\" twice")
            : slot.Given.Select(value => value == slot.Default ? value : names.Resolve(KindOf(slot), value))
                .DefaultIfEmpty(slot.Default);

        string KindOf(Slot slot) => slot.Kind != Whatever ? slot.Kind
            : slots.Find(static other => other.Label == "kind") is { } about
                && about.Given.DefaultIfEmpty(about.Default).First() == "CHARA" ? "who" : "";
    }

    static bool IsOfLabel(char letter) => char.IsAsciiLetterOrDigit(letter) || letter == '_';

    FormatException Misfit(string fault) => new($"{Keyword} {fault}; it reads: {Keyword} {Declaration}");

    sealed record Slot(string Label, string Kind, string Default, bool TakesRest)
    {
        public List<string> Given { get; } = [];

        public static Slot Of(string word)
        {
            var (head, otherwise) = Halves(word, '=');
            var (label, kind) = Halves(head.Replace(Rest, ""), ':');
            return new(label, kind, otherwise, head.Contains(Rest));
        }

        static (string, string) Halves(string word, char mark) =>
            word.Split(mark, 2) is [var left, var right] ? (left, right) : (word, "");
    }
}
