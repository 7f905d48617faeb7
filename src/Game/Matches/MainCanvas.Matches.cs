/*
 * Opens each screen by handing its template name and its context to Content or Overlay, so the
 * choice between those two is made here and not by the caller. The methods for ranked matches take
 * typed contexts, while those for raids and rankings take any object. The result may be null, so
 * callers must be ready to get no view.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of ranked matches, raids and rankings.
public sealed partial class MainCanvas
{
    public static UIView? AddLimitedPvPTopView(LimitedPvPTopPresenter.Context context) => Content(VIEW_LIMITED_PVP_TOP, context);
    public static UIView? AddPvPAttackDeckView(PvPAttackDeckPresenter.Context context) => Content(VIEW_PVP_ATTACK_DECK, context);
    public static UIView? AddPvPDefenseDeckView() => Content(VIEW_PVP_DEFENSE_DECK);
    public static UIView? AddPvPHistoryView(PvPHistoryPresenter.Context context) => Content(VIEW_PVP_RESULT_HISTORY, context);
    public static UIView? AddPvPTargetDetailsView(PvPTargetDetailsPresenter.Context context) => Content(VIEW_PVP_TARGET_DETAILS, context);
    public static UIView? AddPvPTopView(PvPTopPresenter.Context context) => Content(VIEW_PVP_TOP, context);
    /// <summary>
    /// The compiler doesn't check an object context, so the caller must pass the type that the
    /// screen expects.
    /// </summary>
    public static UIView? AddRankingView(object context) => Content(VIEW_RANKING, context);
    /// <summary>
    /// An argument whose static type is the presenter's Context binds to the typed overload of the
    /// same name instead; both open the same template.
    /// </summary>
    public static UIView? AddTarskTargetsView(object context) => Content(VIEW_TARSK_TARGETS, context);
    public static UIView? AddTarskTopView(object context) => Content(VIEW_TARSK_TOP, context);
    public static UIView? AddPvPRankRewardsView(PvPRankRewardsPresenter.Context context) => Overlay(VIEW_PVP_RANK_REWARDS, context);
    public static UIView? AddPvPYellListView(IReadOnlyList<YellData> context) => Overlay(VIEW_PVP_YELL_LIST, context);
    public static UIView? AddRankingResultView(object context) => Overlay(VIEW_RANKING_RESULT, context);
    public static UIView? AddRankingRewardView(object context) => Overlay(VIEW_RANKING_REWARD, context);
    public static UIView? AddTarskParticipantsView(object context) => Overlay(VIEW_TARSK_PARTICIPANTS, context);
    public static UIView? AddTarskResultView(object context) => Overlay(VIEW_TARSK_RESULT, context);
}
