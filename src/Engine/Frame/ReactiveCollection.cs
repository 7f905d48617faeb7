using System.Collections.ObjectModel;

namespace Nerith.Engine;

/// <summary>A list with a stream for each kind of change. The streams fire after the change has been made.</summary>
public class ReactiveCollection<T> : Collection<T>, IDisposable
{
    readonly Subject<(int Index, T Item)> added = new();
    readonly Subject<(int Index, T Item)> removed = new();
    readonly Subject<(int Index, T Old, T New)> replaced = new();
    readonly Subject<Unit> cleared = new();
    readonly Subject<int> counted = new();

    public ReactiveCollection()
    {
    }

    public ReactiveCollection(IEnumerable<T> items) : base([.. items])
    {
    }

    public Observable<(int Index, T Item)> Added => added;

    public Observable<(int Index, T Item)> Removed => removed;

    public Observable<(int Index, T Old, T New)> Replaced => replaced;

    public Observable<Unit> Cleared => cleared;

    /// <summary>The new number of items whenever it has changed.</summary>
    public Observable<int> Counted => counted;

    /// <summary>Ends all its streams; the items stay readable.</summary>
    public void Dispose()
    {
        added.OnCompleted();
        removed.OnCompleted();
        replaced.OnCompleted();
        cleared.OnCompleted();
        counted.OnCompleted();
        GC.SuppressFinalize(this);
    }

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        added.OnNext((index, item));
        counted.OnNext(Count);
    }

    protected override void RemoveItem(int index)
    {
        var item = this[index];
        base.RemoveItem(index);
        removed.OnNext((index, item));
        counted.OnNext(Count);
    }

    protected override void SetItem(int index, T item)
    {
        var old = this[index];
        base.SetItem(index, item);
        replaced.OnNext((index, old, item));
    }

    protected override void ClearItems()
    {
        var count = Count;
        base.ClearItems();
        cleared.OnNext(Unit.Default);
        if (count > 0)
            counted.OnNext(0);
    }
}
