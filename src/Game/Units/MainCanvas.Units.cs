/*
 * Opens unit and formation views by passing a path constant from AssetPath, with the caller's
 * context, to Content or Overlay. The formation top, edit and change views go through Content; the
 * auto-formation and compare views go through Overlay. Contexts are plain objects here, so the
 * compiler cannot catch one of the wrong type, and the returned view may be null.
 */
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
    public static UIView? AddSimpleAutoFormationView(object context) => Overlay(VIEW_SIMPLE_AUTO_FORMATION, context);
    public static UIView? AddSupportCompareView(object context) => Overlay(VIEW_SUPPORT_COMPARE, context);
    public static UIView? AddWeaponCompareView(object context) => Overlay(VIEW_WEAPON_COMPARE, context);
}
