namespace Nerith.Battle.Containers;

/// <summary>A value that is set later. Reading it before that is an error.</summary>
public sealed class Lazy<T> : ILazy<T>
{
    public bool HasValue { get; private set; }

    public T Value
    {
        get => HasValue
            ? field!
            : throw new InvalidOperationException("Nothing has been put here yet; ask HasValue first.");
        set
        {
            field = value;
            HasValue = true;
        }
    }
}

public interface ILazy<T>
{
    T Value { get; set; }
    bool HasValue { get; }
}

/// <summary>A list that has a value once something has been added.</summary>
public sealed class LazyList<T> : ILazyList<T>
{
    public List<T> List { get; } = [];
    public bool HasValue => List.Count > 0;

    public void Add(T item) => List.Add(item);

    public void Clear() => List.Clear();
}

public interface ILazyList<T>
{
    List<T> List { get; }
    bool HasValue { get; }

    void Add(T item);

    void Clear();
}
