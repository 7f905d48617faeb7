namespace Nerith.General;

/// <summary>
/// What the player owns of one kind, as the server told it. Every record has an id of its own and names the master row of
/// which it is one. The records are the answers' own objects; whoever changes one in place changes what all see.
/// </summary>
public sealed class Inventory<T>(Func<T, int> id, Func<T, int> master) : ReactiveCollection<T> where T : class
{
    Dictionary<int, T>? byId;
    Dictionary<int, T>? byMaster;

    public T? Find(int recordId) => (byId ??= Index(id)).GetValueOrDefault(recordId);

    /// <summary>The first that is held of a master row.</summary>
    public T? Of(int masterId) => (byMaster ??= Index(master)).GetValueOrDefault(masterId);

    /// <summary>Puts a record in the place of the one with its id, or at the end.</summary>
    public void Put(T record)
    {
        var isHeld = Find(id(record)) is { } held;
        if (isHeld)
            this[IndexOf(Find(id(record))!)] = record;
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
        if (Find(recordId) is { } record)
            Remove(record);
    }

    protected override void InsertItem(int index, T item)
    {
        Forget();
        base.InsertItem(index, item);
    }

    protected override void SetItem(int index, T item)
    {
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

    void Forget() => byId = byMaster = null;

    Dictionary<int, T> Index(Func<T, int> key)
    {
        var index = new Dictionary<int, T>(Count);
        foreach (var record in this)
            index.TryAdd(key(record), record);
        return index;
    }
}
