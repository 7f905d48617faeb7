using System.Collections;

// These have a namespace of their own because some share their names with types of the runtime.
namespace Nerith.Battle.Containers;

/// <summary>A list that only grows, and that may grow while it is walked.</summary>
public class Array<T> : ArrayImpl<T>, IReadOnlyList<T>
{
    public Array(int capacity) : base(capacity) { }

    public Array(ReadOnlySpan<T> items) : base(items) { }

    public static IReadOnlyList<T> Empty { get; } = new Array<T>(0);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A list that grows by doubling, as groups of commands use it.</summary>
public class ArrayImpl<T> : IArray<T>
{
    const int LeastRoom = 4;

    T[] array;

    public ArrayImpl(int capacity) => array = new T[capacity];

    public ArrayImpl(ReadOnlySpan<T> items) => (array, Count) = (items.ToArray(), items.Length);

    public int Count { get; private set; }

    public T this[int index] =>
        (uint)index < Count ? array[index] : throw new ArgumentOutOfRangeException(nameof(index));

    public void Add(T item)
    {
        if (Count == array.Length)
            Array.Resize(ref array, Math.Max(LeastRoom, 2 * Count));
        array[Count++] = item;
    }

    public void Add(IEnumerable<T> items)
    {
        foreach (var item in items.ToArray())
            Add(item);
    }

    public Enumerator<T> GetEnumerator() => new(this);
}

/// <summary>A list that is read by index.</summary>
public interface IArray<out T>
{
    int Count { get; }

    T this[int index] { get; }
}

/// <summary>
/// Walks a list by index. It asks for the count at every step, and so reaches what is added meanwhile.
/// </summary>
public struct Enumerator<T>(IArray<T> source) : IEnumerator<T>
{
    int i = -1;

    public readonly T Current => i >= 0 ? source[i] : throw new InvalidOperationException("Call MoveNext first.");

    readonly object? IEnumerator.Current => Current;

    public bool MoveNext()
    {
        if (i + 1 >= source.Count)
            return false;
        i++;
        return true;
    }

    public void Reset() => i = -1;

    public readonly void Dispose() { }
}
