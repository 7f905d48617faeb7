/*
 * Holds the template names of the outing screens as constants, which are compiled into the code
 * that uses them, so a renamed template needs its text changed here too.
 */
namespace Nerith.UI;

// The templates of the screens of outings.
public static partial class AssetPath
{
    public const string VIEW_USER_DATE = "UI_view_DateTop";
    public const string VIEW_USER_DATE_SCENARIO_LIST = "UI_sub_DateScenario";
    public const string VIEW_USER_DATE_PRESENT = "UI_anim_DatePresent";
    public const string VIEW_USER_DATE_SPOT_RANK_UP = "UI_anim_DateSpotRankUp";
    public const string VIEW_USER_DATE_SPOT_COMPLETE = "UI_anim_DateSpotComplete";
    public const string VIEW_USER_DATE_SPOT_OPEN = "UI_anim_DateSpotOpen";
    public const string VIEW_USER_MEMORABILIA = "UI_anim_DateReturn";
}
