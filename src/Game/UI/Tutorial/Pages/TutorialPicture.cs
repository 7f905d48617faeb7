using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The pictures of the tutorial's pages are diagrams of the game's own shapes and art, so they are sharp at any size and never
/// show an older look than the game. Each hundred of numbers is one template in Tutorial/Pictures.
/// </summary>
public static class TutorialPicture
{
    /// <summary>The original of a picture, to be copied; none if there is no such number.</summary>
    public static Scenode? Find(int number) =>
        ResourceLoader.Load<Scenode>($"Tutorial/Pictures/{number / 100 * 100:D4}")?.Find($"{number}");
}

/// <summary>Shows a downloadable picture in the raw image beside it, which is unseen until then.</summary>
[OnQuad]
public sealed class DownloadedArt : Component
{
    /// <summary>The path below Assets/AssetBundle/UI.</summary>
    [Authored] public string Address { get; } = "";

    PictureLoad? load;

    /// <summary>Shows the picture at a whole address instead. The action follows when it has come, or is known to be missing.</summary>
    public void Show(string path, Action? arrived = null)
    {
        var image = Node.Get<RawImageEx>()!;
        image.SetTexture(null);
        load?.Dispose();
        load = new(LoadType.AssetBundle, path, texture =>
        {
            image.SetTexture(texture);
            arrived?.Invoke();
        });
    }

    protected override void OnCreate()
    {
        if (Address != "")
            Show($"Assets/AssetBundle/UI/{Address}.png");
    }

    protected override void OnDestroy() => load?.Dispose();
}
