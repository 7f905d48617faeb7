namespace Nerith.General;

/// <summary>
/// All records of one kind that the player owns, as the server sent them. Each record has an id of its own and belongs
/// to a master row. The records are the objects of the answers themselves, so that a change to one is seen by all.
/// </summary>
public sealed class Inventory<T>(Func<T, int> id, Func<T, int> master) : ReactiveCollection<T> where T : class
{
    // The index of the first record for each key. Appending and replacing, which answers do all the time, keep the
    // keys. After any other change they are built again when they are needed.
    Dictionary<int, int>? byId;
    Dictionary<int, int>? byMaster;

    public T? Find(int recordId) => IndexOfRecord(recordId) is { } index ? this[index] : null;

    /// <summary>The first record of a master row.</summary>
    public T? Of(int masterId) => (byMaster ??= Index(master)).TryGetValue(masterId, out var index) ? this[index] : null;

    /// <summary>Puts a record in the place of the one with its id, or at the end.</summary>
    public void Put(T record)
    {
        if (IndexOfRecord(id(record)) is { } index)
            this[index] = record;
        else
            Add(record);
    }

    public void Put(IEnumerable<T> records)
    {
        foreach (var record in records)
            Put(record);
    }

    public void Refill(IEnumerable<T> records)
    {
        Clear();
        this.AddRange(records);
    }

    public void Drop(int recordId)
    {
        if (IndexOfRecord(recordId) is { } index)
            RemoveAt(index);
    }

    protected override void InsertItem(int index, T item)
    {
        if (index < Count)
            Forget();
        byId?.TryAdd(id(item), index);
        byMaster?.TryAdd(master(item), index);
        base.InsertItem(index, item);
    }

    protected override void SetItem(int index, T item)
    {
        if (id(item) != id(this[index]) || master(item) != master(this[index]))
            Forget();
        base.SetItem(index, item);
    }

    protected override void RemoveItem(int index)
    {
        Forget();
        base.RemoveItem(index);
    }

    protected override void ClearItems()
    {
        Forget();
        base.ClearItems();
    }

    int? IndexOfRecord(int recordId) => (byId ??= Index(id)).TryGetValue(recordId, out var index) ? index : null;

    void Forget() => byId = byMaster = null;

    Dictionary<int, int> Index(Func<T, int> key)
    {
        var index = new Dictionary<int, int>(Count);
        for (var i = 0; i < Count; i++)
            index.TryAdd(key(this[i]), i);
        return index;
    }
}
