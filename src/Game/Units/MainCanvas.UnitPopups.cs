/*
 * Opens popups by pairing a path constant from AssetPath with a context and handing both to
 * Overlay. Each parameter has a specific type, so the compiler rejects a context meant for another
 * kind of popup. The result is nullable, so callers must allow for getting no view.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The popups that sort lists of units, and those that show one unit in full.
public sealed partial class MainCanvas
{
    public static UIView? AddCharacterDetailView(CharacterDetailPresenter.Argument context) =>
        Overlay(VIEW_FORMATION_DETAIL_CHARACTER, context);
    public static UIView? AddFriendSortView(FriendSortPresenter.Context context) => Overlay(VIEW_FRIEND_SORT, context);
    public static UIView? AddSupportDetailView(SupportDetailPresenter.Argument context) =>
        Overlay(VIEW_FORMATION_DETAIL_SUPPORT, context);
    public static UIView? AddSupportEffectDetail(CardData context) =>
        Overlay(VIEW_FORMATION_SUPPORTEFFECT_INFO, context);
    public static UIView? AddUnitElementSortView(UnitElementSortPresenter.Context context) =>
        Overlay(VIEW_FORMATION_SORT_MULTI, context);
    public static UIView? AddWeaponDetailView(FormationWeaponDetailPresenter.Argument context) =>
        Overlay(VIEW_FORMATION_DETAIL_WEAPON, context);
}
