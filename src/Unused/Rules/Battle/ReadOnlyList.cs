/*
 * Wraps a list without copying it, so later changes to the source show through; both interface
 * enumerators go through the typed GetEnumerator.
 */
using System.Collections;

namespace Nerith.Battle.Containers;

/// <summary>A read-only view of another list.</summary>
public sealed class ReadOnlyList<T>(IList<T> source) : IArray<T>, IReadOnlyList<T>
{
    public int Count => source.Count;

    public T this[int index] => source[index];

    public Enumerator<T> GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
