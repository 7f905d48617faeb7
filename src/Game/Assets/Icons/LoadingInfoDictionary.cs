using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// Pictures in use. Each is loaded once for all who show it, and given back when the last of them lets go.
/// </summary>
sealed class LoadingInfoDictionary : IDisposable
{
    readonly Dictionary<(PictureSetting, int), LoadingInfo> entries = [];

    public int Count => entries.Count;

    /// <summary>
    /// Registers the requester as a user of a picture. The callback runs at once if the picture is there.
    /// </summary>
    public LoadingInfo Add(PictureSetting setting, int id, Component requester, Action<Sprite?>? callback = null)
    {
        var key = KeyOf(setting, id);
        if (!entries.TryGetValue(key, out var entry))
            entries[key] = entry = new LoadingInfo(setting.Load, setting.GetPath(key.Item2));
        entry.Add(requester, callback);
        return entry;
    }

    /// <summary>Ends all of a requester's uses of a picture.</summary>
    public void Remove(PictureSetting setting, int id, Component requester)
    {
        var key = KeyOf(setting, id);
        if (!entries.TryGetValue(key, out var entry))
            return;
        entry.Remove(requester);
        if (entry.RefCount == 0 && entries.Remove(key))
            entry.Dispose();
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values)
            entry.Dispose();
        entries.Clear();
    }

    static (PictureSetting, int) KeyOf(PictureSetting setting, int id) => (setting, setting.HasUniquePath ? id : 0);
}

public enum LoadingStatus { None, Loading, Loaded }

/// <summary>Where the pictures of one kind lie.</summary>
[AuthoredRecord]
public abstract class PictureSetting
{
    [Authored] public LoadType Load { get; set; } = LoadType.AssetBundle;

    /// <summary>The folder.</summary>
    [Authored] public string CommonPath { get; set; } = "";

    /// <summary>The file in it, with "{0}" for the id.</summary>
    [Authored] public string FormatPath { get; set; } = "";

    /// <summary>
    /// Whether each id has a picture of its own. If the path has no place for the id, all ids share one.
    /// </summary>
    public bool HasUniquePath => FormatPath.Contains("{0");

    public string GetPath(int itemID) => FormatPath.Length == 0 ? CommonPath : $"{CommonPath}/{GetFormatPath(itemID)}";

    public string GetFormatPath(int itemID)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, FormatPath, NameOf(itemID));
        }
        catch (FormatException)
        {
            return FormatPath;
        }
    }

    /// <summary>What is written in a path for an id.</summary>
    protected virtual object NameOf(int itemID) => itemID;
}

/// <summary>One picture with its users.</summary>
sealed class LoadingInfo : IDisposable
{
    sealed record LoadCallback(Component Requester, Action<Sprite?>? Callback);

    readonly List<LoadCallback> callbacks = [];
    readonly PictureLoad load;

    public LoadingInfo(LoadType source, string path) => load = new PictureLoad(source, path, SetResource);

    /// <summary>
    /// A picture that could not be loaded counts as loaded too: it is not tried again while it has users.
    /// </summary>
    public LoadingStatus Status { get; private set; } = LoadingStatus.Loading;

    public Sprite? Sprite { get; private set; }

    public int RefCount => callbacks.Count;

    public void Add(Component requester, Action<Sprite?>? callback)
    {
        callbacks.Add(new LoadCallback(requester, callback));
        if (Status == LoadingStatus.Loaded)
            callback?.Invoke(Sprite);
    }

    public void Remove(Component requester) => callbacks.RemoveAll(user => user.Requester == requester);

    /// <summary>Releases the picture. Users that are left get a null sprite, so that none goes on drawing it.</summary>
    public void Dispose()
    {
        SetResource(null);
        callbacks.Clear();
        load.Dispose();
        Status = LoadingStatus.None;
    }

    void SetResource(Texture? texture)
    {
        Status = LoadingStatus.Loaded;
        Sprite = OvraEx.Expand.ToSprite(texture);
        // A callback may remove other users.
        foreach (var user in callbacks.ToArray())
            if (user.Requester.IsAlive && callbacks.Contains(user))
                user.Callback?.Invoke(Sprite);
    }
}
