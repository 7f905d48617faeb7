namespace Nerith.Battle;

public sealed partial class BattleContext
{
    readonly AssetScope loaded = new();

    public IAssetManager Assets { get; } = AppContext.Active.Assets;
    public IAssetPathProvider Path { get; } = AppContext.Active.Path;

    /// <summary>All assets that have been loaded for this battle. They are released at its end.</summary>
    public IReadOnlyCollection<object> LoadedResourceList => loaded.Held;

    /// <summary>
    /// Loads an asset and keeps it until the battle ends. An asset that has been loaded before is there at once. If the
    /// address doesn't exist, the action is not called.
    /// </summary>
    public Wait Load<T>(AssetPath path, Action<T>? then = null) where T : class => Wait.For(Loading(path, then).Take(1));

    /// <summary>
    /// The same as a stream, for loading several assets at the same time. The load begins with the call, not with the
    /// subscription.
    /// </summary>
    public Observable<T> Loading<T>(AssetPath path, Action<T>? then = null) where T : class
    {
        var asset = path.Exists<T>() ? loaded.Load<T>(path.Path) : Observable.Empty<T>();
        return then is null ? asset : asset.Do(onNext: then);
    }

    public T? Loaded<T>(AssetPath path) where T : class => loaded.Find<T>(path.Path);

    /// <summary>Makes the next loads read their assets anew. Assets that are in use stay until the battle ends.</summary>
    public void ForgetResources() => loaded.Forget();
}
