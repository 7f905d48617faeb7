namespace Nerith.Battle;

/// <summary>
/// Handlers that are called in the order they were added, each at most once a raising. While they run, they may add and
/// remove handlers: one that is added runs in the same raising, one that is removed before its turn does not.
/// </summary>
public abstract class MultiDelegate<TDelegate> : IMultiDelegate<TDelegate> where TDelegate : Delegate
{
    readonly List<Handler> functions = [];
    int walk, removals;

    public TDelegate Execute => field ??= CreateExecutor();

    public IDisposable Add(TDelegate function)
    {
        var handler = Find(function) ?? new(function);
        functions.Add(handler);
        return new Attachment(this, handler);
    }

    public void Dispose() => functions.Clear();

    public Enumerator GetEnumerator()
    {
        walk++;
        return new(this);
    }

    protected abstract TDelegate CreateExecutor();

    Handler? Find(TDelegate function)
    {
        foreach (var handler in functions)
            if (ReferenceEquals(handler.Function.Target, function.Target) && handler.Function.Equals(function))
                return handler;
        return null;
    }

    /// <summary>
    /// Walks the handlers. If a handler raises the same event again, that inner walk calls all of them, and this one
    /// has none left.
    /// </summary>
    public struct Enumerator(MultiDelegate<TDelegate> source)
    {
        int next, removalsSeen = source.removals;
        TDelegate? current;

        public readonly TDelegate Current => current ?? throw new InvalidOperationException("Call MoveNext first.");

        public bool MoveNext()
        {
            if (removalsSeen != source.removals)
            {
                removalsSeen = source.removals;
                next = 0;
            }
            while (next < source.functions.Count)
            {
                var handler = source.functions[next++];
                if (handler.LastWalk == source.walk)
                    continue;
                handler.LastWalk = source.walk;
                current = handler.Function;
                return true;
            }
            return false;
        }
    }

    /// <summary>A function that was added twice stands in the list twice, as one handler.</summary>
    sealed class Handler(TDelegate function)
    {
        public TDelegate Function => function;
        public int LastWalk { get; set; }
    }

    sealed class Attachment(MultiDelegate<TDelegate> source, Handler handler) : IDisposable
    {
        bool isDisposed;

        public void Dispose()
        {
            if (!isDisposed && source.functions.Remove(handler))
                source.removals++;
            isDisposed = true;
        }
    }
}

/// <summary>A list of handlers that is called like one of them.</summary>
public interface IMultiDelegate<TDelegate> : IDisposable where TDelegate : Delegate
{
    /// <summary>Calls all handlers.</summary>
    TDelegate Execute { get; }

    /// <summary>Adds a handler. Disposing the result removes it again.</summary>
    IDisposable Add(TDelegate function);
}
