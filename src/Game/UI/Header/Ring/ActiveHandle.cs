namespace Nerith.General;

/// <summary>Keeps the state of an <see cref="ActiveHandleManager"/> on until it is disposed.</summary>
public class ActiveHandle : IDisposable
{
    public ActiveHandle(ActiveHandleManager manager)
    {
        Manager = manager;
        manager.Register(this);
    }

    /// <summary>The manager; null after the handle has been disposed.</summary>
    public ActiveHandleManager? Manager { get; private set; }

    public virtual void Dispose()
    {
        Manager?.Unregister(this);
        Manager = null;
    }
}

/// <summary>A state that is on as long as at least one of its handles exists.</summary>
public class ActiveHandleManager(bool use_lock = false) : IDisposable
{
    readonly HashSet<ActiveHandle> list = [];
    readonly Lock lockObject = new();

    public bool IsActive => Execute(() => list.Count > 0);

    public ActiveHandle CreateHandle() => new(this);

    public void Register(ActiveHandle handle) => Execute(() => list.Add(handle));

    public bool Unregister(ActiveHandle handle) => Execute(() => list.Remove(handle));

    public void Clear() => Execute(list.ToList).ForEach(static handle => handle.Dispose());

    public virtual void Dispose() => Clear();

    T Execute<T>(Func<T> function)
    {
        if (!use_lock)
            return function();
        lock (lockObject)
            return function();
    }
}
