namespace Nerith.UI;

// The templates of the screens of shops, the store and account linking.
public static partial class AssetPath
{
    public const string VIEW_GEM_INFO = "UI_sub_geminfo";
    public const string VIEW_USER_SUPPORT = "UI_sub_support";
    public const string VIEW_SHOP_HISTORY = "UI_sub_ShopHistory";
    public const string VIEW_PURCHASE = "UI_view_Shop_cash";
    public const string VIEW_SHOP = "UI_view_shop";
    public const string VIEW_EVENT_SHOP = "UI_view_ShopEP";
    public const string VIEW_LIMITED_TIME_SHOP = "UI_view_ShopLMT";
    public const string VIEW_RANK_MEDAL_SHOP = "UI_view_ShopRM";
    public const string VIEW_CRYSTAL_INSUFFICIENCY = "UI_sub_ShopInsufficiency";
    public const string VIEW_SHOP_BUY_ANIM = "UI_anim_Buy";
    public const string VIEW_PIECE_EXCHANGE_ANIM = "UI_anim_PieceExchange";
    public const string VIEW_ACCOUNT_COOP = "UI_sub_accountcoop";
    public const string VIEW_ACCOUNT_VERIFICATION = "UI_sub_passwordinput";
    public const string VIEW_ACCOUNT_PASSWORD_SETTING = "UI_sub_passwordsetting";
    public const string VIEW_SERIAL_INPUT = "UI_sub_Serial";
    public const string VIEW_SERIAL_GET = "UI_anim_SerialGet";
}
