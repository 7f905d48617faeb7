namespace Nerith.Photo;

/// <summary>
/// A part of the photo studio: it reads the layout, and changes it through the hub. Whoever makes it tells it which studio it
/// belongs to, before its first frame.
/// </summary>
public abstract class PhotoBase : Component
{
    PhotoData? photoData;
    PhotoEvent? photoEvent;

    protected PhotoData Data => photoData!;

    protected PhotoEvent Hub => photoEvent!;

    protected PhotoCacheData Cache => Data.CacheData;

    /// <summary>Everything below a node belongs to a studio.</summary>
    public static void Connect(Scenode node, PhotoData data, PhotoEvent hub)
    {
        foreach (var part in node.AllBelow<PhotoBase>(inactive: true))
            part.SetPhotoBase(data, hub);
    }

    /// <summary>For what a list makes: it belongs to the same studio as the list.</summary>
    public void SetPhotoBase(PhotoBase other) => SetPhotoBase(other.Data, other.Hub);

    public void SetPhotoBase(PhotoData data, PhotoEvent hub)
    {
        photoData = data;
        photoEvent = hub;
    }
}
