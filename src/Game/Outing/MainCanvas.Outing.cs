using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of outings.
public sealed partial class MainCanvas
{
    public static UIView? AddDateView(DatePresenter.AwakeData context) => Content(VIEW_USER_DATE, context);
    public static UIView? AddDateScenario(DateScenarioArgument context) => Overlay(VIEW_USER_DATE_SCENARIO_LIST, context);
    public static UIView? AddDatePresent(Date.PresentForYouArgument context) => Animation(VIEW_USER_DATE_PRESENT, context);
    public static UIView? AddDateSpotComplete(DateSpotCompleteArgument context) =>
        Animation(VIEW_USER_DATE_SPOT_COMPLETE, context);
    public static UIView? AddDateSpotOpen(DateSpotOpenArgument context) => Animation(VIEW_USER_DATE_SPOT_OPEN, context);
    public static UIView? AddDateSpotRankUp(DateSpotRankUpArgument context) =>
        Animation(VIEW_USER_DATE_SPOT_RANK_UP, context);
    public static UIView? AddGetMemorabilia(GetMemorabiliaArgument context) => Animation(VIEW_USER_MEMORABILIA, context);
}
