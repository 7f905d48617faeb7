namespace Nerith.UI;

// The templates of the screens of ranked matches, raids and rankings.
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
    public const string VIEW_RANKING = "UI_view_Ranking";
    public const string VIEW_RANKING_REWARD = "UI_sub_RankingReward";
    public const string VIEW_RANKING_RESULT = "UI_sub_RankingResult";
    public const string VIEW_TARSK_TOP = "UI_view_TarskTop";
    public const string VIEW_TARSK_TARGETS = "UI_sub_TarskList";
    public const string VIEW_TARSK_RESULT = "UI_view_TarskResultReward";
    public const string VIEW_TARSK_PARTICIPANTS = "UI_sub_TarskListC";
}
