/*
 * Holds the authored sections and expands them into rows when a table is first asked for. Rows
 * caches the tables and Index the lookups by id or key; Expand multiplies a section's lines by the
 * scopes that Passes makes from its heading. Formulas come back here through their scope, so one
 * table may trigger another while it is being made. Expanding runs only the loops and tests of
 * headings, while cells wait until they are read, which lets the cells of a table refer to its own
 * rows.
 */
using System.Text.RegularExpressions;

namespace Nerith.Makers.MasterData.Text;

/// <summary>All authored tables: the master tables, and sheets that only formulas use.</summary>
sealed partial class Workbook(IEnumerable<Section> all)
{
    /// <summary>
    /// Building the lookup reads all the files at once. A name without sections gives an empty
    /// sequence rather than an error.
    /// </summary>
    readonly ILookup<string, Section> sections = all.ToLookup(section => section.Table);
    readonly Dictionary<string, Row[]?> tables = [];
    readonly Dictionary<string, Dictionary<string, Row>> indexes = [];

    public IEnumerable<Section> Sections => sections.SelectMany(table => table);

    /// <summary>
    /// Ordinal order makes the order of rows, and with it the ids taken from positions, the same on
    /// each machine.
    /// </summary>
    public static IEnumerable<string> Files(string folder) =>
        Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal);

    public static Workbook Read(string folder) =>
        new(Files(folder).SelectMany(file => Section.Read(Path.GetRelativePath(folder, file).Replace('\\', '/'),
            File.ReadLines(file))));

    public bool Has(string table) => sections.Contains(table);

    public bool HasColumn(string? table, string column) => sections[table ?? ""].Any(section => section.Columns.Contains(column));

    /// <summary>All rows of a table, in the order of the files and their lines.</summary>
    public Row[] Rows(string table)
    {
        if (tables.TryGetValue(table, out var known))
            return known ?? throw new FormatException($"{table} is made from itself");
        if (!Has(table) && table != HexBoard.Nodes)
            throw new FormatException($"nothing is called \"{table}\"");
        // Null marks a table in the making. A heading that loops over its own table meets the mark
        // above and fails instead of recursing without end.
        tables[table] = null;
        try
        {
            return tables[table] = Has(table) ? Expand(table) : HexBoard.Read(this);
        }
        catch
        {
            // Without this, the next request would report a table made from itself and hide the
            // real fault.
            tables.Remove(table);
            throw;
        }
    }

    /// <summary>The row of an id, or of the word in its column "key".</summary>
    public Row Row(string table, string key) =>
        Index(table).GetValueOrDefault(key) ?? throw new FormatException($"{table} has no row \"{key}\"");

    Dictionary<string, Row> Index(string table)
    {
        if (indexes.TryGetValue(table, out var index))
            return index;
        index = [];
        foreach (var row in Has(table) ? Rows(table) : [])
        {
            // Ids and keys share one dictionary, so a key must differ from the ids and keys before
            // it, its own row's id included. Of rows with the same id the first is found.
            index.TryAdd(row["id"], row);
            if (row["key"] != "" && !index.TryAdd(row["key"], row))
                throw row.Fault($"{table} has the key \"{row["key"]}\" twice");
        }
        // Stored only when complete. An id or key that looks up its own table starts the index
        // anew and ends in the row's "worked out from itself" fault.
        return indexes[table] = index;
    }

    Row[] Expand(string table)
    {
        var rows = new List<Row>();
        foreach (var section in sections[table])
        {
            var lines = section.Lines.ToList();
            // Two lines under three passes make six rows. Positions run on through all sections of
            // the table, so default ids don't start again in each.
            foreach (var scope in Passes(section))
                foreach (var (location, cells) in lines)
                    rows.Add(new(scope, location, cells, rows.Count + 1, section));
        }
        return [.. rows];
    }

    /// <summary>A scope for each iteration of the heading's "for a in … for b in … if …".</summary>
    List<Scope> Passes(Section section)
    {
        // One scope without variables comes first, so a heading without clauses still makes one
        // pass. Clauses see the variables to their left: "for a in 1..2 for b in 1..a" makes 1 + 2
        // = 3 passes.
        List<Scope> passes = [new(this, [])];
        foreach (var clause in ClauseStart().Split(section.Loops).Where(clause => clause != ""))
            passes = [.. passes.SelectMany(scope => Pass(clause, scope, section.Location))];
        return passes;
    }

    /// <summary>
    /// What one clause makes of a scope: one scope for each value of its loop, or the same one if its test holds.
    /// </summary>
    static List<Scope> Pass(string clause, Scope scope, SourceLocation location)
    {
        try
        {
            return clause.Words() switch
            {
                ["if", .. var test] => Values.IsTrue(Formula.Value(string.Join(' ', test), scope)) ? [scope] : [],
                ["for", var name, "in", .. var source] =>
                    [.. Each(string.Join(' ', source), scope).Select(value => scope.With(name, value))],
                _ => throw new FormatException($"\"{clause}\" is neither \"for name in …\" nor \"if …\"")
            };
        }
        catch (FormatException error)
        {
            // Formulas don't know where they stand, so the place is added here. Faults that
            // already name one are of another type and pass through.
            throw scope.Fault(location, error.Message);
        }
    }

    static IEnumerable<object> Each(string source, Scope scope)
    {
        if (source.Split("..") is [var from, var to])
        {
            var first = (int)Values.Number(Formula.Value(from, scope));
            var last = (int)Values.Number(Formula.Value(to, scope));
            // Both ends belong to the range, and 3..1 is empty. Numbers are boxed as double
            // because Values knows no other numeric type.
            return Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(number => (object)(double)number);
        }
        var value = Formula.Value(source, scope);
        // Chunk(1) keeps each row in an array of its own, the form in which Scope and Values
        // recognise rows.
        return value is Row[] rows ? rows.Chunk(1) : Values.Text(value).Words();
    }

    /// <summary>
    /// The space after the word is required, so a call such as "if(" within a clause doesn't split
    /// it.
    /// </summary>
    [GeneratedRegex(@" +(?=(?:for|if) )")]
    private static partial Regex ClauseStart();
}
