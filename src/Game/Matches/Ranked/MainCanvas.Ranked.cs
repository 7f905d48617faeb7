/*
 * Opens the screens of ranked matches. Each method joins an asset path with the context type that
 * its screen needs, so the compiler rejects a wrong context, and passes both to Content or
 * Overlay. The result can be null, so callers check it before they use the screen.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of ranked matches.
public sealed partial class MainCanvas
{
    public static UIView? AddLimitedPvPTopView(LimitedPvPTopPresenter.Context context) =>
        Content(VIEW_LIMITED_PVP_TOP, context);
    public static UIView? AddPvPAttackDeckView(PvPAttackDeckPresenter.Context context) =>
        Content(VIEW_PVP_ATTACK_DECK, context);
    /// <summary>
    /// Needs no context; DefenseParty tests the result for PvPDefenseDeckView to read the deck's
    /// new power on closing.
    /// </summary>
    public static UIView? AddPvPDefenseDeckView() => Content(VIEW_PVP_DEFENSE_DECK);
    public static UIView? AddPvPHistoryView(PvPHistoryPresenter.Context context) =>
        Content(VIEW_PVP_RESULT_HISTORY, context);
    public static UIView? AddPvPTargetDetailsView(PvPTargetDetailsPresenter.Context context) =>
        Content(VIEW_PVP_TARGET_DETAILS, context);
    public static UIView? AddPvPTopView(PvPTopPresenter.Context context) => Content(VIEW_PVP_TOP, context);
    /// <summary>
    /// Uses Overlay, as the yell list does, and not Content.
    /// </summary>
    public static UIView? AddPvPRankRewardsView(PvPRankRewardsPresenter.Context context) =>
        Overlay(VIEW_PVP_RANK_REWARDS, context);
    public static UIView? AddPvPYellListView(IReadOnlyList<YellData> context) => Overlay(VIEW_PVP_YELL_LIST, context);
}

public static partial class AssetPath
{
    /// <summary>
    /// These constants name the assets, so renaming an asset means changing its value here.
    /// </summary>
    public const string VIEW_PVP_TOP = "UI_view_PvpTopNew";
    public const string VIEW_PVP_TARGET_DETAILS = "UI_view_PvpDetails";
    public const string VIEW_PVP_RANK_REWARDS = "UI_sub_PvpReward";
    public const string VIEW_PVP_YELL_LIST = "UI_sub_PvpYelllist";
    public const string VIEW_PVP_RESULT_HISTORY = "UI_sub_PvpHistory";
    public const string VIEW_PVP_DEFENSE_DECK = "UI_view_PvpDeckD";
    public const string VIEW_PVP_ATTACK_DECK = "UI_view_PvpDeckA";
    public const string VIEW_LIMITED_PVP_TOP = "UI_view_PvpTopLMTNew";
}
