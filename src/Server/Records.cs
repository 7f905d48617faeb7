using System.Collections;
using Google.Protobuf;

namespace Nerith.Server;

/// <summary>
/// A player's records of one kind, in the order of their keys; a record's key is its first field. Changing a record is
/// enough: when the call ends well, what has changed is written down, and the answer lists it.
/// </summary>
public sealed class Records<T> : IRecords, IEnumerable<T> where T : class, IMessage<T>, new()
{
    static readonly MessageParser<T> parser = new(static () => new T());
    static readonly Google.Protobuf.Reflection.IFieldAccessor key = new T().Descriptor.FindFieldByNumber(1).Accessor;

    readonly SortedDictionary<int, T> records = [];
    readonly Dictionary<int, byte[]> stored = [];

    readonly Func<int> nextKey;

    internal Records(IEnumerable<byte[]> bodies, Func<int> nextKey)
    {
        this.nextKey = nextKey;
        foreach (var body in bodies)
        {
            var record = parser.ParseFrom(body);
            records.Add(KeyOf(record), record);
            stored.Add(KeyOf(record), body);
        }
    }

    /// <summary>The kind's name in the protocol, under which the records are kept.</summary>
    internal static string Name { get; } = new T().Descriptor.FullName;

    string IRecords.Kind => Name;

    public int Count => records.Count;

    /// <summary>The record that a request names; the request fails if the player has no such thing.</summary>
    public T this[int key] => Find(key) ?? throw new GameError(ErrorCode.InvalidInventoryOperation, $"{typeof(T).Name} {key} がありません");

    public T? Find(int key) => records.GetValueOrDefault(key);

    /// <summary>Adds a record. One without a key gets a key that the player has never had.</summary>
    public T Add(T record)
    {
        if (KeyOf(record) == 0)
            key.SetValue(record, nextKey());
        records.Add(KeyOf(record), record);
        return record;
    }

    public void Remove(T record) => records.Remove(KeyOf(record));

    public IEnumerator<T> GetEnumerator() => records.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    IEnumerable<(int Key, IMessage Record, byte[] Body)> IRecords.Changed =>
        from entry in records
        let body = entry.Value.ToByteArray()
        where !stored.TryGetValue(entry.Key, out var before) || !before.AsSpan().SequenceEqual(body)
        select (entry.Key, (IMessage)entry.Value, body);

    IEnumerable<int> IRecords.Removed => stored.Keys.Where(key => !records.ContainsKey(key));

    static int KeyOf(T record) => (int)key.GetValue(record);
}

/// <summary>What the end of a call needs to know of the records that it has touched.</summary>
interface IRecords
{
    string Kind { get; }

    IEnumerable<(int Key, IMessage Record, byte[] Body)> Changed { get; }

    IEnumerable<int> Removed { get; }
}
