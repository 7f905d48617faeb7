namespace Nerith.Photo;

/// <summary>
/// A component of the photo studio. It reads the layout from <see cref="Data"/>, and changes it through <see
/// cref="Hub"/>. Its creator has to connect it to the studio before its first frame.
/// </summary>
public abstract class PhotoBase : Component
{
    PhotoData? photoData;
    PhotoEvent? photoEvent;

    protected PhotoData Data => photoData!;

    protected PhotoEvent Hub => photoEvent!;

    protected PhotoCacheData Cache => Data.CacheData;

    /// <summary>Connects all components below a node to a studio.</summary>
    public static void Connect(Scenode node, PhotoData data, PhotoEvent hub)
    {
        foreach (var part in node.AllBelow<PhotoBase>(inactive: true))
            part.SetPhotoBase(data, hub);
    }

    /// <summary>Connects this component to the studio of another one.</summary>
    public void SetPhotoBase(PhotoBase other) => SetPhotoBase(other.Data, other.Hub);

    public void SetPhotoBase(PhotoData data, PhotoEvent hub)
    {
        photoData = data;
        photoEvent = hub;
    }
}
