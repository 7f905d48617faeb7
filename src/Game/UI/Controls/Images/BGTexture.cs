using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// Loads a background by its type and number, shows it in a raw image, and releases it when another one is shown.
/// </summary>
public sealed class BGTexture : Component
{
    public enum BGType { None, Main, Chara, Date, Gacha }

    [Authored] readonly RawImageEx image = null!;
    [Authored] readonly BGType type = BGType.None;
    [Authored] int id = -1;

    readonly AssetSlot<Texture> picture = new();
    bool hasBegun;

    /// <summary>Runs once, when the next picture has come.</summary>
    public Action? OnLoaded { get; set; }

    public static string GetBGTexturePath(BGType type, int id) =>
        string.Create(CultureInfo.InvariantCulture, $"Assets/AssetBundle/UI/BG/{type}_{id:000}.png");

    /// <summary>Shows the background with this number; below 1, none.</summary>
    public void SetID(int number)
    {
        if (number == id)
            return;
        id = number;
        if (id > 0)
            Load();
        else
        {
            image.Texture = null;
            picture.Clear();
        }
    }

    public void Load()
    {
        hasBegun = true;
        var hasCome = false;
        picture.Load(GetBGTexturePath(type, id), loaded =>
        {
            hasCome = true;
            Show(loaded);
        }, () => image.Enabled = hasCome);
    }

    protected override void OnStart()
    {
        if (id > 0 && !hasBegun)
            Load();
    }

    protected override void OnDestroy() => picture.Dispose();

    void Show(Texture loaded)
    {
        image.Texture = loaded;
        var waiting = OnLoaded;
        OnLoaded = null;
        waiting?.Invoke();
    }
}

/// <summary>Lets a background cover its parent without being distorted.</summary>
public sealed class BackgroundEx : AspectFitter
{
    protected override void OnCreate() => Mode = AspectMode.Envelope;
}
