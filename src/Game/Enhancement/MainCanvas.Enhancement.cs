using static Nerith.UI.AssetPath;
using Confirmation = Nerith.UI.StrengthenConfirmPresenter.Context;
using Rise = Nerith.UI.StrengthenAnimPresenter.Context;

namespace Nerith.UI;

// The screens of enhancement.
public sealed partial class MainCanvas
{
    public static UIView? AddStrengthCardSelectView() => Content(VIEW_STRENGTHEN_CARD_SELECT);
    public static UIView? AddStrengthCardView(StrengthenCardPresenter.Argument context) =>
        Content(VIEW_STRENGTHEN_CARD, context);
    public static UIView? AddStrengthCharaSelectView() => Content(VIEW_STRENGTHEN_CHARA_SELECT);
    public static UIView? AddStrengthCharaView(StrengthenCharaPresenter.Argument context) =>
        Content(VIEW_STRENGTHEN_CHARA, context);
    public static UIView? AddStrengthenPortalView(StrengthenPortalPresenter.Context context) =>
        Content(VIEW_STRENGTHEN_PORTAL, context);
    public static UIView? AddStrengthenUnitListView(StrengthenListPresenter.Context context) =>
        Content(VIEW_STRENGTHEN_UNIT_LIST, context);
    public static UIView? AddStrengthWeaponSelectView() => Content(VIEW_STRENGTHEN_WEAPON_SELECT);
    public static UIView? AddStrengthWeaponView(StrengthenWeaponPresenter.Argument context) =>
        Content(VIEW_STRENGTHEN_WEAPON, context);
    public static UIView? AddWeaponCreateView() => Content(VIEW_WEAPON_CREATE);
    public static UIView? AddSellWeaponConfirm(SellWeaponConfirmPresenter.Context context) =>
        Overlay(VIEW_SELL_WEAPON_CONFIRM, context);
    public static UIView? AddSellWeaponResult(int moneyData) => Overlay(VIEW_SELL_WEAPON_RESULT, moneyData);
    public static UIView? AddStrengthenAbilityConfirm(Confirmation context) =>
        Overlay(VIEW_STRENGTHEN_ABILITY_CONFIRM, context);
    public static UIView? AddStrengthenAbilityResult(Grown<CardData> context) =>
        Overlay(VIEW_STRENGTHEN_ABILITY_RESULT, context);
    public static UIView? AddStrengthenCardConfirm(Confirmation context) => Overlay(VIEW_STRENGTHEN_CARD_CONFIRM, context);
    public static UIView? AddStrengthenCardResult(Grown<CardData> context) => Overlay(VIEW_STRENGTHEN_CARD_RESULT, context);
    public static UIView? AddStrengthenCharaConfirm(Confirmation context) => Overlay(VIEW_STRENGTHEN_CHARA_CONFIRM, context);
    public static UIView? AddStrengthenCharaResult(Grown<CharacterData> context) =>
        Overlay(VIEW_STRENGTHEN_CHARA_RESULT, context);
    public static UIView? AddStrengthenLimitBreakConfirm(Confirmation context) =>
        Overlay(VIEW_STRENGTHEN_LIMITBREAK_CONFIRM, context);
    public static UIView? AddStrengthenLimitBreakResult(CharacterData context) =>
        Overlay(VIEW_STRENGTHEN_LIMITBREAK_RESULT, context);
    public static UIView? AddStrengthenWeaponConfirm(Confirmation context) => Overlay(VIEW_STRENGTHEN_WEAPON_CONFIRM, context);
    public static UIView? AddStrengthenWeaponResult(StrengthenWeaponResultPresenter.Context context) =>
        Overlay(VIEW_STRENGTHEN_WEAPON_RESULT, context);
    public static UIView? AddWeaponMaterialSelectView(WeaponCreateMaterialSelectPresenter.Context context) =>
        Overlay(VIEW_WEAPON_CREATE_MATERIAL_SELECT, context);
    public static UIView? AddStrengthenAbilityAnim(Rise context) => Animation(VIEW_STRENGTHEN_ABILITY_ANIM, context);
    public static UIView? AddStrengthenCardAnim(Rise context) => Animation(VIEW_STRENGTHEN_CARD_ANIM, context);
    public static UIView? AddStrengthenCharaAnim(Rise context) => Animation(VIEW_STRENGTHEN_CHARA_ANIM, context);
    public static UIView? AddStrengthenLimitBreakAnim(Rise context) => Animation(VIEW_STRENGTHEN_LIMITBREAK_ANIM, context);
    public static UIView? AddStrengthenWeaponAnim(Rise context) => Animation(VIEW_STRENGTHEN_WEAPON_ANIM, context);
    public static UIView? AddWeaponCreateCompleteView(WeaponData context) => Animation(VIEW_WEAPON_CREATE_COMPLETE, context);
    public static UIView? AddAcquirePassive() => Direction(VIEW_CHARA_ACQUIRE_PASSIVE);
    public static UIView? AddCardLevelUp(CardData context) => Direction(VIEW_CARD_LEVEL_UP, context);
    public static UIView? AddCardLimitBreak(CardData context) => Direction(VIEW_CARD_LIMIT_BREAK, context);
    public static UIView? AddCharacterLevelUp() => Direction(VIEW_CHARA_LEVEL_UP);
    public static UIView? AddCharacterRarityUp() => Direction(VIEW_CHARA_RARITY_UP);
    public static UIView? AddWeaponLevelUp(WeaponData context) => Direction(VIEW_WEAPON_LEVEL_UP, context);
}
