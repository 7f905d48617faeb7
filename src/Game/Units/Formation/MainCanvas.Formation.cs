using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens on which decks are formed.
public sealed partial class MainCanvas
{
    public static UIView? AddFormationTopView(FormationTopPresenter.Context context) =>
        Content(VIEW_FORMATION_TOP, context);

    public static UIView? AddFormationEditUnitView(FormationEditUnitPresenter.Context context) =>
        Content(VIEW_FORMATION_EDIT_UNIT, context);

    public static UIView? AddFormationCharacterChangeView(FormationCharacterChangePresenter.Context context) =>
        Content(VIEW_FORMATION_CHARACTER_CHANGE, context);

    public static UIView? AddFormationSupportChangeView(FormationSupportChangePresenter.Context context) =>
        Content(VIEW_FORMATION_SUPPORT_CHANGE, context);

    public static UIView? AddFormationWeaponChangeView(FormationWeaponChangePresenter.Context context) =>
        Content(VIEW_FORMATION_WEAPON_CHANGE, context);

    public static UIView? AddCharacterCompareView(CharacterComparePresenter.Context context) =>
        Overlay(VIEW_CHARACTER_COMPARE, context);
    public static UIView? AddSupportCompareView(SupportComparePresenter.Context context) =>
        Overlay(VIEW_SUPPORT_COMPARE, context);
    public static UIView? AddWeaponCompareView(WeaponComparePresenter.Context context) =>
        Overlay(VIEW_WEAPON_COMPARE, context);
    public static UIView? AddSimpleAutoFormationView(AutoFormationPresenter.Context context) =>
        Overlay(VIEW_SIMPLE_AUTO_FORMATION, context);
    public static UIView? AddAutoFormationView(AutoFormationPresenter.Context context) =>
        Overlay(VIEW_AUTO_FORMATION, context);
}
