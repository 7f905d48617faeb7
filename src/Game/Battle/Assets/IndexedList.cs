using System.Collections;

namespace Nerith.Battle;

/// <summary>A list in which each item keeps its id until it is removed. The lowest free id is used first.</summary>
public sealed class IndexedList<T> : IEnumerable<T>
{
    (T Value, bool HasValue)[] slots = [];
    int lowestFree;

    public int Count { get; private set; }

    public int Capacity => slots.Length;

    public T this[int id]
    {
        get => slots[id].Value;
        set => slots[id].Value = value;
    }

    public bool Contains(int id) => id >= 0 && id < slots.Length && slots[id].HasValue;

    public int Add(T item)
    {
        var id = lowestFree;
        if (id == slots.Length)
            Array.Resize(ref slots, Math.Max(1, 2 * id));
        slots[id] = (item, true);
        Count++;
        while (Contains(lowestFree))
            lowestFree++;
        return id;
    }

    public void Remove(int id)
    {
        if (!slots[id].HasValue)
            return;
        slots[id] = default;
        Count--;
        lowestFree = Math.Min(lowestFree, id);
    }

    /// <summary>Makes room for a number of further items.</summary>
    public void EnsureCapacity(int count) => Array.Resize(ref slots, Math.Max(slots.Length, Count + count));

    public void Clear()
    {
        Array.Clear(slots);
        Count = lowestFree = 0;
    }

    /// <summary>Enumerates the items in the order of their ids. The list may change meanwhile.</summary>
    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator(IndexedList<T> source) : IEnumerator<T>
    {
        int index;

        public T Current { get; private set; } = default!;

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (index < source.Capacity)
                if (source.slots[index++] is (var value, true))
                {
                    Current = value;
                    return true;
                }
            return false;
        }

        public void Reset() => index = 0;

        public readonly void Dispose() { }
    }
}
