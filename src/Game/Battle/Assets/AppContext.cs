namespace Nerith.Battle;

/// <summary>The storages and paths of one battle. Whoever still holds them after its end can go on using them.</summary>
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

    /// <summary>The next battle begins with empty storages. Nothing is unloaded.</summary>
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

public interface IAppContext : IAssetContext;
