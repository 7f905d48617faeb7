/*
 * Opens the sort popup and the list of weapon options as overlays, passing each its context or
 * weapon id.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

public static partial class UnusedScreens
{
    extension(MainCanvas)
    {
        public static UIView? AddFormationSortView(FormationSortPresenter.Context context) =>
            MainCanvas.Overlay(VIEW_FORMATION_SORT, context);
        public static UIView? AddWeaponOptionView(int weaponId) => MainCanvas.Overlay(VIEW_WEAPON_OPTION, weaponId);
    }
}
