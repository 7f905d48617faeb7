namespace Nerith.UI;

/// <summary>Loads a downloadable picture and shows it in the raw image on the same node.</summary>
[OnQuad]
public sealed class DownloadedArt : Component
{
    /// <summary>The picture's path below Assets/AssetBundle/UI, without its extension.</summary>
    [Authored] public string Address { get; } = "";

    PictureLoad? load;

    /// <summary>
    /// Shows the picture with this full address. The action runs when it is loaded or turns out to be missing.
    /// </summary>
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
