namespace Nerith.Battle;

/// <summary>
/// Holds one object of each type, which is made when it is first asked for. Disposing empties the registry; it can be used
/// again.
/// </summary>
public sealed class TypedRegistry : IDisposable
{
    readonly Dictionary<Type, object?> cache = [];

    public T Get<T>(Func<T> create) where T : class? =>
        (T)(cache.TryGetValue(typeof(T), out var made) ? made : cache[typeof(T)] = create())!;

    public void Dispose()
    {
        foreach (var made in cache.Values.OfType<IDisposable>())
            made.Dispose();
        cache.Clear();
    }
}
