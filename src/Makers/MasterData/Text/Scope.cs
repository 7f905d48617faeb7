using System.Collections.Immutable;

namespace Nerith.Makers.MasterData.Text;

/// <summary>
/// What names mean in a formula: first the variables of the loops, then the columns of the row, then the tables.
/// </summary>
sealed record Scope(Workbook Book, ImmutableDictionary<string, object> Variables, Row? Row = null)
{
    /// <summary>The authored lines that the loops have taken their rows from, the outermost loop's first.</summary>
    public ImmutableList<SourceLocation> Sources { get; private init; } = [];

    public object this[string name]
    {
        get
        {
            if (Variables.TryGetValue(name, out var value))
                return value;
            return Row?.Knows(name) == true ? Row[name] : Book.Rows(name);
        }
    }

    public Scope With(string name, object value) => this with
    {
        Variables = Variables.SetItem(name, value),
        Sources = value is Row[] rows ? Sources.AddRange(rows.SelectMany(row => row.Sources)) : Sources
    };

    /// <summary>Names the place, and behind it the authored lines for which the rule there failed.</summary>
    public MasterDataException Fault(SourceLocation location, string message)
    {
        var others = string.Join(", ", Sources.Distinct().Where(source => source != location));
        return new(others == "" ? $"{location}: {message}" : $"{location}: {message} (for {others})");
    }
}
