using System.Collections;
using System.Collections.Concurrent;
using Google.Protobuf;
using Nerith.Master;

namespace Nerith.Rules;

/// <summary>
/// The rules and contents of the game, as the three master files hold them. Rows are shared and read-only, and any
/// number of threads may ask at once.
/// </summary>
public sealed class MasterTables
{
    readonly Dictionary<Type, IList> tables = [];
    readonly ConcurrentDictionary<object, object> indexes = new(ReferenceEqualityComparer.Instance);
    readonly ConcurrentDictionary<Type, object> derived = [];

    public MasterTables((MasterData0, MasterData1, MasterData2) files)
    {
        (File0, File1, File2) = files;
        foreach (var file in (IMessage[])[File0, File1, File2])
            foreach (var field in file.Descriptor.Fields.InFieldNumberOrder())
                // Seven tables of voices share one kind of row, which therefore names none of them.
                if (field.MessageType.ClrType != typeof(MSoundData))
                    tables[field.MessageType.ClrType] = (IList)field.Accessor.GetValue(file);
    }

    public MasterData0 File0 { get; }
    public MasterData1 File1 { get; }
    public MasterData2 File2 { get; }

    /// <summary>All rows of a table, in ascending id.</summary>
    public IReadOnlyList<T> Rows<T>() where T : class, IMessage => tables.TryGetValue(typeof(T), out var rows)
        ? (IReadOnlyList<T>)rows
        : throw new InvalidOperationException($"{typeof(T).Name} names no single table. "
            + "Ask for one, such as File2.MRewardVoice.");

    /// <summary>The row with an id, or null if the table has none. The ids 0 and −1 never name a row.</summary>
    public T? Find<T>(int id) where T : class, IMessage => Find(Rows<T>(), id);

    /// <summary>A row that must be there, because another row names it.</summary>
    public T Get<T>(int id) where T : class, IMessage =>
        Find<T>(id) ?? throw new InvalidDataException($"The master data have no {typeof(T).Name} {id}.");

    /// <summary>
    /// Finds a row in a table that its kind of row does not tell apart. A table gets its index when it is first asked.
    /// </summary>
    public T? Find<T>(IReadOnlyList<T> table, int id) where T : class, IMessage =>
        id is 0 or -1 ? null : ((Dictionary<int, T>)indexes.GetOrAdd(table, Index<T>)).GetValueOrDefault(id);

    /// <summary>
    /// Something worked out from the tables, such as sorted curves. It is made once for its type, and goes when they
    /// go.
    /// </summary>
    public T Derive<T>(Func<MasterTables, T> make) where T : class =>
        (T)derived.GetOrAdd(typeof(T), static (_, from) => from.make(from.tables), (make, tables: this));

    /// <summary>A row's id is its first field.</summary>
    static Dictionary<int, T> Index<T>(object table) where T : IMessage
    {
        var rows = (IReadOnlyList<T>)table;
        var index = new Dictionary<int, T>(rows.Count);
        foreach (var row in rows)
            index.TryAdd((int)row.Descriptor.FindFieldByNumber(1).Accessor.GetValue(row), row);
        return index;
    }
}
