namespace Nerith.Photo;

/// <summary>A part of the photo studio: it reads the layout, and changes it through the hub.</summary>
public abstract class PhotoBase : Component
{
    // Windows and rows are given theirs by whoever makes them.
    [Authored] PhotoData? photoData;
    [Authored] PhotoEvent? photoEvent;

    protected PhotoData Data => photoData!;

    protected PhotoEvent Hub => photoEvent!;

    protected PhotoCacheData Cache => Data.CacheData;

    /// <summary>For what a list makes: it belongs to the same studio as the list.</summary>
    public void SetPhotoBase(PhotoBase other) => SetPhotoBase(other.Data, other.Hub);

    public void SetPhotoBase(PhotoData data, PhotoEvent hub) => (photoData, photoEvent) = (data, hub);
}
