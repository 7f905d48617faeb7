namespace Nerith.General;

/// <summary>Shared things by key. One that was held leaves as soon as nobody holds it any more.</summary>
public class AutoReleaseDictionary<TKey, T> : Dictionary<TKey, ReferenceResource<T>> where TKey : notnull where T : class
{
    /// <summary>Told of each thing that leaves.</summary>
    public Action<T?>? OnRelease { get; set; }

    public void Add(TKey key, T value) => Add(key, new ReferenceResource<T>(value));

    public new virtual void Add(TKey key, ReferenceResource<T> entry)
    {
        base.Add(key, entry);
        entry.OnRelease = count =>
        {
            if (count == 0)
                DataRelease(key, entry);
        };
    }

    public new bool Remove(TKey key)
    {
        if (!TryGetValue(key, out var entry))
            return false;
        Let(entry);
        return base.Remove(key);
    }

    public new void Clear()
    {
        foreach (var entry in Values.ToList())
            Let(entry);
        base.Clear();
        OnRelease = null;
    }

    protected virtual void DataRelease(TKey key, ReferenceResource<T> release) => Remove(key);

    void Let(ReferenceResource<T> entry)
    {
        OnRelease?.Invoke(entry.Resource);
        entry.Dispose();
    }
}

public enum LoadStatus { Loading, Loaded, Invalid }

/// <summary>How far the loading of one key has come, and who waits for it.</summary>
public sealed class LoadingStatus<T>
{
    public LoadStatus Status { get; set; } = LoadStatus.Invalid;

    public Action<T?>? OnComplete { get; set; }

    public bool IsLoaded => Status == LoadStatus.Loaded;

    public void Complete(T? resource)
    {
        var waiting = OnComplete;
        OnComplete = null;
        waiting?.Invoke(resource);
    }
}

/// <summary>Shared things that take time to load: the first who asks loads, the others wait for the same one.</summary>
public sealed class AutoReleaseLoadingDictionary<TKey, T> : AutoReleaseDictionary<TKey, T>
    where TKey : notnull where T : class
{
    readonly Dictionary<TKey, LoadingStatus<ReferenceResource<T>.Referenced>> loadingStatuses = [];

    /// <summary>
    /// True when the caller must load the thing and add it; the callback gets a reference in any case.
    /// </summary>
    public bool AddLoadingKey(TKey key, Action<ReferenceResource<T>.Referenced?> onComplete)
    {
        if (TryGetValue(key, out var held))
            onComplete(held.CreateReference());
        else if (loadingStatuses.TryGetValue(key, out var status))
            status.OnComplete += onComplete;
        else
            return loadingStatuses.TryAdd(key, new() { Status = LoadStatus.Loading, OnComplete = onComplete });
        return false;
    }

    public override void Add(TKey key, ReferenceResource<T> entry)
    {
        base.Add(key, entry);
        if (!loadingStatuses.Remove(key, out var status))
            return;
        status.Status = LoadStatus.Loaded;
        status.Complete(entry.CreateReference());
    }
}

/// <summary>References by key, given back when they are taken out.</summary>
public sealed class ReferencedDictionary<TKey, T> : Dictionary<TKey, ReferenceResource<T>.Referenced?>
    where TKey : notnull where T : class
{
    public new bool Remove(TKey key)
    {
        if (!TryGetValue(key, out var reference))
            return false;
        reference?.Dispose();
        return base.Remove(key);
    }

    public new void Clear()
    {
        foreach (var reference in Values)
            reference?.Dispose();
        base.Clear();
    }
}

/// <summary>Subscriptions by name.</summary>
public sealed class AddressablesDisposables : Dictionary<string, IDisposable>;
