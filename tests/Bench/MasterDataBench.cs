/*
 * Fills the three master data files with made-up rows, writes them enciphered to a temporary
 * folder and measures loading and lookups. Load installs these files, while Parse reads the same
 * messages from plain bytes, as the measure for both time and memory. The lookups at the end use
 * the data that Load installed last.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Nerith.Formats;
using Nerith.General;
using Nerith.Master;

namespace Nerith.Bench;

/// <summary>A large game's master data, from the downloaded files to answers.</summary>
static class MasterDataBench
{
    /// <summary>
    /// Whole division gives 763, so each table has 764 rows, with ids 7, 14 and so on up to 5,348.
    /// </summary>
    const int RowsInTable = 100_000 / 131 + 1, IdStep = 7, Lookups = 1_000_000;

    public static void Run(Report report)
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        IMessage[] files = [new MasterData0(), new MasterData1(), new MasterData2()];
        // Fill also changes the messages themselves, so it has to run before Pack writes them.
        var plain = files.Select(Fill).ToArray();
        var paths = files.Select((file, i) => Pack(file, MasterFiles.PathOf(folder, i))).ToArray();

        void Load() => MasterData.Install(paths[0], paths[1], paths[2]);
        void Parse() => Parallel.For(0, files.Length, i => files[i].Descriptor.Parser.ParseFrom(plain[i]));

        report.Ratio("100,000 rows from enciphered files to lookups, beside the bare parser on as many threads", Load, Parse, 1.3);
        // What both allocate for the rows cancels out. The rest is what deciphering and indexing
        // add, and it must stay below one whole file.
        var (extra, smallest) = (Allocated(Load) - Allocated(Parse), plain.Min(bytes => bytes.Length));
        report.Line("memory beyond the rows themselves", $"{extra / 1024} KB",
            $"less than the smallest file, {smallest / 1024} KB", extra < smallest);

        // Drawn before the clock starts, and only from ids that exist, so a missing row means lost
        // data.
        var ids = Enumerable.Range(0, Lookups).Select(_ => Random.Shared.Next(1, RowsInTable + 1) * IdStep).ToArray();
        report.Time("a million lookups by id (each takes as many nanoseconds)", () =>
        {
            foreach (var id in ids)
                _ = MasterData.GetMItem(id) ?? throw new InvalidOperationException($"Row {id} is lost.");
        }, 50);
        Directory.Delete(folder, recursive: true);
    }

    static byte[] Fill(IMessage file)
    {
        // Takes each field of the file for a table and finds its row type by reflection, so new
        // tables are filled without a change here.
        foreach (var table in file.Descriptor.Fields.InFieldNumberOrder())
            for (var n = 1; n <= RowsInTable; n++)
            {
                var row = (IMessage)Activator.CreateInstance(table.MessageType.ClrType)!;
                foreach (var column in row.Descriptor.Fields.InFieldNumberOrder().Where(IsPlain))
                    column.Accessor.SetValue(row, column.FieldType == FieldType.String
                        ? $"きらめく谷の{Random.Shared.Next()}"
                        : column.FieldNumber == 1 ? n * IdStep : Random.Shared.Next(1000));
                ((IList)table.Accessor.GetValue(file)).Add(row);
            }
        return file.ToByteArray();
    }

    /// <summary>
    /// Other columns, such as lists and nested messages, keep their defaults.
    /// </summary>
    static bool IsPlain(FieldDescriptor column) => column is { IsRepeated: false, FieldType: FieldType.String or FieldType.Int32 };

    static string Pack(IMessage file, string path)
    {
        new MasterFiles(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv).Write(path, file);
        return path;
    }

    static long Allocated(Action action)
    {
        // Counts what all threads allocate, which Parse needs as it runs on several. Memory freed
        // meanwhile is not subtracted.
        var before = GC.GetTotalAllocatedBytes(precise: true);
        action();
        return GC.GetTotalAllocatedBytes(precise: true) - before;
    }
}
