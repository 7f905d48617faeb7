using System.Collections;
using Google.Protobuf;

namespace Nerith.Server;

/// <summary>
/// A player's records of one kind, in the order of their keys. Changing a record is enough: when the call ends well,
/// what has changed is written down, and the answer lists it.
/// </summary>
public sealed class Records<T> : IRecords, IEnumerable<T> where T : class, IMessage<T>, new()
{
    static readonly MessageParser<T> parser = new(static () => new T());

    readonly SortedDictionary<string, T> records = new(StringComparer.Ordinal);
    readonly Dictionary<string, byte[]> stored = [];
    readonly RecordKindAttribute kind;
    readonly Func<int> nextNumber;

    internal Records(RecordKindAttribute kind, IEnumerable<byte[]> bodies, Func<int> nextNumber)
    {
        (this.kind, this.nextNumber) = (kind, nextNumber);
        foreach (var body in bodies)
        {
            var record = parser.ParseFrom(body);
            records.Add(kind.KeyOf(record), record);
            stored.Add(kind.KeyOf(record), body);
        }
    }

    string IRecords.Kind => kind.Name;

    public int Count => records.Count;

    /// <summary>The record that a request names; the request fails if the player has no such thing.</summary>
    public T this[params object[] key] => Find(key)
        ?? throw new GameError(ErrorCode.InvalidInventoryOperation, $"{typeof(T).Name} {string.Join(' ', key)} がありません");

    /// <param name="key">A value for each field of the kind's key.</param>
    public T? Find(params object[] key) => records.GetValueOrDefault(kind.Key(key));

    /// <summary>
    /// Adds a record. In a numbered kind, one without a number gets one that the player has never had.
    /// </summary>
    public T Add(T record)
    {
        kind.Number(record, nextNumber);
        records.Add(kind.KeyOf(record), record);
        return record;
    }

    public void Remove(T record) => records.Remove(kind.KeyOf(record));

    public IEnumerator<T> GetEnumerator() => records.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    IEnumerable<(string Key, IMessage Record, byte[] Body)> IRecords.Changed =>
        from entry in records
        let body = entry.Value.ToByteArray()
        where !stored.TryGetValue(entry.Key, out var before) || !before.AsSpan().SequenceEqual(body)
        select kind.KeyOf(entry.Value) == entry.Key
            ? (entry.Key, (IMessage)entry.Value, body)
            : throw new InvalidOperationException($"The key of a {typeof(T).Name} was changed. "
                + "Remove the record and add it again.");

    IEnumerable<string> IRecords.Removed => stored.Keys.Where(key => !records.ContainsKey(key));
}

/// <summary>What the end of a call needs to know of the records that it has touched.</summary>
interface IRecords
{
    string Kind { get; }

    IEnumerable<(string Key, IMessage Record, byte[] Body)> Changed { get; }

    IEnumerable<string> Removed { get; }
}
