namespace Nerith.General;

/// <summary>Keeps a state on until it is disposed.</summary>
public class ActiveHandle : IDisposable
{
    public ActiveHandle(ActiveHandleManager manager) => (Manager = manager).Register(this);

    /// <summary>None once it is disposed.</summary>
    public ActiveHandleManager? Manager { get; private set; }

    public virtual void Dispose()
    {
        Manager?.Unregister(this);
        Manager = null;
    }
}

/// <summary>A state that is on while any of its handles lives.</summary>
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
