namespace Nerith.UI;

// The templates of the screens of shops, exchanges and the store.
public static partial class AssetPath
{
    public const string VIEW_TRADE_ANIM = "UI_anim_ShopTradeGet";
    public const string VIEW_SHOP_EXCHANGE = "UI_view_ShopTrade";
    public const string VIEW_GEM_INFO = "UI_sub_geminfo";
    public const string VIEW_SHOP_HISTORY = "UI_sub_ShopHistory";
    public const string VIEW_PURCHASE = "UI_view_Shop_cash";
    public const string VIEW_SHOP = "UI_view_shop";
    public const string VIEW_EVENT_SHOP = "UI_view_ShopEP";
    public const string VIEW_LIMITED_TIME_SHOP = "UI_view_ShopLMT";
    public const string VIEW_RANK_MEDAL_SHOP = "UI_view_ShopRM";
    public const string VIEW_CRYSTAL_INSUFFICIENCY = "UI_sub_ShopInsufficiency";
    public const string VIEW_SHOP_BUY_ANIM = "UI_anim_Buy";
    public const string VIEW_PIECE_EXCHANGE_ANIM = "UI_anim_PieceExchange";
}
