namespace Nerith.Battle;

/// <summary>Something that follows a unit's events, usually to count its turns or actions.</summary>
public interface ICharacterStatusObserver : IDisposable
{
    /// <summary>Follows a unit until the result is disposed.</summary>
    IDisposable Observe(ICharacterStatus source);
}

/// <summary>
/// Joins subscriptions into one. Most of a unit's containers are empty, and joining nothing makes no garbage.
/// </summary>
static class Subscription
{
    public static IDisposable Empty { get; } = new EmptyDisposable();

    public static IDisposable And(this IDisposable first, IDisposable second)
    {
        if (first == Empty)
            return second;
        return second == Empty ? first : new Pair(first, second);
    }

    public static IDisposable ObserveAll(this IReadOnlyList<ICharacterStatusObserver> observers, ICharacterStatus source)
    {
        var all = Empty;
        for (var i = 0; i < observers.Count; i++)
            all = all.And(observers[i].Observe(source));
        return all;
    }

    public static void DisposeAll(params IEnumerable<IDisposable> parts)
    {
        foreach (var part in parts)
            part.Dispose();
    }

    sealed class EmptyDisposable : IDisposable
    {
        public void Dispose() { }
    }

    sealed class Pair(IDisposable first, IDisposable second) : IDisposable
    {
        public void Dispose()
        {
            first.Dispose();
            second.Dispose();
        }
    }
}
