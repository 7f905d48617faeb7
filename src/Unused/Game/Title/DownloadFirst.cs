using Nerith.UI;

namespace Nerith.Download;

/// <summary>
/// A simple first download without <see cref="AssetBundleDownloadManager"/>: it asks the player, downloads one file
/// after another, and reports by events.
/// </summary>
public sealed class DownloadFirst
{
    public const string Tag = "initial";

    public event Action<string>? OnChangeDownloadType;
    public event Action<float>? OnChangeProgress;
    public event Action? OnFinish, OnError;

    /// <summary>Whether a file has failed or the player has declined. The download ends then.</summary>
    public bool failed { get; private set; }

    /// <param name="asks">Whether the player is asked first, with the size.</param>
    public IEnumerator<Wait> Download(IEnumerable<DownloadData> records, bool asks = true)
    {
        Parameter.TargetFrameRateType = Parameter.FrameRateType.FPS60;
        OnChangeDownloadType?.Invoke("INITIALIZING");
        yield return Wait.For(AssetBundleDownloadManager.Instance.InitializeAddressable());
        if (asks)
            yield return Wait.For(RemoteAssets.SizeOf(Tag).AsObservable()
                .SelectMany(static size => Dialog.Instance.AddDownloadDialog(new(size, "初回ダウンロード確認")))
                .Do(answer => failed = answer != DialogResponse.Yes));
        foreach (var record in records.TakeWhile(_ => !failed))
            yield return Wait.For(Download(record.key, record.revision, Tag));
        Parameter.TargetFrameRateType = Parameter.FrameRateType.FPS30;
        OnFinish?.Invoke();
        OnChangeDownloadType = null;
        OnChangeProgress = null;
        OnFinish = null;
        OnError = null;
    }

    public IEnumerator<Wait> Download(string key, int revision, string tag)
    {
        OnChangeDownloadType?.Invoke(tag);
        OnChangeProgress?.Invoke(0);
        failed |= !ResourceLoader.IsLoadCatalog;
        var files = failed ? [] : DownloadTag.ResolveDependencies(ResourceLoader.CatalogLocater!.Find(tag, typeof(object)));
        for (var i = 0; i < files.Count && !failed; i++)
        {
            var file = RemoteAssets.Download(files[i].PrimaryKey).Work;
            yield return Wait.For(file);
            failed = file.Error is not null;
            if (!failed)
                OnChangeProgress?.Invoke((i + 1f) / files.Count);
        }
        if (failed)
            OnError?.Invoke();
        else
            GamePlayerPrefs.Instance.SetInt(key, revision);
    }
}

/// <summary>A revision that is stored under its key once its files are downloaded.</summary>
public sealed record DownloadData(string key, int revision);
