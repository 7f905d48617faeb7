namespace Nerith;

public static partial class ResourceLoader
{
    static readonly PerGame<Pending<AssetCatalog>?> catalogHandle = new(static () => null);

    /// <summary>Whether there is a catalog. A return to the title keeps it.</summary>
    public static bool IsLoadCatalog => CatalogLocater is not null;

    internal static bool IsCatalogComing => catalogHandle.Value is { IsDone: false };

    public static AssetCatalog? CatalogLocater => RemoteAssets.Catalog;

    /// <summary>Before there is a catalog, every address counts as existing.</summary>
    public static bool IsExistAddress<T>(string address) =>
        CatalogLocater is not { } catalog || catalog.Find(address, typeof(T)).Count > 0;

    /// <summary>
    /// Fetches the catalog, or its newest version; calls that come meanwhile wait for the same one. The action runs in
    /// any case. A failure is told to <see cref="OnAddressablesError"/> and changes nothing, so that the next call
    /// tries again.
    /// </summary>
    public static void LoadCatalog(string path, Action? onComplete = null) =>
        FetchCatalog(path).Finished += _ => onComplete?.Invoke();

    /// <summary>Fetches the catalog as <see cref="LoadCatalog"/> does, and returns the load.</summary>
    internal static Pending<AssetCatalog> FetchCatalog(string path)
    {
        if (!IsCatalogComing)
            catalogHandle.Value = RemoteAssets.Open(path);
        return catalogHandle.Value!;
    }
}
