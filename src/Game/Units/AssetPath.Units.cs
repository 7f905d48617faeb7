/*
 * Names the templates for formation, comparison, detail and sorting screens. The compiler can't
 * check these strings against the assets, so a template and its constant must be renamed together.
 * The prefix VIEW_ is no guide to the value, which may begin with UI_view_ or UI_sub_.
 */
namespace Nerith.UI;

// The templates of the screens of units and their formation.
public static partial class AssetPath
{
    public const string VIEW_FORMATION_TOP = "UI_view_FormationTop";
    public const string VIEW_FORMATION_EDIT_UNIT = "UI_view_FormationUnit";
    /// <summary>
    /// Differs from VIEW_AUTO_FORMATION only by the ending "1st".
    /// </summary>
    public const string VIEW_SIMPLE_AUTO_FORMATION = "UI_sub_FormationAuto1st";
    public const string VIEW_AUTO_FORMATION = "UI_sub_FormationAuto";
    public const string VIEW_FORMATION_CHARACTER_CHANGE = "UI_view_FormationChara";
    public const string VIEW_FORMATION_SUPPORT_CHANGE = "UI_view_FormationSupport";
    public const string VIEW_FORMATION_WEAPON_CHANGE = "UI_view_FormationWeapon";
    /// <summary>
    /// The shorter template name belongs to the MULTI constant; VIEW_FORMATION_SORT stands for
    /// UI_sub_SortFormation, so the two are easily swapped.
    /// </summary>
    public const string VIEW_FORMATION_SORT_MULTI = "UI_sub_Sort";
    public const string VIEW_FORMATION_DETAIL_WEAPON = "UI_sub_StrengtheningDetailW";
    public const string VIEW_FORMATION_DETAIL_SUPPORT = "UI_sub_StrengtheningDetailSPC";
    public const string VIEW_FORMATION_DETAIL_CHARACTER = "UI_sub_StrengtheningDetailCC";
    public const string VIEW_FORMATION_SUPPORTEFFECT_INFO = "UI_sub_ST_StrengtheningSupportInfo";
    public const string VIEW_CHARACTER_COMPARE = "UI_sub_FormationCompaChara";
    public const string VIEW_SUPPORT_COMPARE = "UI_sub_FormationCompaSupport";
    public const string VIEW_WEAPON_COMPARE = "UI_sub_FormationCompaWeapon";
    public const string VIEW_FRIEND_SORT = "UI_sub_SortFriend";
    public const string VIEW_FORMATION_SORT = "UI_sub_SortFormation";
    public const string VIEW_WEAPON_OPTION = "UI_sub_WeaponOption";
}
