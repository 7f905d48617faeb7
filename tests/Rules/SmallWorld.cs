/*
 * Builds MasterTables from a few rows for tests that need known numbers.
 */
using System.Collections;
using Google.Protobuf;
using Nerith.Master;

namespace Nerith.Rules.Tests;

static class SmallWorld
{
    /// <summary>Master data of these rows alone, each in the table of its kind.</summary>
    public static MasterTables Of(params IMessage[] rows)
    {
        var files = (new MasterData0(), new MasterData1(), new MasterData2());
        // GetValue returns the live list of a repeated field, so adding to Rows fills the file
        // itself. A row whose kind has no table makes First throw.
        var tables = (
            from file in (IMessage[])[files.Item1, files.Item2, files.Item3]
            from field in file.Descriptor.Fields.InFieldNumberOrder()
            select (Kind: field.MessageType, Rows: (IList)field.Accessor.GetValue(file))).ToList();
        foreach (var row in rows)
            tables.First(table => table.Kind == row.Descriptor).Rows.Add(row);
        return new MasterTables(files);
    }
}
