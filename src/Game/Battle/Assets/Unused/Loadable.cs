namespace Nerith.Battle;

/// <summary>A handle's one asset and its load. An asset that does not exist counts as loaded, with no value.</summary>
/// <param name="name">The path by which the program's own files know it.</param>
public abstract class Loadable<T>(string name) : ILoadable where T : class
{
    Operation<T>? request;

    public Status<AssetState> Status => IsCached ? new(AssetState.Loaded, 1) : default;

    protected T? Cache { get; private set; }
    protected bool IsCached { get; private set; }

    public void Load()
    {
        if (!IsCached)
            SetCache(ResourceLoader.Load<T>(name));
    }

    public void LoadAsync()
    {
        if (IsCached || request is not null)
            return;
        request = Assets.LoadAsync<T>(name);
        request.Finished += finished =>
        {
            if (finished == request)
                SetCache(finished.Value);
        };
    }

    public abstract void Unload(bool force);

    /// <summary>The name under which a downloadable asset would have come with the program.</summary>
    protected static string BuiltInName(AssetPath path) => Path.ChangeExtension(path.Path.Replace("Assets/", ""), null);

    /// <summary>A load has ended.</summary>
    protected abstract void NotifyAsyncObservers();

    /// <summary>Forgets the asset, and a load that is under way.</summary>
    protected void ClearCache()
    {
        request = null;
        Cache = null;
        IsCached = false;
    }

    void SetCache(T? asset)
    {
        request = null;
        Cache = asset;
        IsCached = true;
        NotifyAsyncObservers();
    }
}
