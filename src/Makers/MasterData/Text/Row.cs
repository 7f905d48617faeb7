namespace Nerith.Makers.MasterData.Text;

/// <summary>
/// A row of a table. A cell's formulas are worked out when it is first asked for, so that order doesn't matter.
/// </summary>
sealed class Row(Scope loops, SourceLocation line, Dictionary<string, Cell> cells, int position, Section? section = null)
{
    readonly Dictionary<string, string?> values = [];

    /// <summary>The columns that belong in the packed row, "id" among them.</summary>
    public IEnumerable<string> Stored => cells.Keys.Where(column => section?.Stored.ContainsKey(column) ?? false).Union(["id"]);

    /// <summary>
    /// The text of the row's cell in a column; empty if the row doesn't fill that column. A row without an id has its
    /// position in the table as its id.
    /// </summary>
    public string this[string column]
    {
        get
        {
            if (!cells.TryGetValue(column, out var cell))
                return column == "id" ? position.ToString() : "";
            if (values.TryGetValue(column, out var known))
                return known ?? throw Fault($"{column} is worked out from itself", column);
            values[column] = null;
            try
            {
                return values[column] = Formula.Fill(cell.Text, loops with { Row = this });
            }
            catch (Exception error)
            {
                values.Remove(column);
                if (error is FormatException)
                    throw Fault($"{column}: {error.Message}", column);
                throw;
            }
        }
    }

    /// <summary>Whether some row of its table has such a column.</summary>
    public bool Knows(string column) =>
        column == "id" || cells.ContainsKey(column) || loops.Book.HasColumn(section?.Table, column);

    /// <summary>
    /// The lines that an author would change to change the row: its own, or for a row made by a rule those it was made
    /// for.
    /// </summary>
    public IReadOnlyList<SourceLocation> Sources => loops.Sources.IsEmpty ? [line] : loops.Sources;

    /// <summary>Names the line that holds the column, or without one the first that the row comes from.</summary>
    public MasterDataException Fault(string message, string column = "") =>
        loops.Fault(cells.TryGetValue(column, out var cell) ? cell.Location : Sources[0], message);

    /// <summary>A row of another table that was read from this one, and whose faults are shown at its line.</summary>
    public Row Derive(int id, Dictionary<string, string> texts) =>
        new(loops, line, texts.ToDictionary(text => text.Key, text => new Cell(text.Value, line)), id);
}
