using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of units and their formation.
public sealed partial class MainCanvas
{
    public static UIView? AddFormationCharacterChangeView(object context) => Content(VIEW_FORMATION_CHARACTER_CHANGE, context);
    public static UIView? AddFormationEditUnitView(object context) => Content(VIEW_FORMATION_EDIT_UNIT, context);
    public static UIView? AddFormationSupportChangeView(object context) => Content(VIEW_FORMATION_SUPPORT_CHANGE, context);
    public static UIView? AddFormationTopView(object context) => Content(VIEW_FORMATION_TOP, context);
    public static UIView? AddFormationWeaponChangeView(object context) => Content(VIEW_FORMATION_WEAPON_CHANGE, context);
    public static UIView? AddAutoFormationView(object context) => Overlay(VIEW_AUTO_FORMATION, context);
    public static UIView? AddCharacterCompareView(object context) => Overlay(VIEW_CHARACTER_COMPARE, context);
    public static UIView? AddCharacterDetailView(object context) => Overlay(VIEW_FORMATION_DETAIL_CHARACTER, context);
    public static UIView? AddFriendSortView(object context) => Overlay(VIEW_FRIEND_SORT, context);
    public static UIView? AddSimpleAutoFormationView(object context) => Overlay(VIEW_SIMPLE_AUTO_FORMATION, context);
    public static UIView? AddSupportCompareView(object context) => Overlay(VIEW_SUPPORT_COMPARE, context);
    public static UIView? AddSupportDetailView(object context) => Overlay(VIEW_FORMATION_DETAIL_SUPPORT, context);
    public static UIView? AddSupportEffectDetail(object context) => Overlay(VIEW_FORMATION_SUPPORTEFFECT_INFO, context);
    public static UIView? AddUnitElementSortView(object context) => Overlay(VIEW_FORMATION_SORT_MULTI, context);
    public static UIView? AddWeaponCompareView(object context) => Overlay(VIEW_WEAPON_COMPARE, context);
    public static UIView? AddWeaponDetailView(object context) => Overlay(VIEW_FORMATION_DETAIL_WEAPON, context);
}
