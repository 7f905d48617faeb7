using Nerith.UI;

namespace Nerith.Photo;

/// <summary>Keeps touches from the studio's picture while a window is open.</summary>
public sealed class PhotoGuard : PhotoBase, IUpdate
{
    [Authored] readonly Scenode baseInputGuard = null!;

    public void Update() => baseInputGuard.ActiveSelf = Cache.IsSelectMode;
}

/// <summary>Shows the photo points; until there are some, the text stays as it was written.</summary>
public sealed class PhotoPoint : PhotoBase, IUpdate
{
    [Authored] readonly TextEx pointText = null!;

    int photoPoint;

    public void Update()
    {
        if (Data.PhotoPoint == photoPoint)
            return;
        photoPoint = Data.PhotoPoint;
        pointText.SetText(photoPoint);
    }
}
