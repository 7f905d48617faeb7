namespace Nerith.UI;

// The templates of the screens of enhancement.
public static partial class AssetPath
{
    public const string VIEW_STRENGTHEN_PORTAL = "UI_Portal_Strengthening";
    public const string VIEW_STRENGTHEN_UNIT_LIST = "UI_view_StrengtheningList";
    public const string VIEW_STRENGTHEN_CHARA_SELECT = "UI_view_StrengtheningCharaSelect";
    public const string VIEW_STRENGTHEN_CHARA = "UI_view_StrengtheningChara";
    public const string VIEW_STRENGTHEN_CHARA_CONFIRM = "UI_sub_ST_CharaStrengthening";
    public const string VIEW_STRENGTHEN_CHARA_RESULT = "UI_sub_ST_CharaStrengtheningResult";
    public const string VIEW_STRENGTHEN_LIMITBREAK_CONFIRM = "UI_sub_ST_CharaLimitBreak";
    public const string VIEW_STRENGTHEN_LIMITBREAK_RESULT = "UI_sub_ST_CharaLimitBreakResult";
    public const string VIEW_STRENGTHEN_CARD_SELECT = "UI_view_StrengtheningSupportSelect";
    public const string VIEW_STRENGTHEN_CARD = "UI_view_StrengtheningSupport";
    public const string VIEW_STRENGTHEN_CARD_CONFIRM = "UI_sub_ST_SupportStrengthening";
    public const string VIEW_STRENGTHEN_CARD_RESULT = "UI_sub_ST_SupportStrengtheningResult";
    public const string VIEW_STRENGTHEN_ABILITY_CONFIRM = "UI_sub_ST_SupportAbilitySt";
    public const string VIEW_STRENGTHEN_ABILITY_RESULT = "UI_sub_ST_SupportAbilityStResult";
    public const string VIEW_STRENGTHEN_WEAPON_SELECT = "UI_view_StrengtheningWeaponSelect";
    public const string VIEW_STRENGTHEN_WEAPON = "UI_view_StrengtheningWeapon";
    public const string VIEW_STRENGTHEN_WEAPON_CONFIRM = "UI_sub_ST_WeaponStrengthening";
    public const string VIEW_STRENGTHEN_WEAPON_RESULT = "UI_sub_ST_WeaponStrengtheningResult";
    public const string VIEW_SELL_WEAPON_CONFIRM = "UI_view_StrengtheningSell";
    public const string VIEW_SELL_WEAPON_RESULT = "UI_view_StrengtheningSellResult";
    public const string VIEW_STRENGTHEN_CHARA_ANIM = "UI_anim_CharaStrengthening";
    public const string VIEW_STRENGTHEN_LIMITBREAK_ANIM = "UI_anim_CharaLimitBreak";
    public const string VIEW_STRENGTHEN_CARD_ANIM = "UI_anim_SupportStrengthening";
    public const string VIEW_STRENGTHEN_ABILITY_ANIM = "UI_anim_SupportAbilitySt";
    public const string VIEW_STRENGTHEN_WEAPON_ANIM = "UI_anim_WeaponStrengthening";
    public const string VIEW_WEAPON_CREATE = "UI_view_Weaponmake";
    public const string VIEW_WEAPON_CREATE_MATERIAL_SELECT = "UI_sub_WeaponmakeSelect";
    public const string VIEW_WEAPON_CREATE_COMPLETE = "UI_anim_Weaponmake";
    public const string VIEW_CARD_LEVEL_UP = "Direction/Card/CardLevelUp";
    public const string VIEW_CARD_LIMIT_BREAK = "Direction/Card/CardLimitBreak";
    public const string VIEW_CHARA_LEVEL_UP = "Direction/Character/CharacterLevelUp";
    public const string VIEW_CHARA_RARITY_UP = "Direction/Character/CharacterRarityUp";
    public const string VIEW_CHARA_ACQUIRE_PASSIVE = "Direction/Character/CharacterAcquirePassive";
    public const string VIEW_WEAPON_LEVEL_UP = "Direction/Weapon/WeaponLevelUp";
}
