namespace Nerith.Download;

/// <summary>
/// Downloads the files of one tag, several at a time. If one fails, the error is reported, and the others go on.
/// </summary>
public sealed class DownloadTag(AssetBundleData data)
{
    readonly List<AssetDownload> inFlight = [];
    long done;

    /// <summary>The bytes that have been downloaded. Failed files count with their whole size.</summary>
    public ReactiveProperty<long> DownloadSize { get; } = new();

    /// <summary>The latest error; null if there was none.</summary>
    public ReactiveProperty<Exception?> Exception { get; } = new();

    /// <summary>The file that ended last.</summary>
    public ReactiveProperty<AssetDownload?> LoadedHandle { get; } = new();

    /// <summary>While this is true, no further file is requested.</summary>
    public bool Pause { get; set; }

    public IEnumerator<Wait> Load()
    {
        if (ResourceLoader.CatalogLocater is { } catalog)
            yield return Wait.For(LoadResources(ResolveDependencies(catalog.Find(data.tag, typeof(object)))));
        else
            Exception.Value = new AssetException(data.tag, "there is no catalog to look it up in");
    }

    /// <summary>The files (bundles) that contain the assets and everything they need, each only once.</summary>
    public static IReadOnlyList<AssetLocation> ResolveDependencies(IEnumerable<AssetLocation> locations) =>
        [.. locations.SelectMany(static location => location.Dependencies).DistinctBy(static bundle => bundle.PrimaryKey)];

    IEnumerator<Wait> LoadResources(IReadOnlyList<AssetLocation> bundles)
    {
        var cap = GameQualitySettings.Instance.DownloadThreadNum();
        for (var next = 0; next < bundles.Count || inFlight.Count > 0;)
        {
            if (next < bundles.Count && inFlight.Count < cap && !Pause)
            {
                Start(RemoteAssets.Download(bundles[next++].PrimaryKey));
                continue;
            }
            yield return Wait.Frame;
            Sweep();
        }
    }

    void Start(AssetDownload file)
    {
        if (file.Total == 0)
            LoadedHandle.Value = file;
        else
            inFlight.Add(file);
    }

    void Sweep()
    {
        while (inFlight.Find(static file => file.Work.IsDone) is { } ended)
        {
            inFlight.Remove(ended);
            done += ended.Total;
            if (ended.Work.Error is { } error)
                Exception.Value = error;
            LoadedHandle.Value = ended;
        }
        DownloadSize.Value = done + inFlight.Sum(static file => Math.Min(file.Received, file.Total));
    }
}
