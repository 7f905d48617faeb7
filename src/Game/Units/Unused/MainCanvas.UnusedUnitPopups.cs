using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// Entry points of the screens in this folder. Nothing in the game calls them yet.
public sealed partial class MainCanvas
{
    public static UIView? AddFormationSortView(FormationSortPresenter.Context context) =>
        Overlay(VIEW_FORMATION_SORT, context);
    public static UIView? AddWeaponOptionView(int weaponId) => Overlay(VIEW_WEAPON_OPTION, weaponId);
}
