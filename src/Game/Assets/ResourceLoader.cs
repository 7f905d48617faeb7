namespace Nerith;

/// <summary>
/// Gives the game its art, templates and texts: what is built into the program by path, what has been downloaded by
/// address. A downloaded asset belongs to its receiver, who gives it back with one <see cref="Release"/>.
/// An empty path is no failure: it gives nothing.
/// </summary>
public static partial class ResourceLoader
{
    static readonly PerGame<bool> isFeatureLoad = new(static () => false);
    static readonly PerGame<List<object>> featureAddressables = new(static () => []);

    /// <summary>Raised with the path when a load begins.</summary>
    public static event Action<string>? OnStart;

    /// <summary>Raised with the path when a load has delivered.</summary>
    public static event Action<string>? OnFinish;

    /// <summary>Every failure of a downloadable asset, whoever asked for it.</summary>
    public static Observable<AssetException> OnAddressablesError =>
        Observable.FromEvent<AssetException>(static handler => RemoteAssets.Failed += handler,
            static handler => RemoteAssets.Failed -= handler);

    /// <summary>
    /// Whether copies that came with the program stand in for downloads. What had to be downloaded meanwhile is given
    /// back when it is switched off.
    /// </summary>
    public static bool IsFeatureLoad
    {
        get => isFeatureLoad.Value;
        set
        {
            if (!value)
            {
                featureAddressables.Value.ForEach(RemoteAssets.Release);
                featureAddressables.Value.Clear();
            }
            isFeatureLoad.Value = value;
        }
    }

    /// <summary>Loads a built-in asset at once; null if there is none.</summary>
    public static T? Load<T>(string? path) where T : class
    {
        if (string.IsNullOrEmpty(path))
            return null;
        OnStart?.Invoke(path);
        var asset = Assets.Load<T>(path);
        OnFinish?.Invoke(path);
        return asset;
    }

    /// <summary>
    /// Delivers a built-in asset in a later frame. The load begins with the call, not with the subscription.
    /// </summary>
    public static Observable<T?> LoadAsync<T>(string? path) where T : class
    {
        if (string.IsNullOrEmpty(path))
            return Observable.Return<T?>(null);
        OnStart?.Invoke(path);
        var load = Assets.LoadAsync<T>(path);
        load.Finished += _ => OnFinish?.Invoke(path);
        return load.AsObservable();
    }

    /// <summary>
    /// Loads a downloadable asset for one subscriber. The load begins with the call. Trouble with the network or the
    /// disk is settled with the player; after any other failure the stream ends without a value, and the game returns
    /// to the title.
    /// </summary>
    public static Observable<T?> AssetBundleLoadAsync<T>(string? path) where T : class
    {
        if (string.IsNullOrEmpty(path))
            return Observable.Return<T?>(null);
        if (!IsFeatureLoad)
            return new AddressablesKivoLoader<T>(path, () => RemoteAssets.Load<T>(path), RemoteAssets.Release)!;
        if (InAppResourcesSetting.Instance.ResourcePath<T>(path) is { Length: > 0 } copy)
            return Observable.Defer(() => LoadAsync<T>(copy))
                .Select(T? (asset) =>
                    asset ?? throw new FileNotFoundException($"Resources.LoadAsync<{typeof(T).Name}>({copy})"));
        if (!IsLoadCatalog)
            return Observable.Return<T?>(null);
        return new AddressablesKivoLoader<T>(path, () => RemoteAssets.Load<T>(path), RemoteAssets.Release)
            .Do(featureAddressables.Value.Add)!;
    }

    /// <summary>Loads a downloadable scene. Failures are treated as by <see cref="AssetBundleLoadAsync"/>.</summary>
    public static Observable<Scene?> AssetBundleSceneLoadAsync(string? path, SceneMode mode)
    {
        if (string.IsNullOrEmpty(path))
            return Observable.Return<Scene?>(null);
        if (IsFeatureLoad && InAppResourcesSetting.Instance.ScenePath(path) is { Length: > 0 } copy)
            return LoadSceneAsync(copy, mode);
        return new AddressablesKivoLoader<Scene>(path, () => Scenes.Load(path, mode),
            static scene => Scenes.Unload(scene))!;
    }

    /// <summary>The built-in scene that is named like the path's file, once for each subscription.</summary>
    public static Observable<Scene?> LoadSceneAsync(string path, SceneMode mode) => Observable.Defer(() =>
    {
        OnStart?.Invoke(path);
        return Scenes.Load(Path.GetFileNameWithoutExtension(path), mode).AsObservable().Do(_ =>
        {
            OnFinish?.Invoke(path);
            GameQualitySettings.Instance.ReflectCurrentQuality();
        });
    });

    /// <summary>Gives back what <see cref="AssetBundleLoadAsync"/> has delivered.</summary>
    public static void Release(object? asset)
    {
        if (asset is not null && (!IsFeatureLoad || featureAddressables.Value.Remove(asset)))
            RemoteAssets.Release(asset);
    }
}
