namespace Nerith.Battle;

public sealed partial class BattleContext
{
    readonly AssetScope loaded = new();

    public IAssetManager Assets { get; } = AppContext.Active.Assets;
    public IAssetPathProvider Path { get; } = AppContext.Active.Path;

    /// <summary>What has been loaded for this battle, and is given back at its end.</summary>
    public IReadOnlyCollection<object> LoadedResourceList => loaded.Held;

    /// <summary>
    /// Loads an asset for the rest of the battle. One that has been loaded before is there at once; for an address that does
    /// not exist, nobody is called.
    /// </summary>
    public Wait Load<T>(AssetPath path, Action<T>? then = null) where T : class => Wait.For(Loading(path, then).Take(1));

    /// <summary>The same as a stream, for several loads side by side. The load begins with the call.</summary>
    public Observable<T> Loading<T>(AssetPath path, Action<T>? then = null) where T : class
    {
        var asset = path.Exists<T>() ? loaded.Load<T>(path.Path) : Observable.Empty<T>();
        return then is null ? asset : asset.Do(onNext: then);
    }

    public T? Loaded<T>(AssetPath path) where T : class => loaded.Find<T>(path.Path);

    /// <summary>Loads anew what is asked for from now on; what is in use stays until the battle's end.</summary>
    public void ForgetResources() => loaded.Forget();
}
