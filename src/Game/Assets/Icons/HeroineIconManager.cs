using Nerith.OvraEx;

namespace Nerith.UI;

/// <summary>
/// Shares the pictures of heroines among their icons, from scene to scene, until the return to the title.
/// </summary>
public sealed class HeroineIconManager : Component, IDisposable
{
    public sealed class HeroineLoadSetting : PictureSetting
    {
        [Authored] public HeroineIconType Type { get; set; } = HeroineIconType.None;
    }

    static readonly PerGame<HeroineIconManager?> instance = new(static () => null);

    [Authored] readonly List<HeroineLoadSetting> settingList = [];

    readonly LoadingInfoDictionary loadingInfoDictionary = new();

    public static HeroineIconManager Instance =>
        instance.Value = Expand.InstancingFromPrefab(instance.Value, "Prefabs/UI/HeroineIconManager")!;

    /// <summary>How many pictures are held.</summary>
    public int Count => loadingInfoDictionary.Count;

    public HeroineLoadSetting? GetLoadSettings(HeroineIconType type) => settingList.Find(setting => setting.Type == type);

    /// <summary>
    /// Registers the script as a user of a picture until <see cref="UnloadIcon"/>. The callback gets the texture, or
    /// null.
    /// </summary>
    public void LoadIcon(HeroineIconType type, int heroineID, Action<Texture?>? onComplete, Component script)
    {
        if (GetLoadSettings(type) is { } setting)
            loadingInfoDictionary.Add(setting, heroineID, script, sprite => onComplete?.Invoke(sprite?.Texture));
        else
            onComplete?.Invoke(null);
    }

    public void LoadIcon(HeroineIconType type, MCharacter? fixedCharaData, Action<Texture?>? onComplete, Component script)
    {
        if (fixedCharaData is null)
            onComplete?.Invoke(null);
        else
            LoadIcon(type, fixedCharaData.Id, onComplete, script);
    }

    public static void UnloadIcon(HeroineIconType type, int heroineID, Component script)
    {
        if (instance.Value.Alive() is { } manager && manager.GetLoadSettings(type) is { } setting)
            manager.loadingInfoDictionary.Remove(setting, heroineID, script);
    }

    /// <summary>Gives back every picture.</summary>
    public static void Release() => instance.Value.Alive()?.Dispose();

    public void Dispose() => loadingInfoDictionary.Dispose();

    protected override void OnCreate()
    {
        Scenes.Keep(Node);
        PerLogin.OnEnd(Release);
    }

    protected override void OnDestroy() => Dispose();
}
