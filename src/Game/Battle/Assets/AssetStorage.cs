namespace Nerith.Battle;

/// <summary>Lists the assets, templates and scenes of one source, each made when it is first asked for.</summary>
public abstract class AssetStorage : IAssetStorage
{
    readonly Dictionary<AssetPath, IAsset> assets = [];
    readonly Dictionary<AssetPath, IPrefab> prefabs = [];
    readonly Dictionary<AssetPath, IScene> scenes = [];

    public IAsset<T>? FindAsset<T>(AssetPath path) where T : class => Find(assets, path, NewAsset<T>) as IAsset<T>;

    public IPrefab FindPrefab(AssetPath path) => Find(prefabs, path, NewPrefab);

    public IScene FindScene(AssetPath path) => Find(scenes, path, NewScene);

    protected abstract IAsset NewAsset<T>(AssetPath path) where T : class;

    protected abstract IPrefab NewPrefab(AssetPath path);

    protected abstract IScene NewScene(AssetPath path);

    static T Find<T>(Dictionary<AssetPath, T> handles, AssetPath path, Func<AssetPath, T> make) =>
        handles.TryGetValue(path, out var handle) ? handle : handles[path] = make(path);
}

/// <summary>Has one handle for each path and kind of asset. Finding a handle loads nothing.</summary>
public interface IAssetStorage
{
    /// <summary>The handle of an asset; null if the path has been used with another type before.</summary>
    IAsset<T>? FindAsset<T>(AssetPath path) where T : class;

    IPrefab FindPrefab(AssetPath path);
    IScene FindScene(AssetPath path);
}

/// <summary>The handles of downloaded assets.</summary>
public sealed class AssetBundleStorage : AssetStorage
{
    protected override IAsset NewAsset<T>(AssetPath path) => new AssetBundleAsset<T>(path);

    protected override IPrefab NewPrefab(AssetPath path) => new AssetBundlePrefab(path);

    protected override IScene NewScene(AssetPath path) => new AssetBundleScene(path);
}

/// <summary>The handles of assets that came with the program.</summary>
public sealed class ResourceStorage : AssetStorage
{
    protected override IAsset NewAsset<T>(AssetPath path) => new ResourcesAsset<T>(path);

    protected override IPrefab NewPrefab(AssetPath path) => new ResourcePrefab(path);

    protected override IScene NewScene(AssetPath path) => new ResourceScene(path);
}
