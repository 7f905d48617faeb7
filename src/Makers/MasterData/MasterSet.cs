using Google.Protobuf;
using Google.Protobuf.Collections;
using Google.Protobuf.Reflection;
using Nerith.Master;
using Nerith.Rules;

namespace Nerith.Makers.MasterData;

/// <summary>The master tables in their three containers, before they are written to the three files.</summary>
public sealed class MasterSet
{
    static MasterFiles Files => new(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv);

    readonly (MasterData0, MasterData1, MasterData2) files = (new(), new(), new());

    public IReadOnlyList<IMessage> Containers => [files.Item1, files.Item2, files.Item3];

    /// <summary>Fails unless the tables have every row that code refers to by id.</summary>
    /// <exception cref="MasterDataException">Some are missing.</exception>
    public MasterSet Whole() => Invariants.Missing(new MasterTables(files)).ToList() is [_, ..] missing
        ? throw new MasterDataException(string.Join('\n', missing))
        : this;

    /// <summary>Every table, with the list that holds its rows.</summary>
    internal IEnumerable<(FieldDescriptor Field, System.Collections.IList Rows)> Tables =>
        from container in Containers
        from table in container.Descriptor.Fields.InFieldNumberOrder()
        select (table, (System.Collections.IList)table.Accessor.GetValue(container));

    /// <summary>Loads the files that <see cref="Write"/> has written to a folder.</summary>
    public static MasterTables Load(string folder) => new(Files.Read(folder));

    /// <summary>
    /// The rows of a table. They may be changed before writing, but must stay in ascending order of id.
    /// </summary>
    public RepeatedField<T> Rows<T>() => Tables.Select(table => table.Rows).OfType<RepeatedField<T>>().Single();

    /// <summary>Writes the files as the game downloads them.</summary>
    public void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var (index, container) in Containers.Index())
            Files.Write(MasterFiles.PathOf(folder, index), container);
    }
}
