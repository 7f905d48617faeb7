namespace Nerith.UI;

// The formats of the paths of pictures, the names of sprites, and the templates of panels.
public static partial class AssetPath
{
    public const string ASSET_BUNDLE = "Assets/AssetBundle/";
    public const string TEXTURE_ICON_FRAMES_PATH = "Textures/IconFrames/";
    public const string CANDY_ICON_TEXTURE = "UI/Icons/Commons/candy.png";
    public const string CRYSTAL_ICON_TEXTURE = "UI/Icons/Commons/crystal.png";
    public const string MONEY_ICON_TEXTURE = "UI/Icons/Commons/money.png";
    public const string ARMOR_ICON_TEXTURE = "UI/Icons/Armors/{0}/{0}.png";
    public const string WEAPON_ICON_TEXTURE = "UI/Icons/weapons/{0}/{0}.png";
    public const string ITEM_ICON_TEXTURE = "UI/Icons/Items/{0}/{0}.png";
    public const string MATERIAL_ICON_TEXTURE = "UI/Icons/Materials/{0}/{0}.png";
    public const string SET_EFFECT_ICON_TEXTURE = "UI/Icons/SetEffect/{0}/icon.png";
    public const string SKILL_ICON_TEXTURE = "UI/Icons/Skills/{0}/{0}.png";
    public const string PASSIVE_SKILL_ICON_LARGE_TEXTURE = "UI/RaidBoss/PassiveSkill/{0}/{0}.png";
    public const string CARD_TEXTURE = "UI/Cards/{0}/{1}{2}{3}.png";
    public const string CARD_TEXTURE_JPG = "UI/Cards/{0}/{0}{1}.jpg";
    public const string CHARA_TEXTURE = "UI/Icons/Characters/{0}/{1}{2}{3}.png";
    public const string CHARA_TEXTURE_FT = "UI/Icons/Characters/{0}/{0}_FT.png";
    public const string CHARACTER_FACE_ICON_TEXTURE = "UI/Character/PCs/PC_0{0}/PC_{0:D2}_IconFace.png";
    public const string CHARACTER_FACE_SMALL_ICON_TEXTURE = "UI/Character/PCs/PC_{0:D2}/PC_{0:D2}_IconFaceSmall.png";
    public const string TIP_BG_TEXTURE = "UI/BG/TIP_{0:D3}.png";
    public const string WEAPON_MODEL = "Graphics/Prefabs/WEPs/{0}_R.prefab";
    public const string HOME_FACILITY_BG_TEXTURE = "UI/BG/HomeBg_Facility.png";
    public const string HOME_FORM_BG_TEXTURE = "UI/BG/HomeBg_Form{0}.png";
    public const string HOME_CHARACTER_PROFILE_TEXTURE = "UI/Profiles/PC_{0:D2}_Profile.png";
    public const string HOME_CHARACTER_STORY_TEXTURE = "UI/Icons/Stories/{0}.png";
    public const string ELEMENT_ICON_TEXTURE = "UI/Icons/Elements/iconElement{0}.png";
    public const string CHARACTER_NAME_TEXTURE = "UI/Character/PCs/PC_0{0}/PC_{0:D2}_name.png";
    public const string CARD_RARITY_TEXTURE = "ICON_rareS{0}{1}";
    public const string DECK_CARD_RARITY_TEXTURE = "UI07_P_Star{0}";
    public const string SKILL_RANK_TEXTURE = "IC_rank{0}";
    public const string LIMIT_BREAK_TEXTURE = "IC_LimitBreak";
    public const string WEAPON_TYPE_ICON_TEXTURE = "IconWeapon_{0}";
    public const string LIMITED_CRYSTAL_PRODUCT_IMAGE_PATH = "UI/Icons/ShopLimited/{0}/{0}.png";
    public const string HOME_BANNER_TEXTURE = "UI/Banner/{0}";
    public const string EVENT_LOGIN_BONUS_BANNER_TEXTURE = "UI/EventLoginBonusBanner/{0}.png";
    public const string ABILITY_ICON_TEXTURE = "UI/Icons/Ability/{0}/icon.png";

