namespace Nerith.Battle;

/// <summary>The base of handles that load one asset. An asset that does not exist counts as loaded, and is null.</summary>
/// <param name="name">The path of the asset among the program's own files.</param>
public abstract class Loadable<T>(string name) : ILoadable where T : class
{
    Pending<T>? request;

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

    /// <summary>The name that a downloadable asset would have among the program's own files.</summary>
    protected static string BuiltInName(AssetPath path) => Path.ChangeExtension(path.Path.Replace("Assets/", ""), null);

    /// <summary>Called when a load has ended.</summary>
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
