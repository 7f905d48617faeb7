namespace Nerith.UI;

/// <summary>
/// Loads one picture and holds it until it is disposed. It calls back exactly once, with null if there is no such
/// picture: a missing icon is no reason to return to the title.
/// </summary>
sealed class PictureLoad : IDisposable
{
    readonly LoadType source;
    readonly IDisposable subscription;
    Action<Texture?>? waiting;
    Texture? texture;

    /// <summary>For a built-in or missing picture, the callback runs before this returns.</summary>
    public PictureLoad(LoadType source, string path, Action<Texture?> arrived)
    {
        (this.source, waiting) = (source, arrived);
        var stream = source switch
        {
            LoadType.Resources => Observable.Return(ResourceLoader.Load<Texture>(path)),
            LoadType.AssetBundle when IsOffered(path) => ResourceLoader.AssetBundleLoadAsync<Texture>(path),
            _ => Observable.Empty<Texture?>()
        };
        subscription = stream.Subscribe(Answer, _ => Answer(null), _ => Answer(null));
    }

    public void Dispose()
    {
        waiting = null;
        subscription.Dispose();
        if (source == LoadType.AssetBundle)
            ResourceLoader.Release(texture);
        texture = null;
    }

    static bool IsOffered(string path)
    {
        if (!ResourceLoader.IsLoadCatalog)
            return ResourceLoader.IsFeatureLoad;
        var exists = ResourceLoader.IsExistAddress<Texture>(path);
        if (!exists)
            Log.Warn($"There is no picture \"{path}\".");
        return exists;
    }

    void Answer(Texture? arrived)
    {
        if (waiting is not { } receiver)
            return;
        waiting = null;
        texture = arrived;
        receiver(arrived);
    }
}

/// <summary>Where an icon's pictures come from.</summary>
public enum LoadType { None, Resources, AssetBundle }
