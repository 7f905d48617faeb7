/*
 * Builds the messages of the master tables from the authored text and returns them in one set.
 * Read loads the workbook and rejects unknown names, then Sorted builds and orders the rows of
 * each table, and last the finished set is checked against the invariants. Faults are gathered as
 * text and thrown together by Report, so that an author sees many at once, but each stage must
 * pass before the next one starts.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Nerith.Makers.MasterData.Text;

namespace Nerith.Makers.MasterData;

/// <summary>
/// Turns the text tables into sorted and checked rows; content/MasterData/README.md tells how they are written.
/// </summary>
public static class MasterPacker
{
    const int MostFaults = 30;

    /// <summary>Reads the game's own tables, or those of another folder.</summary>
    /// <exception cref="MasterDataException">Something in them is wrong.</exception>
    public static MasterSet Read(string? folder = null)
    {
        var book = Workbook.Read(folder ?? ContentFolder.At("MasterData"));
        var set = new MasterSet();
        // Protobuf messages compare by content, so rows with equal cells would share one entry.
        // Identity ties each message to its own line.
        var origins = new Dictionary<IMessage, Row>(ReferenceEqualityComparer.Instance);
        Report(UnknownNames(book, set));

        var columns = new Columns(book);
        var faults = new List<string>();
        foreach (var (table, rows) in set.Tables.Where(table => book.Has(table.Field.Name)))
            foreach (var (message, row) in Sorted(table, book.Rows(table.Name), columns, faults))
            {
                rows.Add(message);
                origins[message] = row;
            }
        // Faulty rows were left out of the set, so the invariants are checked only once there are
        // none.
        Report(faults);
        Report(Invariants.Broken(set).Select(broken => origins[broken.Row].Fault(broken.Message).Message));
        return set;
    }

    /// <summary>
    /// The sound rows of a table in ascending id. What is wrong with the others is added to the faults.
    /// </summary>
    static IEnumerable<(IMessage Message, Row Row)> Sorted(FieldDescriptor table, Row[] rows, Columns columns,
        List<string> faults)
    {
        // Keyed by id, this gives the ascending order that MasterSet.Rows asks for and reveals
        // duplicates: the first row stays, a later one becomes a fault.
        var sorted = new SortedDictionary<int, (IMessage, Row)>();
        foreach (var row in rows)
        {
            try
            {
                var message = columns.Build(table, row);
                var id = (int)table.MessageType.FindFieldByNumber(1).Accessor.GetValue(message);
                if (id < 1)
                    throw row.Fault($"ids begin at 1; nobody could find {id}", "id");
                if (!sorted.TryAdd(id, (message, row)))
                    throw row.Fault($"{table.Name} has the id {id} twice");
            }
            catch (MasterDataException fault)
            {
                // The throw ends only this row, so a bad row adds one message and the rest are
                // still built.
                faults.Add(fault.Message);
            }
        }
        return sorted.Values;
    }

    static IEnumerable<string> UnknownNames(Workbook book, MasterSet set)
    {
        var tables = set.Tables.ToDictionary(table => table.Field.Name, table => table.Field.MessageType);
        foreach (var section in book.Sections.Where(section => section.Table.StartsWith("m_", StringComparison.Ordinal)))
        {
            if (tables.GetValueOrDefault(section.Table) is not { } type)
                yield return $"{section.Location}: there is no master table {section.Table}";
            else
                foreach (var (column, location) in section.Stored.Where(column => type.FindFieldByName(column.Key) is null))
                    yield return $"{location}: {section.Table} has no column \"{column}\" (write ${column} for one that is not packed)";
        }
    }

    static void Report(IEnumerable<string> faults)
    {
        // A broken cell raises the same message for each row that reads it, so duplicates are
        // dropped before the limit counts.
        if (faults.Distinct().Take(MostFaults).ToList() is [_, ..] messages)
            throw new MasterDataException(string.Join('\n', messages));
    }
}