    public const string ICONSMALL_BOOKMARK_DISABLE_SPRITE = "IconSmall_BookmarkDisable";
    public const string ICONSMALL_BOOKMARK_ENABLE_SPRITE = "IconSmall_BookmarkEnable";
    public const string ICONSMALL_EVOLUTION_SPRITE = "IconSmall_Evolution";
    public const string ICONSMALL_EVOLUTIONBLANK_SPRITE = "IconSmall_EvolutionBlank";
    public const string TAB_ENABLE_SPRITE = "TabVertical_Enable_FullRect";
    public const string TAB_DISABLE_SPRITE = "TabVertical_Disable_FullRect";
    public const string TAB_HORIZON_ENABLE_SPRITE = "Tab_Enable";
    public const string TAB_HORIZON_DISABLE_SPRITE = "Tab_Disable";
    public const string SKILL_CATEGORY_ICON_FRAME_NAME_FORMAT = "IconFrameRank_{0}";
    public const string SKILL_CATEGORY_FRAME_NAME_FORMAT = "IconFrame_{0}";
    public const string PASSIVE_SKILL_SLOT_SPRITE = "Icon_Passive";
    public const string ICON_REALITY_YELLOW_SPRITE = "IconSmall_RarityYellow";
    public const string ICON_REALITY_PINK_SPRITE = "IconSmall_RarityPink";
    public const string ICON_BUTTON_BLUE = "Button_Blue";
    public const string ICON_BUTTON_GREEN = "Button_Green";
    public const string ICON_BUTTON_GRAY = "Button_Gray";
    public const string ICON_BUTTON_ORANGE = "Button_Orange";
    public const string FRAME_SKILL_ICON = "Frame_SkillIcon";
    public const string FRAME_SKILLICON_XXXX = "Frame_SkillIconXXXX";
    public const string ICON_VIEW_FRONT_ICON_BASE = "CharacterIcon_BaseCard";
    public const string ICON_VIEW_FRONT_ICON_SKILL_LEVEL_UP = "CharacterIcon_SkillLvUp";

    // By weapon type, set effect or skill category; the first entry stands for none.
    public static readonly IReadOnlyList<string> ICONSMALL_WEAPON_TYPE =
        ["", "IconSmall_WeapontypeSw", "IconSmall_WeapontypeSp", "IconSmall_WeapontypeNk", "IconSmall_WeapontypeBi"];
    public static readonly IReadOnlyList<string> ICONSMALL_WEAPON_CATEGORY =
        ["", "IconSmall_Sword", "IconSmall_Spear", "IconSmall_Claw", "IconSmall_Bit"];
    public static readonly IReadOnlyList<string> ICONSMALL_SET_EFFECT =
    [
        "", "IconSmall_WeaponSet_Hp", "IconSmall_WeaponSet_Atk",
        "IconSmall_WeaponSet_AtkMagic", "IconSmall_WeaponSet_Def", "IconSmall_WeaponSet_DefMagic"
    ];
    public static readonly IReadOnlyList<string> ICON_WEAPON_TYPE =
        ["IconEmpty_SkillAction", "IconWeapon_Sword", "IconWeapon_Spear", "IconWeapon_Fist", "IconWeapon_Bit"];
    public static readonly IReadOnlyList<string> ICON_SKILL_CATEGORY =
        ["IconEmpty_SkillAction", "IconSmall_SkillAttack", "IconSmall_SkillAssist", "IconSmall_SkillMagic",
        "IconSmall_SkillSupport"];
    public static readonly IReadOnlyList<string> SKILL_CATEGORY_FRAME_NAME =
        ["-", "IconFrameSkill_At", "IconFrameSkill_As", "IconFrameSkill_Ma", "IconFrameSkill_Su"];

    public const string LEVEL_DETAIL_PARTS = "Prefabs/Dialogs/Parts/CandyShopLevelDetailContent";
}
