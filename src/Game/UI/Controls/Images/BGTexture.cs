using System.Globalization;

namespace Nerith.UI;

/// <summary>Loads a background by its kind and number into the raw image beside it, and gives it back when it is done with.</summary>
public sealed class BGTexture : Component
{
    public enum BGType { None, Main, Chara, Date, Gacha }

    [Authored] readonly RawImageEx image = null!;
    [Authored] readonly BGType type = BGType.None;
    [Authored] int id = -1;

    Texture? texture;
    IDisposable? disposable;

    /// <summary>Runs once, when the next picture has come.</summary>
    public Action? OnLoaded { get; set; }

    public static string GetBGTexturePath(BGType type, int id) =>
        string.Create(CultureInfo.InvariantCulture, $"Assets/AssetBundle/UI/BG/{type}_{id:000}.png");

    /// <summary>Shows another background; a number below 1 shows none.</summary>
    public void SetID(int number)
    {
        if (number == id)
            return;
        id = number;
        ClearObservable();
        if (id < 1)
            image.Texture = null;
        else
            Load();
    }

    public void Load()
    {
        ClearObservable();
        var hasCome = false;
        disposable = ResourceLoader.AssetBundleLoadAsync<Texture>(GetBGTexturePath(type, id)).Subscribe(loaded =>
        {
            hasCome = true;
            Next(loaded);
        }, _ => image.Enabled = hasCome);
    }

    protected override void OnStart()
    {
        if (id > 0 && disposable is null)
            Load();
    }

    protected override void OnDestroy()
    {
        ClearObservable();
        ClearTexture();
    }

    void Next(Texture? loaded)
    {
        ClearTexture();
        image.Texture = texture = loaded;
        var waiting = OnLoaded;
        OnLoaded = null;
        waiting?.Invoke();
    }

    void ClearObservable() => disposable?.Dispose();

    void ClearTexture()
    {
        ResourceLoader.Release(texture);
        texture = null;
    }
}

/// <summary>Lets a background cover its parent without being distorted.</summary>
public sealed class BackgroundEx : AspectFitter
{
    protected override void OnCreate() => Mode = AspectMode.Envelope;
}
