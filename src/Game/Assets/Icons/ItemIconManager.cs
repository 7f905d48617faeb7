using Nerith.OvraEx;

namespace Nerith.UI;

/// <summary>
/// Knows the pictures and frames of each kind of item icon, and shares the pictures among the icons of a scene.
/// </summary>
public sealed class ItemIconManager : Component
{
    public sealed class LoadSetting : PictureSetting
    {
        [Authored] public ItemIconType Type { get; set; } = ItemIconType.None;
        [Authored] public RankFrameType Frame { get; set; }
        [Authored] public RarityType Rarity { get; set; }
        [Authored] public BackGroundType BackGround { get; set; }

        protected override object NameOf(int itemID) => Type switch
        {
            ItemIconType.SkillCategory => (SkillCategoryIcon)itemID,
            ItemIconType.SkillAttribute => (SkillAttributeIcon)itemID,
            ItemIconType.Skill => (SkillCardIcon)itemID,
            _ => itemID
        };
    }

    static readonly PerGame<ItemIconManager?> instance = new(static () => null);

    [Authored] readonly List<LoadSetting> settings = [];

    readonly LoadingInfoDictionary loadingInfoDictionary = new();

    public static ItemIconManager Instance =>
        instance.Value = Expand.InstancingFromPrefab(instance.Value, "Prefabs/UI/ItemIconManager")!;

    /// <summary>How many pictures are held.</summary>
    public int Count => loadingInfoDictionary.Count;

    /// <summary>How pictures of a kind are loaded; null for a kind without pictures.</summary>
    public LoadSetting? this[ItemIconType type]
    {
        get
        {
            foreach (var setting in settings)
                if (setting.Type == type)
                    return setting;
            return null;
        }
    }

    /// <summary>
    /// Registers the script as a user of a picture until <see cref="UnloadIcon"/>. The stream has one value: the
    /// sprite, or null.
    /// </summary>
    public static Observable<Sprite?> LoadSprite(ItemIconType type, int itemID, Component script)
    {
        if (Instance[type] is not { } setting)
            return ItemIconCommonManager.Nothing;
        var arrival = new ReplaySubject<Sprite?>(1);
        Instance.loadingInfoDictionary.Add(setting, itemID, script, sprite =>
        {
            arrival.OnNext(sprite);
            arrival.OnCompleted();
        });
        return arrival;
    }

    public static void UnloadIcon(ItemIconType type, int itemID, Component script)
    {
        if (instance.Value.Alive() is { } manager && manager[type] is { } setting)
            manager.loadingInfoDictionary.Remove(setting, itemID, script);
    }

    public static Observable<Sprite?> LoadRankFrameSprite(ItemIconType type, int rank) =>
        Ranked(type, rank) is { } setting
            ? ItemIconCommonManager.LoadRankFrame(setting.Frame, rank)
            : ItemIconCommonManager.Nothing;

    public static Observable<Sprite?> LoadRarityImageSprite(ItemIconType type, int rank) =>
        Ranked(type, rank)?.Rarity switch
    {
        RarityType.Star => ItemIconCommonManager.LoadRankFrame(RankFrameType.Star, rank),
        RarityType.Word => ItemIconCommonManager.LoadRankFrame(RankFrameType.Word, rank),
        RarityType.StarFrameWithStar => ItemIconCommonManager.LoadRankFrame(RankFrameType.StarFrameWithStar, rank),
        RarityType.WeaponStar => ItemIconCommonManager.LoadRankFrame(RankFrameType.WeaponStar, rank),
        _ => ItemIconCommonManager.Nothing
    };

    public static Observable<Sprite?> LoadBackGroundSprite(ItemIconType type, int rank) =>
        Ranked(type, rank) is { BackGround: not BackGroundType.Default and var style }
            ? ItemIconCommonManager.LoadBackGround(style, rank)
            : ItemIconCommonManager.Nothing;

    internal static Observable<Sprite?> LoadDefaultBackGroundSprite() =>
        ItemIconCommonManager.LoadBackGround(BackGroundType.Default, 1);

    protected override void OnDestroy() => loadingInfoDictionary.Dispose();

    static LoadSetting? Ranked(ItemIconType type, int rank) => rank == 0 ? null : Instance[type];
}

/// <summary>How a kind of icon shows its rarity.</summary>
public enum RarityType { None, Star, Word, StarFrameWithStar, WeaponStar }
