namespace Nerith.UI;

// The templates of the screens of missions, the season pass, login bonuses, presents and items.
public static partial class AssetPath
{
    public const string VIEW_MISSION_TOP = "UI_sub_Mission";
    public const string VIEW_MISSION_CLEAR = "UI_anim_MissionGet";
    public const string VIEW_MISSION_ALL_CLEAR = "UI_anim_MissionAll";
    public const string VIEW_LIMITED_MISSION_TOP = "UI_view_MissionLimited";
    public const string VIEW_BATTLEPASS_TOP = "UI_sub_BattlePass";
    public const string VIEW_BATTLEPASS_PURCHASE_TOP = "UI_sub_BattlePassPurchase";
    public const string VIEW_BATTLEPASS_TIER_GET_ANIM = "UI_anim_BattlePassTier";
    public const string VIEW_BATTLEPASS_BUY_ANIM = "UI_anim_BattlePassBuy";
    public const string VIEW_BATTLEPASS_ACQUIRED_ANIM = "UI_anim_BattlePassOntheway";
    public const string VIEW_MISSION_PLAN = "UI_SubWin_MissionPlan";
    public const string VIEW_MISSION_PLAN_SELECT = "UI_SubWin_MissionPlanSelect";
    public const string VIEW_PRESENTBOX_TOP = "UI_sub_Present";
    public const string VIEW_PRESENTBOX_ANIM = "UI_anim_PresentGet";
    public const string VIEW_PRESENTBOX_ALL_ANIM = "UI_anim_PresentGetAll";
    public const string VIEW_CHARACTER_GET_ANIM = "UI_anim_PresentStar3chr";
    public const string VIEW_CARD_GET_ANIM = "UI_anim_PresentURcard";
    public const string VIEW_GET_LOGINBONUS_ALL_COMPLETE_ANIM = "UI_anim_LoginBonusEventComplete";
    public const string VIEW_LOGINBONUS_NOMAL_TOP = "UI_view_LoginBonus";
    public const string VIEW_LOGINBONUS_EVENT_TOP = "UI_view_LoginBonusEvent";
    public const string VIEW_GET_LOGINBONUS_NOMAL = "UI_anim_LoginBonusGet";
    public const string VIEW_ITEM_LIST = "UI_sub_Itemlist";
}
