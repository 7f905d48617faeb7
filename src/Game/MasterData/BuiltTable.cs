namespace Nerith.General;

/// <summary>A table that code makes when it is first used.</summary>
sealed class BuiltTable<T>(Func<IReadOnlyList<T>> make, Func<T, int> id) where T : class
{
    Dictionary<int, T>? byId;

    public IReadOnlyList<T> Rows => field ??= make();

    public T? this[int key] => (byId ??= Rows.ToDictionary(id)).GetValueOrDefault(key);
}
