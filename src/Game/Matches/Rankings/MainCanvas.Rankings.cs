/*
 * Opens the ranking screens by handing an asset name and its argument to Content or Overlay. The
 * ranking itself is content, which is where RankingUtility.Close looks for it; rewards and results
 * are overlays.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of rankings.
public sealed partial class MainCanvas
{
    public static UIView? AddRankingView(RankingArgument context) => Content(VIEW_RANKING, context);
    public static UIView? AddRankingRewardView(RankingRewardArgument context) => Overlay(VIEW_RANKING_REWARD, context);
    public static UIView? AddRankingResultView(RankingResultArgument context) => Overlay(VIEW_RANKING_RESULT, context);
}

public static partial class AssetPath
{
    public const string VIEW_RANKING = "UI_view_Ranking";
    public const string VIEW_RANKING_REWARD = "UI_sub_RankingReward";
    public const string VIEW_RANKING_RESULT = "UI_sub_RankingResult";
}
