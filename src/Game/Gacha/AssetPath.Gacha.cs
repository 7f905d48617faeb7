namespace Nerith.UI;

// The templates of the screens of the gacha.
public static partial class AssetPath
{
    public const string VIEW_GACHA_EXCHANGE_LIST = "UI_sub_GachaExchangeList";
    public const string VIEW_GACHA_GEM_COST = "UI_sub_GachaGemCost";
    public const string VIEW_GACHA_SKILL_MOVIE = "UI_sub_GachaSkillMovie";
    public const string VIEW_GACHA_TOP = "UI_view_GachaTop";
    public const string VIEW_GACHA_RESULT = "UI_view_GachaResult";
    public const string VIEW_EVENT_GACHA = "UI_view_GachaEP";
}
