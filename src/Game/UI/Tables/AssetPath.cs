using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// The paths of templates and pictures that screens share. The functions do not check whether a file exists.
/// </summary>
public static partial class AssetPath
{
    public enum CardPattern { Vertical, Full, Evolve, Full_Evolve, Vertical_Evolve }

    static readonly string[] rarityLetters = ["", "R", "SR", "ER", "UR", "LR"];

    public static string ToAssetBundlePath(string path) => ASSET_BUNDLE + path;
    public static string ToTextureIconFramePath(string path) => TEXTURE_ICON_FRAMES_PATH + path;

    public static string ToCandyIconTexturePath() => Bundled(CANDY_ICON_TEXTURE);
    public static string ToCrystalIconTexturePath() => Bundled(CRYSTAL_ICON_TEXTURE);
    public static string ToMoneyIconTexturePath() => Bundled(MONEY_ICON_TEXTURE);
    public static string ToHomeFacilityBgTexturePath() => Bundled(HOME_FACILITY_BG_TEXTURE);

    public static string ToArmorIconTexturePath(int id) => Bundled(ARMOR_ICON_TEXTURE, id);
    public static string ToWeaponIconTexturePath(int id) => Bundled(WEAPON_ICON_TEXTURE, id);
    public static string ToItemIconTexturePath(int id) => Bundled(ITEM_ICON_TEXTURE, id);
    public static string ToMaterialIconTexturePath(int id) => Bundled(MATERIAL_ICON_TEXTURE, id);
    public static string ToSetEffectIconLargeTexturePath(int id) => Bundled(SET_EFFECT_ICON_TEXTURE, id);
    public static string ToPassiveSkillIconLargeTexturePath(int id) => Bundled(PASSIVE_SKILL_ICON_LARGE_TEXTURE, id);
    public static string ToSkillIconTexturePath(int id) => Bundled(SKILL_ICON_TEXTURE, id);
    public static string ToAbilityIconTexturePath(int id) => Bundled(ABILITY_ICON_TEXTURE, id);
    /// <summary>
    /// The picture of a celebrating character. The gestures are listed in content/Figures/Pictures/Celebrations.txt.
    /// </summary>
    public static string ToCelebrationPath(int characterId, string gesture) =>
        ToAssetBundlePath($"UI/Celebrations/{characterId}_{gesture}.png");

    public static string ToCharacterFtTexturePath(int id) => Bundled(CHARA_TEXTURE_FT, id);
    public static string ToCharacterFaceIconTexturePath(int id) => Bundled(CHARACTER_FACE_ICON_TEXTURE, id);
    public static string ToCharacterFaceSmallIconTexturePath(int id) => Bundled(CHARACTER_FACE_SMALL_ICON_TEXTURE, id);
    public static string ToCharacterNameTexturePath(int id) => Bundled(CHARACTER_NAME_TEXTURE, id);
    public static string ToTipBgTexturePath(int id) => Bundled(TIP_BG_TEXTURE, id);
    public static string ToHomeFormBgTexturePath(int id) => Bundled(HOME_FORM_BG_TEXTURE, id);
    public static string ToHomeCharacterProfileTexturePath(int id) => Bundled(HOME_CHARACTER_PROFILE_TEXTURE, id);
    public static string ToHomeCharacterStoryTexturePath(int id) => Bundled(HOME_CHARACTER_STORY_TEXTURE, id);
    public static string ToElementIconTexturePath(int id) => Bundled(ELEMENT_ICON_TEXTURE, id);
    public static string ToLimitedCrystalShopIconTexturePath(int id) => Bundled(LIMITED_CRYSTAL_PRODUCT_IMAGE_PATH, id);
    public static string ToEventLoginBonusBannerTexturePath(int day) => Bundled(EVENT_LOGIN_BONUS_BANNER_TEXTURE, day);
    public static string ToHomeBannerTexturePath(string bannerFile) => Bundled(HOME_BANNER_TEXTURE, bannerFile);
    public static string ToWeaponModelPath(string prefabName) => Bundled(WEAPON_MODEL, prefabName);

    public static string ToCharacterTexturePath(int id, int ids) => Bundled(CHARA_TEXTURE, id, ids, "", "");
    public static string ToEditCharacterTexturePath(int id, int ids) => Bundled(CHARA_TEXTURE, id, ids, "_V", "");

    public static string ToCardTexturePath(int id, int ids, bool evolved) =>
        GetCardPath(CardPattern.Evolve, id, ids, evolved);
    public static string ToCardTexturePath(CardPattern pattern, int id, int ids, bool evolved) =>
        GetCardPath(pattern, id, ids, evolved);
    public static string ToEditCardTexturePath(int id, int ids) => Bundled(CARD_TEXTURE, id, ids, "_V", "");
    public static string ToResultCardTexturePath(int id, int ids) => Bundled(CARD_TEXTURE, id, ids, "_S", "");
    public static string ToFullCardTexturePath(int id, bool full) => Bundled(CARD_TEXTURE_JPG, id, full ? "_F" : "");

    /// <summary>The path of a card's picture; empty for patterns without evolution.</summary>
    public static string GetCardPath(CardPattern pattern, int id, int ids, bool evolved)
    {
        var cut = pattern switch
        {
            CardPattern.Evolve => "",
            CardPattern.Full_Evolve => "_F",
            CardPattern.Vertical_Evolve => "_V",
            _ => null
        };
        return cut is null ? "" : Bundled(CARD_TEXTURE, id, ids, cut, evolved ? "_E" : "");
    }

    public static string ToCardRarityTexturePath(int rarity) =>
        ToTextureIconFramePath(Fill(CARD_RARITY_TEXTURE, rarity, rarityLetters[rarity]));

    public static string ToDeckCardRarityTexturePath(int id) => Fill(DECK_CARD_RARITY_TEXTURE, id);
    public static string ToSkillRankTexturePath(string rank) => Fill(SKILL_RANK_TEXTURE, rank);
    public static string ToWeaponTypeIconTexturePath(string weapon) => Fill(WEAPON_TYPE_ICON_TEXTURE, weapon);
    public static string ToLimitBreakTexturePath() => LIMIT_BREAK_TEXTURE;

    public static string ToRewardTexturePath(eRewardTypes type, int id) => type switch
    {
        eRewardTypes.Item => ToItemIconTexturePath(id),
        eRewardTypes.Weeapon => ToWeaponIconTexturePath(id),
        eRewardTypes.Card => ToCardTexturePath(id, id, evolved: false),
        eRewardTypes.Character => ToArmorIconTexturePath(id),
        eRewardTypes.ExchangePoint or eRewardTypes.Money => ToMoneyIconTexturePath(),
        _ => ToCrystalIconTexturePath()
    };

    public static string ToBattleDropTexturePath(int rarity, bool isClose) =>
        Fill("AssetBundle/UI/UI_battleResult/{0}_{1}.png", rarity, isClose ? "c" : "o");

    static string Bundled(string format, params ReadOnlySpan<object?> values) =>
        ToAssetBundlePath(Fill(format, values));

    static string Fill(string format, params ReadOnlySpan<object?> values) =>
        string.Format(CultureInfo.InvariantCulture, format, values);
}
