namespace Nerith.UI;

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
