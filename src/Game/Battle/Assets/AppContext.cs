namespace Nerith.Battle;

/// <summary>The asset storages and paths of the present battle.</summary>
public sealed class AppContext : IAppContext
{
    static readonly PerGame<AppContext> instance = new(static () => new());

    AppContext()
    {
        Assets.RegisterStorage(AssetStorageID.Resources, new ResourceStorage());
        Assets.RegisterStorage(AssetStorageID.AssetBundles, new AssetBundleStorage());
    }

    public static IAppContext Active => instance.Value;

    public IAssetManager Assets { get; } = new AssetManager();
    public IAssetPathProvider Path { get; } = AssetPathProvider.GetInstance();

    /// <summary>
    /// Makes the next battle begin with empty storages. Nothing is unloaded, and objects that still hold this context can go
    /// on using it.
    /// </summary>
    public static void Dispose()
    {
        if (instance.Exists)
            instance.Value.Path.Dispose();
        instance.Reset();
    }
}

/// <summary>What battle code needs to reach its assets.</summary>
public interface IAssetContext
{
    IAssetManager Assets { get; }
    IAssetPathProvider Path { get; }
}

/// <summary>Everything by which battles find and load assets, for as long as the game runs.</summary>
public interface IAppContext : IAssetContext;
