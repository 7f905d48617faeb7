using System.Text.RegularExpressions;

namespace Nerith.Makers.MasterData.Text;

/// <summary>
/// A heading in square brackets with the lines below it: rows of one table, whose formulas are not yet computed.
/// </summary>
sealed partial class Section(string table, string loops, SourceLocation location)
{
    readonly Dictionary<string, Cell> rules = [];
    readonly List<(SourceLocation Location, Dictionary<string, Cell> Cells)> lines = [];
    string[][]? header;

    public string Table => table;

    /// <summary>What follows the brackets, such as "for n in 1..3".</summary>
    public string Loops => loops;

    public SourceLocation Location => location;

    public HashSet<string> Columns { get; } = [];

    /// <summary>The columns that have no "$" before them, each with the line that names it.</summary>
    public Dictionary<string, SourceLocation> Stored { get; } = [];

    /// <summary>The cells of each row; rules fill what a row leaves empty. Rules alone make one row.</summary>
    public IEnumerable<(SourceLocation Location, Dictionary<string, Cell> Cells)> Lines =>
        header is null ? [(location, rules)] : lines.Select(line => (line.Location,
            line.Cells.UnionBy(rules, cell => cell.Key).ToDictionary()));

    public static List<Section> Read(string file, IEnumerable<string> text)
    {
        var sections = new List<Section>();
        foreach (var (index, line) in text.Select(line => line.Trim()).Index())
        {
            if (line is "" or ['#', ..])
                continue;
            var location = new SourceLocation(file, index + 1);
            if (Heading().Match(line) is { Success: true } heading)
                sections.Add(new(heading.Groups[1].Value, heading.Groups[2].Value, location));
            else if (sections.Count == 0)
                throw new MasterDataException($"{location}: a file begins with the name of a table, such as [m_item]");
            else
                sections[^1].Add(line.Split('|', StringSplitOptions.TrimEntries), location);
        }
        return sections;
    }

    void Add(string[] cells, SourceLocation at)
    {
        if (Rule().IsMatch(cells[0]))
            foreach (var cell in cells)
                AddRule(cell, at);
        else if (header is null)
            SetHeader(cells, at);
        else if (cells.Length > header.Length)
            throw new MasterDataException($"{at}: {cells.Length} cells stand under {header.Length} columns");
        else
            lines.Add((at, header.Zip(cells).SelectMany(pair => Spread(pair.First, pair.Second, at)).ToDictionary()));
    }

    void SetHeader(string[] cells, SourceLocation at)
    {
        header = [.. cells.Select(cell => cell.Words().Select(name => Column(name, at)).ToArray())];
        if (header.SelectMany(names => names).CountBy(name => name).FirstOrDefault(name => name.Value > 1).Key is { } twice)
            throw new MasterDataException($"{at}: the line names {twice} twice");
    }

    void AddRule(string text, SourceLocation at)
    {
        if (Rule().Match(text) is not { Success: true } rule)
            throw new MasterDataException($"{at}: \"{text}\" stands among rules, which read \"column = value\"");
        if (!rules.TryAdd(Column(rule.Groups[1].Value, at), new(rule.Groups[2].Value, at)))
            throw new MasterDataException($"{at}: {rule.Groups[1]} has a rule already");
    }

    string Column(string name, SourceLocation at)
    {
        if (name[0] != '$')
            Stored[name] = at;
        Columns.Add(name.TrimStart('$'));
        return name.TrimStart('$');
    }

    /// <summary>
    /// Under several names in one column, such as "hp max_hp", each word of the cell goes to one of them.
    /// </summary>
    static IEnumerable<KeyValuePair<string, Cell>> Spread(string[] names, string text, SourceLocation at)
    {
        var values = names.Length == 1 && text != "" ? [text] : text.Words();
        return values.Length <= names.Length
            ? names.Zip(values, (name, value) => KeyValuePair.Create(name, new Cell(value, at)))
            : throw new MasterDataException($"{at}: \"{text}\" is more than {string.Join(", ", names)} can hold");
    }

    [GeneratedRegex(@"^\[(\w+)\]\s*(.*)$")]
    private static partial Regex Heading();

    [GeneratedRegex(@"^(\$?\w+) += *(.*)$")]
    private static partial Regex Rule();
}

/// <summary>A cell or a rule as it is written, formulas and all.</summary>
readonly record struct Cell(string Text, SourceLocation Location);
