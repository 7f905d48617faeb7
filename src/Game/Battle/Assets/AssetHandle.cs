namespace Nerith.Battle;

/// <summary>One asset, with the count of its holders.</summary>
public abstract class AssetHandle<T>(string name) : Loadable<T>(name), IAsset<T>, IAssetSource<T> where T : class
{
    public const int SynchronousReferenceID = -1;

    readonly IndexedList<Action<Reference<T>>?> waiters = new();
    int referenceCount;

    Reference<T> Held => new(this, SynchronousReferenceID);

    public Reference<T> HoldReference()
    {
        Load();
        referenceCount++;
        return Held;
    }

    public Reference<T> HoldReferenceAsync(Action<Reference<T>>? loaded)
    {
        if (!IsCached)
        {
            LoadAsync();
            return new(this, waiters.Add(loaded));
        }
        referenceCount++;
        loaded?.Invoke(Held);
        return Held;
    }

    public T? Refer(int id) => Cache;

    public void Release(int id)
    {
        if (IsCached)
            referenceCount = Math.Max(0, referenceCount - 1);
        else if (waiters.Contains(id))
            waiters.Remove(id);
    }

    public override void Unload(bool force)
    {
        if (!force && (referenceCount > 0 || waiters.Count > 0))
            return;
        ClearCache();
        waiters.Clear();
    }

    protected override void NotifyAsyncObservers()
    {
        var waiting = waiters.ToList();
        waiters.Clear();
        referenceCount += waiting.Count;
        foreach (var waiter in waiting)
            waiter?.Invoke(Held);
    }
}

/// <summary>An asset of any type, as a storage lists it.</summary>
public interface IAsset : ILoadable;

/// <summary>An asset that is loaded when somebody holds it, and released with the last who does.</summary>
public interface IAsset<T> : IAsset where T : class
{
    Reference<T> HoldReference();

    /// <summary>
    /// Loads the asset and calls back when it is there; at once, if it is loaded already. Releasing the result before that
    /// cancels the callback.
    /// </summary>
    Reference<T> HoldReferenceAsync(Action<Reference<T>>? loaded);
}

/// <summary>What hands out numbered references to an object, and counts those that are not yet returned.</summary>
public interface IAssetSource<out T> where T : class
{
    T? Refer(int id);
    void Release(int id);
}

/// <summary>A hold on a loaded asset, which keeps it in memory until <see cref="Release"/>.</summary>
public readonly record struct Reference<T>(IAssetSource<T>? Source, int Id) where T : class
{
    public T? Value => Source?.Refer(Id);

    public void Release() => Source?.Release(Id);
}

/// <summary>An asset of the downloaded content.</summary>
public sealed class AssetBundleAsset<T>(AssetPath path) : AssetHandle<T>(BuiltInName(path)) where T : class;

/// <summary>An asset that came with the program.</summary>
public sealed class ResourcesAsset<T>(AssetPath path) : AssetHandle<T>(path.Path) where T : class;
