namespace Nerith.Download;

/// <summary>
/// Brings downloadable content onto the device, whole tags at a time and one run at a time. It tells of failures and goes on;
/// whoever listens decides whether to stop. The end of a run empties all events.
/// </summary>
public sealed partial class AssetBundleDownloadManager : Component
{
    public const string PrefabPath = "Prefabs/AssetBundleDownloadView";

    /// <summary>A rate up to this begins a phase; every other one can only rise.</summary>
    const float Beginning = 0.0001f;

    static readonly GameComponent<AssetBundleDownloadManager> instance = new();

    readonly ReactiveProperty<bool> pause = new();
    Routine? downloadCoroutine;
    DownloadProgressUI? progressUI;

    public event Action<float>? OnChangeProgress;
    public event Action<Exception>? OnError;
    public event Action<AssetCatalog>? OnLoadedInitialize;
    public event Action<AssetBundleData>? OnStartLoad;

    /// <summary>The catalog or a file has arrived.</summary>
    public event Action? OnLoaded;

    /// <summary>The run is over, however it went.</summary>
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

    /// <summary>The bytes of the run that the player has agreed to; a run that nobody has measured does so itself.</summary>
    public long DownloadingSize { get; set; }

    /// <summary>What first went wrong in the latest run, for those who begin to listen late.</summary>
    public Exception? Failure { get; private set; }

    public static string DownloadingMessage(eDownloadType type) => type == eDownloadType.Catalog ? "Initializing..." : "Downloading...";

    /// <summary>Does nothing while a run is going.</summary>
    public void Download(params eDownloadType[] types)
    {
        if (IsDownloading)
            return;
        IsDownloading = true;
        Failure = null;
        downloadCoroutine = Run(DownloadAll(types));
    }

    /// <summary>Files that are on their way still arrive.</summary>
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

    /// <summary>Shows the run in a corner of whatever scene comes, until it ends.</summary>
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

    /// <summary>The first phase of a run: the catalog, which says what there is to download.</summary>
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

    /// <summary>The newest catalog, fetched if there is none; an error when it cannot be had.</summary>
    static Observable<AssetCatalog> Catalog() => Observable.Defer(static () =>
        ResourceLoader.CatalogLocater is { } catalog && !ResourceLoader.IsCatalogComing
            ? Observable.Return(catalog)
            : Environment.GetURL().DefaultIfEmpty().SelectMany(static environment => environment is null
                ? Observable.Throw<AssetCatalog>(new IOException("The server does not say where its content lies."))
                : ResourceLoader.FetchCatalog(environment.AssetbundleEndpoint).AsObservable().Select(static fetched => fetched!)));

    IEnumerator<Wait> DownloadAll(eDownloadType[] types)
    {
        yield return Wait.For(InitializeAddressable());
        if (Failure is null && DownloadingSize <= 0)
            yield return Wait.For(DownloadSizeCheck(types).Do(size => DownloadingSize = size).Catch<long, Exception>(Report<long>));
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
        // A listener to the last error may have stopped the run already.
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
