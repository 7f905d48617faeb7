using Nerith.Api.DataUserBattlepass;
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of missions, the season pass, login bonuses, presents and items.
public sealed partial class MainCanvas
{
    public static UIView? AddBattlePassView(Api.Battlepass.ResponseReward context) =>
        Content(VIEW_BATTLEPASS_TOP, context);
    public static UIView? AddBattlePassPurchaseView(BattlePassBuyPresenter.Context context) =>
        Overlay(VIEW_BATTLEPASS_PURCHASE_TOP, context);
    public static UIView? AddEventLoginBonusView(LoginBonusPresenter.AwakeData context) =>
        Overlay(VIEW_LOGINBONUS_EVENT_TOP, context);
    public static UIView? AddItemListView() => Overlay(VIEW_ITEM_LIST);
    public static UIView? AddLimitedMissionView(MissionData context) => Overlay(VIEW_LIMITED_MISSION_TOP, context);
    public static UIView? AddLoginBonusView(LoginBonusPresenter.AwakeData context) =>
        Overlay(VIEW_LOGINBONUS_NOMAL_TOP, context);
    public static UIView? AddMissionView(MissionData context) => Overlay(VIEW_MISSION_TOP, context);
    public static UIView? AddPresentBoxView(Api.Presentbox.ResponseGet context) =>
        Overlay(VIEW_PRESENTBOX_TOP, context);
    public static UIView? AddBattlePassAcquiredAnim(BattlePassAcquiredAnimPresenter.Context context) =>
        Animation(VIEW_BATTLEPASS_ACQUIRED_ANIM, context);
    public static UIView? AddBattlePassBuyAnim(BattlePassBuyAnimPresenter.Context context) =>
        Animation(VIEW_BATTLEPASS_BUY_ANIM, context);
    public static UIView? AddCardGetAnim(GetAnimationArgument context) => Animation(VIEW_CARD_GET_ANIM, context);
    public static UIView? AddCharacterGetAnim(GetAnimationArgument context) =>
        Animation(VIEW_CHARACTER_GET_ANIM, context);
    public static UIView? AddGetLoginBonusAllCompleteView(GeneralViewRewards.AwakeData context) =>
        Animation(VIEW_GET_LOGINBONUS_ALL_COMPLETE_ANIM, context);
    public static UIView? AddGetLoginBonusView(LoginBonusPresenter.AwakeData context) =>
        Animation(VIEW_GET_LOGINBONUS_NOMAL, context);
    public static UIView? AddMissionAllClear(GeneralViewRewards.AwakeData context) =>
        Animation(VIEW_MISSION_ALL_CLEAR, context);
    public static UIView? AddMissionClear(GeneralViewRewards.AwakeData context) =>
        Animation(VIEW_MISSION_CLEAR, context);
    public static UIView? AddPresentAllGetAnim(PresentboxAnimationArgument context) =>
        Animation(VIEW_PRESENTBOX_ALL_ANIM, context);
    public static UIView? AddPresentBoxAnimationView(PresentboxAnimationArgument context) =>
        Animation(VIEW_PRESENTBOX_ANIM, context);
    public static UIView? AddBattlePassReceiveAnim(BattlePassGetRewardAnimPresenter.Context context) =>
        Animation(VIEW_BATTLEPASS_TIER_GET_ANIM, context);

    /// <summary>Shows the first three rewards of each tier; nothing for no tiers.</summary>
    public static UIView? AddBattlePassReceiveAnim(IReadOnlyList<TierReward> tiers, UIView? passView) =>
        tiers.Count == 0 ? null : AddBattlePassReceiveAnim(new(tiers, passView));
}
