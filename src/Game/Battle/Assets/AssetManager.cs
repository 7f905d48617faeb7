namespace Nerith.Battle;

/// <summary>Finds the storage of a path.</summary>
public sealed class AssetManager : IAssetManager
{
    readonly Dictionary<AssetStorageID, IAssetStorage> storages = [];

    public void RegisterStorage(AssetStorageID id, IAssetStorage storage) => storages.Add(id, storage);

    public IAssetStorage FindStorage(AssetPath path) => storages[path.StorageID];
}

/// <summary>Leads from an address to the storage that has the asset.</summary>
public interface IAssetManager
{
    void RegisterStorage(AssetStorageID id, IAssetStorage storage);
    IAssetStorage FindStorage(AssetPath path);
}

/// <summary>Finds an asset or a template by its address, whichever storage has it.</summary>
public static class AssetManagerExtensions
{
    public static IAsset<T>? FindAsset<T>(this IAssetManager assets, AssetPath path) where T : class =>
        assets.FindStorage(path).FindAsset<T>(path);

    public static IPrefab FindPrefab(this IAssetManager assets, AssetPath path) =>
        assets.FindStorage(path).FindPrefab(path);

    public static IScene FindScene(this IAssetManager assets, AssetPath path) => assets.FindStorage(path).FindScene(path);
}
