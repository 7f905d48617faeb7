/*
 * Finds the clip or icon for a character's expression in steps that can span frames: file name,
 * settings prefab, address of the asset, asset. Loads by heroine id go straight to the settings,
 * while loads by file name first pass through the table of FacialNPCManager, which may name
 * another character's. Prefabs, clips and icons go through Fetch, which keeps one Load per address
 * in a shared dictionary, so that requests for the same address wait for the same load.
 */
using Nerith.EventMacro;
using static Nerith.General.FacialDefine;

namespace Nerith.General;

/// <summary>
/// Loads the clips and icons of characters' expressions, and keeps them until it is disposed, at the title at the latest.
/// Every load calls its action once. For what cannot be loaded it passes null, or the character's default icon.
/// </summary>
public sealed class FacialManager : IDisposable
{
    public const string FACIAL_SETTING_PATH = "Assets/AssetBundle/Graphics/Prefabs/Facial/";

    const string CommonSettings = "Facial/NPC_Common";

    static readonly PerLogin<FacialManager> instance = new(static () => new());

    readonly AssetScope assets = new();
    readonly Dictionary<string, Load> loads = [];

    public static FacialManager Instance => instance.Value;

    /// <summary>
    /// Pads the id to two digits: 7 gives PC_07.
    /// </summary>
    public static string HeroineFileName(int heroineId) => $"PC_{heroineId:00}";

    public static string FacialSettingPath(string fileName) => $"{FACIAL_SETTING_PATH}{fileName}.prefab";

    public IEnumerator<Wait> LoadAnimationClip(int heroineId, eFacialTags tag, Action<AnimationClip?> take) =>
        WithSettings(HeroineFileName(heroineId), settings => FetchClip(settings, tag, take));

    public IEnumerator<Wait> LoadAnimationClip(string fileName, eFacialTags tag, Action<AnimationClip?> take) =>
        WithBorrowedSettings(fileName, settings => FetchClip(settings, tag, take));

    public IEnumerator<Wait> LoadIcon(int heroineId, eFacialTags tag, Action<Texture?> take) =>
        WithSettings(HeroineFileName(heroineId), settings => FetchIcon(settings, tag, take));

    public IEnumerator<Wait> LoadIcon(string fileName, eFacialTags tag, Action<Texture?> take) =>
        WithBorrowedSettings(fileName, settings => FetchIcon(settings, tag, take));

    /// <summary>Releases everything. Loads that are still running end with null; later ones load again.</summary>
    public void Dispose()
    {
        // A waiting Fetch holds its Load itself, so clearing the dictionary alone would not end
        // its wait.
        foreach (var load in loads.Values)
        {
            load.Value = null;
            load.IsOver = true;
        }
        loads.Clear();
        assets.Clear();
    }

    IEnumerator<Wait> WithBorrowedSettings(string fileName, Func<FacialSettings?, IEnumerator<Wait>> use)
    {
        // The table has to be through before the next step reads fileName, which its callback
        // overwrites. Without a table the name stays as it is.
        yield return Wait.For(Fetch<Scenode>(FacialSettingPath(nameof(FacialNPCManager)),
            table => fileName = table?.Get<FacialNPCManager>()?.Replace(fileName) ?? fileName));
        // A name that the table replaces with an empty one has no settings at all, not even the
        // common ones, so clip and icon are null.
        yield return Wait.For(fileName == "" ? use(null) : WithSettings(fileName, use));
    }

    IEnumerator<Wait> WithSettings(string fileName, Func<FacialSettings?, IEnumerator<Wait>> use)
    {
        Scenode? template = null;
        yield return Wait.For(Fetch<Scenode>(FacialSettingPath(fileName), found => template = found));
        // A character without a prefab of its own gets the common settings.
        yield return Wait.For(use((template ?? ResourceLoader.Load<Scenode>(CommonSettings))?.Get<FacialSettings>()));
    }

    IEnumerator<Wait> FetchClip(FacialSettings? settings, eFacialTags tag, Action<AnimationClip?> take) =>
        Fetch(settings?.AnimationClipAddress(settings.Find(tag)) ?? "", take);

    IEnumerator<Wait> FetchIcon(FacialSettings? settings, eFacialTags tag, Action<Texture?> take) =>
        Fetch<Texture>(settings?.IconAddress(settings.Find(tag)) ?? "", icon => take(icon ?? settings?.DefaultIcon));

    IEnumerator<Wait> Fetch<T>(string address, Action<T?> take) where T : class
    {
        // A load that ended without a value is begun again at the next request, so a failure
        // doesn't stick. One still running is joined.
        if (!loads.TryGetValue(address, out var load) || load is { IsOver: true, Value: null })
            loads[address] = load = Begin<T>(address);
        while (!load.IsOver)
            yield return Wait.Frame;
        take(load.Value as T);
    }

    Load Begin<T>(string address) where T : class
    {
        // An empty or unknown address counts as over from the start, so Fetch passes null without
        // waiting a frame.
        var load = new Load { IsOver = address == "" || !ResourceLoader.IsExistAddress<T>(address) };
        if (!load.IsOver)
            assets.Load<T>(address).Subscribe(value => load.Value = value, _ => load.IsOver = true);
        return load;
    }

    sealed class Load
    {
        public object? Value { get; set; }
        public bool IsOver { get; set; }
    }
}
