namespace Nerith.Engine;

/// <summary>
/// Assets that a server offers, by their address. Each load is given back with one <see cref="Release"/>; the last one
/// frees the asset. A failure is reported to the caller and by <see cref="Failed"/>.
/// </summary>
public static class RemoteAssets
{
    static readonly Lock making = new();
    static BundleCache? cache;

    /// <summary>What the server offers; null before a catalog has been opened.</summary>
    public static AssetCatalog? Catalog { get; private set; }

    /// <summary>Raised for every failure, before the caller hears of it.</summary>
    public static event Action<AssetException>? Failed;

    /// <summary>
    /// The folders of downloaded bundles. Whatever is deleted there is downloaded again when it is needed.
    /// </summary>
    public static IReadOnlyList<string> CacheFolders => [Cache.Folder];

    internal static BundleCache Cache
    {
        get
        {
            // Loads ask from several threads at once; two caches would write the same download over each other.
            lock (making)
            {
                var folder = DataFolder.At("Bundles");
                if (cache?.Folder != folder)
                    cache = new BundleCache(folder);
                return cache;
            }
        }
    }

    /// <summary>
    /// Reads the catalog at an address, also to see whether it has changed. If that fails, the former one stays.
    /// </summary>
    public static Pending<AssetCatalog> Open(string address)
    {
        var pending = Run(address, () => ReadCatalog(new Uri(address)));
        pending.Finished += done => Catalog = done.Value ?? Catalog;
        return pending;
    }

    /// <summary>
    /// Reads the catalog again. Later loads use the bundles that it names; assets that are already loaded stay as they
    /// are.
    /// </summary>
    public static Pending<AssetCatalog> Renew()
    {
        var pending = Open(Current.Address.AbsoluteUri);
        pending.Finished += static _ => LoadedAsset.Forget();
        return pending;
    }

    /// <summary>The bytes that are still to be downloaded for an address, a bundle or a label.</summary>
    public static Pending<long> SizeOf(string key) =>
        Run(key, () => Task.FromResult(Missing(key).Sum(bundle => bundle.Size)));

    /// <summary>Starts to download all that an address, a bundle or a label needs and that is not here yet.</summary>
    public static AssetDownload Download(string key) => new(key, Missing(key), Current.Address);

    public static Pending<T> Load<T>(string address) where T : class => Run(address, async () =>
    {
        var catalog = Current;
        if (catalog.Find(address, typeof(T)).FirstOrDefault() is not { } location)
            throw new AssetException(address, $"the catalog has no such {typeof(T).Name}");
        var transfers = location.Dependencies.Select(needed => Cache.Fetch(needed.Bundle, catalog.Address)).ToList();
        foreach (var transfer in transfers)
            await transfer.Done.ConfigureAwait(false);
        return (T)LoadedAsset.Take(typeof(T), location, catalog);
    });

    /// <summary>Releases what one load has delivered.</summary>
    public static void Release(object asset) => LoadedAsset.Release(asset);

    /// <summary>Deletes downloaded bundles that the catalog does not have any more.</summary>
    public static void CleanCache() => Cache.KeepOnly(Current.Bundles);

    internal static void Reset()
    {
        Catalog = null;
        Failed = null;
        LoadedAsset.Reset();
    }

    /// <summary>Runs work in the background whose failures are raised by <see cref="Failed"/>.</summary>
    internal static Pending<T> Run<T>(string key, Func<Task<T>> work)
    {
        var pending = new Pending<T>();
        PendingWork.Run(async () =>
        {
            try
            {
                pending.Finish(await work().ConfigureAwait(false));
            }
            catch (Exception error)
            {
                var failure = error as AssetException ?? new AssetException(key, error.Message, cause: error);
                MainThread.Post(() => Guard.Raise(Failed, failure));
                pending.Fail(failure);
            }
        });
        return pending;
    }

    static AssetCatalog Current => Catalog ?? throw new InvalidOperationException("no catalog has been opened");

    static List<Bundle> Missing(string key) => [.. Current.BundlesOf(key).Where(bundle => !Cache.Has(bundle))];

    static async Task<AssetCatalog> ReadCatalog(Uri address)
    {
        var result = await new WebExchange("GET", address.AbsoluteUri).SendAsync().ConfigureAwait(false);
        return result.Error is null ? new AssetCatalog(Nerith.Formats.Catalog.Read(result.Body), address)
            : throw new AssetException(address.AbsoluteUri, result.Error, result);
    }
}
