/*
 * Names the templates that the Add methods of MainCanvas pass to Content or Overlay; the compiler
 * can't check these strings, so a changed one only shows when its screen is opened.
 */
namespace Nerith.UI;

// The templates of the screens of ranked matches.
public static partial class AssetPath
{
    public const string VIEW_PVP_TOP = "UI_view_PvpTopNew";
    public const string VIEW_PVP_TARGET_DETAILS = "UI_view_PvpDetails";
    public const string VIEW_PVP_RANK_REWARDS = "UI_sub_PvpReward";
    public const string VIEW_PVP_YELL_LIST = "UI_sub_PvpYelllist";
    public const string VIEW_PVP_RESULT_HISTORY = "UI_sub_PvpHistory";
    public const string VIEW_PVP_DEFENSE_DECK = "UI_view_PvpDeckD";
    public const string VIEW_PVP_ATTACK_DECK = "UI_view_PvpDeckA";
    public const string VIEW_LIMITED_PVP_TOP = "UI_view_PvpTopLMTNew";
}
