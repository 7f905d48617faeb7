namespace Nerith;

/// <summary>
/// Loads downloadable assets and keeps them until it is disposed: for an owner that is no object of the scene, or that
/// asks for the same assets again and again.
/// </summary>
public sealed class AssetScope : IDisposable
{
    readonly List<object> held = [];
    readonly Dictionary<(string, Type), object> byAddress = [];
    readonly Subject<Unit> ended = new();
    int ends;
    bool isDisposed;

    /// <summary>The assets that have been loaded and are still to be given back.</summary>
    public IReadOnlyCollection<object> Held => held;

    /// <summary>An asset that has been loaded before; null if it has not.</summary>
    public T? Find<T>(string path) where T : class => byAddress.GetValueOrDefault((path, typeof(T))) as T;

    /// <summary>
    /// An asset that has been loaded before comes at once. Nothing is delivered for an empty path, after a failure, or
    /// once the scope has ended.
    /// </summary>
    public Observable<T> Load<T>(string? path) where T : class
    {
        if (isDisposed || string.IsNullOrEmpty(path))
            return Observable.Empty<T>();
        if (Find<T>(path) is { } known)
            return Observable.Return(known);
        var begun = ends;
        return ResourceLoader.AssetBundleLoadAsync<T>(path).WhereNotNull().TakeUntil(ended)
            .Where(asset => Keep(path, asset, begun));
    }

    /// <summary>
    /// Forgets which assets have been loaded, so that the next calls load them again. The old ones stay until the scope
    /// ends.
    /// </summary>
    public void Forget() => byAddress.Clear();

    /// <summary>Gives everything back, also what is still on its way. The scope can be used again.</summary>
    public void Clear()
    {
        ends++;
        ended.OnNext(Unit.Default);
        held.ForEach(ResourceLoader.Release);
        held.Clear();
        byAddress.Clear();
    }

    /// <summary>Gives everything back, for good.</summary>
    public void Dispose()
    {
        isDisposed = true;
        Clear();
    }

    bool Keep<T>(string path, T asset, int begun) where T : class
    {
        // The scope may have ended before anybody subscribed to the load.
        if (begun != ends)
        {
            ResourceLoader.Release(asset);
            return false;
        }
        held.Add(asset);
        byAddress[(path, typeof(T))] = asset;
        return true;
    }
}
