namespace Nerith.Download;

/// <summary>
/// Downloads whole groups of files (tags), one download at a time. After an error it reports that and goes on; a
/// listener can stop it. At the end of a download, all events lose their listeners.
/// </summary>
public sealed partial class AssetBundleDownloadManager : Component
{
    public const string PrefabPath = "Prefabs/AssetBundleDownloadView";

    /// <summary>A progress up to this value starts a new phase. Otherwise the progress never falls.</summary>
    const float Beginning = 0.0001f;

    static readonly GameComponent<AssetBundleDownloadManager> instance = new();

    readonly ReactiveProperty<bool> pause = new();
    Routine? downloadCoroutine;
    DownloadProgressUI? progressUI;

    public event Action<float>? OnChangeProgress;
    public event Action<Exception>? OnError;
    public event Action<AssetCatalog>? OnLoadedInitialize;
    public event Action<AssetBundleData>? OnStartLoad;

    /// <summary>The catalog or a file has been downloaded.</summary>
    public event Action? OnLoaded;

    /// <summary>The download has ended, also after errors.</summary>
    public event Action? OnFinish;

    public event Action<eDownloadType>? OnChangeDownloadType;

    public static AssetBundleDownloadManager Instance => instance.Value;

    public bool IsDownloading { get; private set; }

    public bool IsPausing
    {
        get => pause.Value;
        set => pause.Value = value;
    }

    public eDownloadType CurrentDownloadType
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnChangeDownloadType?.Invoke(value);
        }
    } = eDownloadType.Non;

    public float CurrentProgress { get; private set; }

    /// <summary>
    /// The size of the download in bytes. If nobody has set it, the download measures it at its beginning.
    /// </summary>
    public long DownloadingSize { get; set; }

    /// <summary>
    /// The first error of the latest download, for listeners that were added after it; null if there was none.
    /// </summary>
    public Exception? Failure { get; private set; }

    public static string DownloadingMessage(eDownloadType type) =>
        type == eDownloadType.Catalog ? "Initializing..." : "Downloading...";

    /// <summary>Starts a download. It does nothing if one is running.</summary>
    public void Download(params eDownloadType[] types)
    {
        if (IsDownloading)
            return;
        IsDownloading = true;
        Failure = null;
        downloadCoroutine = Run(DownloadAll(types));
    }

    /// <summary>Ends the download. Files that have been requested are still completed.</summary>
    public void Stop()
    {
        if (!IsDownloading)
            return;
        downloadCoroutine?.Stop();
        DownloadComplete();
    }

    public void Pause() => IsPausing = IsDownloading;

    public void UnPause() => IsPausing = false;

    public void Progress(float rate)
    {
        CurrentProgress = Math.Clamp(rate > Beginning ? MathF.Max(rate, CurrentProgress) : rate, 0, 1);
        OnChangeProgress?.Invoke(CurrentProgress);
    }

    public void Error(Exception? error)
    {
        if (error is null)
            return;
        Failure ??= error;
        OnError?.Invoke(error);
    }

    /// <summary>Shows the progress in a corner of the screen, in every scene, until the download ends.</summary>
    public void DisplayProgressUI()
    {
        if (progressUI.Alive() is not null)
            return;
        progressUI = ResourceLoader.Load<Scenode>(PrefabPath)!.Instantiate(Node).Get<DownloadProgressUI>()!;
        UI.UIManager.Instance.SetUiCamera(progressUI.Node.Get<Canvas>()!);
        SetProgress(CurrentProgress);
        OnChangeProgress += SetProgress;
        OnFinish += HideProgressUI;
    }

    public void HideProgressUI()
    {
        OnChangeProgress -= SetProgress;
        progressUI.Alive()?.Node.DestroyNow();
        progressUI = null;
    }

    /// <summary>The first phase of a download: fetches the catalog, which lists all files.</summary>
    public IEnumerator<Wait> InitializeAddressable()
    {
        yield return Wait.For(Catalog().Do(catalog =>
        {
            Progress(0);
            OnChangeDownloadType?.Invoke(eDownloadType.Catalog);
        }).IgnoreElements().Catch<AssetCatalog, Exception>(Report<AssetCatalog>));
        while (IsPausing)
            yield return Wait.Frame;
        if (ResourceLoader.CatalogLocater is not { } locator)
            yield break;
        Progress(1);
        OnLoadedInitialize?.Invoke(locator);
        OnLoaded?.Invoke();
    }

    protected override void OnDestroy() => ClearEvents();

    /// <summary>The catalog, which is fetched if needed. It ends in an error if that fails.</summary>
    static Observable<AssetCatalog> Catalog() => Observable.Defer(static () =>
        ResourceLoader.CatalogLocater is { } catalog && !ResourceLoader.IsCatalogComing
            ? Observable.Return(catalog)
            : Environment.GetURL().DefaultIfEmpty().SelectMany(static environment => environment is null
                ? Observable.Throw<AssetCatalog>(new IOException("The server does not say where its content lies."))
                : ResourceLoader.FetchCatalog(environment.AssetbundleEndpoint).AsObservable()
                    .Select(static fetched => fetched!)));

    IEnumerator<Wait> DownloadAll(eDownloadType[] types)
    {
        yield return Wait.For(InitializeAddressable());
        if (Failure is null && DownloadingSize <= 0)
            yield return Wait.For(DownloadSizeCheck(types).Do(size => DownloadingSize = size)
                .Catch<long, Exception>(Report<long>));
        if (Failure is null)
            foreach (var type in types)
                yield return Wait.For(DownloadInternal(Find(type) ?? throw new ArgumentException($"{type} is not a tag.", nameof(types))));
        DownloadComplete();
    }

    IEnumerator<Wait> DownloadInternal(AssetBundleData data)
    {
        Progress(0);
        CurrentDownloadType = data.eDownloadType;
        OnStartLoad?.Invoke(data);
        var tag = new DownloadTag(data);
        using var listening = Disposable.Combine(
            ResourceLoader.OnAddressablesError.Subscribe(Error),
            tag.DownloadSize.Subscribe(bytes => Progress((float)bytes / Math.Max(DownloadingSize, 1))),
            tag.Exception.Subscribe(Error),
            tag.LoadedHandle.WhereNotNull().Subscribe(_ => OnLoaded?.Invoke()),
            pause.Subscribe(isPaused => tag.Pause = isPaused));
        yield return Wait.For(tag.Load());
        if (tag.Exception.CurrentValue is null)
            DownloadInternalFinish(data);
    }

    void DownloadInternalFinish(AssetBundleData data)
    {
        Progress(1);
        data.revision = AssetBundleData.Downloaded;
        data.SaveRevision();
        GetTagInfo(data.eDownloadType).downloaded = true;
    }

    void DownloadComplete()
    {
        // A listener may have stopped the download already, after the last error.
        if (!IsDownloading)
            return;
        var finished = OnFinish;
        ClearEvents();
        IsDownloading = false;
        IsPausing = false;
        downloadCoroutine = null;
        CurrentDownloadType = eDownloadType.Non;
        CurrentProgress = 0;
        DownloadingSize = 0;
        finished?.Invoke();
    }

    void ClearEvents()
    {
        OnChangeProgress = null;
        OnError = null;
        OnLoadedInitialize = null;
        OnStartLoad = null;
        OnLoaded = null;
        OnFinish = null;
        OnChangeDownloadType = null;
    }

    void SetProgress(float rate)
    {
        progressUI!.SetFullSize(DownloadingSize);
        progressUI.SetProgress(rate);
    }

    Observable<T> Report<T>(Exception error)
    {
        Error(error);
        return Observable.Empty<T>();
    }
}
