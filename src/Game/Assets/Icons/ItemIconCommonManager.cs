using Nerith.OvraEx;

namespace Nerith.UI;

/// <summary>
/// The small sprites that all icons share. They are built in, and most are drawn by the theme, so each is there at
/// once: an icon never stands without its frame. Every stream has one value, the sprite or none.
/// </summary>
public sealed class ItemIconCommonManager : Component, IDisposable
{
    /// <summary>One sprite for each rank, count, element or weapon type.</summary>
    [AuthoredRecord]
    public class RankSettingList : IDisposable
    {
        readonly Dictionary<int, Observable<Sprite?>> loaded = [];

        /// <summary>The rank that the first path is for.</summary>
        [Authored] public int First { get; set; } = 1;

        /// <summary>Names in the manager's atlas, or paths of pictures.</summary>
        [Authored] public string[] Paths { get; set; } = [];

        public Observable<Sprite?> GetSprite(int rank, SpriteAtlas atlas)
        {
            if (rank < First || rank - First >= Paths.Length)
                return Nothing;
            if (!loaded.TryGetValue(rank, out var sprite))
                loaded[rank] = sprite =
                    Observable.Return(atlas[Paths[rank - First]] ?? ResourceLoader.Load<Sprite>(Paths[rank - First]));
            return sprite;
        }

        public void Unload(int rank) => loaded.Remove(rank);

        public void Dispose() => loaded.Clear();
    }

    public sealed class FrameList : RankSettingList
    {
        [Authored] public RankFrameType[] Types { get; set; } = [];
    }

    public sealed class BackGroundList : RankSettingList
    {
        [Authored] public BackGroundType[] Types { get; set; } = [];
    }

    internal static readonly Observable<Sprite?> Nothing = Observable.Return<Sprite?>(null);

    static readonly PerLogin<ItemIconCommonManager?> instance = new(static () => null);

    [Authored] readonly SpriteAtlas atlas = null!;
    [Authored] readonly List<FrameList> settings = [];
    [Authored] readonly List<BackGroundList> backGround = [];
    [Authored] readonly RankSettingList limitBreaks = new(), attributes = new(), weaponTypes = new(), covers = new();

    static ItemIconCommonManager Instance =>
        (instance.Value = Expand.InstancingFromPrefab(instance.Value, "Prefabs/UI/ItemIconCommonManager"))!;

    public static Observable<Sprite?> LoadRankFrame(RankFrameType type, int rank) => Load(Instance.Frames(type), rank);

    public static Observable<Sprite?> LoadBackGround(BackGroundType type, int rank) =>
        Load(Instance.backGround.Find(list => list.Types.Contains(type)), rank);

    public static Observable<Sprite?> LoadLimitBreak(int limitBreak) => Load(Instance.limitBreaks, limitBreak);

    public static Observable<Sprite?> LoadAttribute(eElementType attribute) => Load(Instance.attributes, (int)attribute);

    public static Observable<Sprite?> LoadWeaponType(eWeaponType weaponType) =>
        Load(Instance.weaponTypes, (int)weaponType);

    public static Observable<Sprite?> LoadCover(int rank) => Load(Instance.covers, rank);

    public static void UnloadRankFrame(RankFrameType type, int rank) => instance.Value?.Frames(type)?.Unload(rank);

    public static void UnloadLimitBreak(int limitBreak) => instance.Value?.limitBreaks.Unload(limitBreak);

    public static void UnloadAttribute(eElementType attribute) => instance.Value?.attributes.Unload((int)attribute);

    public static void UnloadWeaponType(eWeaponType weaponType) => instance.Value?.weaponTypes.Unload((int)weaponType);

    public static void UnloadCover(int rank) => instance.Value?.covers.Unload(rank);

    /// <summary>Forgets every sprite, as the return to the title does by itself.</summary>
    public static void Release()
    {
        var former = instance.Value;
        instance.Reset();
        former.Alive()?.Node.DestroyNow();
    }

    public void Dispose()
    {
        foreach (var list in (RankSettingList[])[.. settings, .. backGround, limitBreaks, attributes, weaponTypes,
            covers])
            list.Dispose();
    }

    protected override void OnCreate() => Scenes.Keep(Node);

    static Observable<Sprite?> Load(RankSettingList? list, int rank) => list?.GetSprite(rank, Instance.atlas) ?? Nothing;

    FrameList? Frames(RankFrameType type) => settings.Find(list => list.Types.Contains(type));
}

/// <summary>Frames, stars and letters that tell a rank or an element.</summary>
public enum RankFrameType
{
    None, WordFrame, StarFrame, Word, Star, WeaponStar, PortraitStar, PartyDeckCharacterStarFrame,
    AttributeIconBase, AttributeLeft, AttributeBottomRight, MemorabiliaFarme, CharaBack, StarFrameWithStar
}

public enum BackGroundType { Default, MemorabiliaBase, CharacterBG, CharacterBUC_BG, CardBG }
