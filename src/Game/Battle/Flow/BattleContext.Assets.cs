namespace Nerith.Battle;

public sealed partial class BattleContext
{
    readonly Dictionary<(AssetPath, Type), object> loaded = [];
    bool isReleased;

    public IAssetManager Assets { get; } = AppContext.Active.Assets;
    public IAssetPathProvider Path { get; } = AppContext.Active.Path;

    /// <summary>What has been loaded for this battle, and is given back at its end.</summary>
    public List<object> LoadedResourceList { get; } = [];

    /// <summary>
    /// Loads an asset for the rest of the battle. One that has been loaded before is there at once; for an address that does
    /// not exist, nobody is called.
    /// </summary>
    public Wait Load<T>(AssetPath path, Action<T>? then = null) where T : class => Wait.For(Loading(path, then).Take(1));

    /// <summary>The same as a stream, for several loads side by side. The load begins with the call.</summary>
    public Observable<T> Loading<T>(AssetPath path, Action<T>? then = null) where T : class
    {
        var asset = Loaded<T>(path) is { } known ? Observable.Return(known)
            : path.Exists<T>() ? ResourceLoader.AssetBundleLoadAsync<T>(path.Path).Where(fresh => Keep(path, fresh!))!
            : Observable.Empty<T>();
        return then is null ? asset : asset.Do(onNext: then);
    }

    public T? Loaded<T>(AssetPath path) where T : class => loaded.GetValueOrDefault((path, typeof(T))) as T;

    /// <summary>Loads anew what is asked for from now on; what is in use stays until the battle's end.</summary>
    public void ForgetResources() => loaded.Clear();

    void ReleaseResources()
    {
        isReleased = true;
        LoadedResourceList.ForEach(ResourceLoader.Release);
        LoadedResourceList.Clear();
        loaded.Clear();
    }

    bool Keep<T>(AssetPath path, T asset) where T : class
    {
        if (isReleased)
        {
            ResourceLoader.Release(asset);
            return false;
        }
        LoadedResourceList.Add(asset);
        loaded[(path, typeof(T))] = asset;
        return true;
    }
}
