using Nerith.UI.SHOP;
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of shops, exchanges and the store.
public sealed partial class MainCanvas
{
    public static UIView? AddExchangeView(IReadOnlyList<Api.Exchange.Exchange> context) =>
        Content(VIEW_SHOP_EXCHANGE, context);
    public static UIView? AddTradeAnimView(ExchangeItemAnimPresenter.Context context) =>
        Animation(VIEW_TRADE_ANIM, context);
    public static UIView? AddEventPointShopView(EventPointShopPresenter.Context context) =>
        Content(VIEW_EVENT_SHOP, context);
    public static UIView? AddLimitedTimeShopView(ShopData context) => Content(VIEW_LIMITED_TIME_SHOP, context);
    public static UIView? AddPurchaseView(PurchasePresenter.Context context) => Content(VIEW_PURCHASE, context);
    public static UIView? AddRankMedalShopView(RankMedalShopPresenter.Context context) =>
        Content(VIEW_RANK_MEDAL_SHOP, context);
    public static UIView? AddShopView(ShopToggleGroupPresenter.Context context) => Content(VIEW_SHOP, context);
    public static UIView? AddGemInfo() => Overlay(VIEW_GEM_INFO);
    public static UIView? AddPurchaseHistoryView(HistoryPresenterArgument context) =>
        Overlay(VIEW_SHOP_HISTORY, context);
    public static UIView? AddPieceExchangeAnimView(ShopBuyAnimPresenter.Context context) =>
        Animation(VIEW_PIECE_EXCHANGE_ANIM, context);
    public static UIView? AddShopBuyAnimView(ShopBuyAnimPresenter.Context context) =>
        Animation(VIEW_SHOP_BUY_ANIM, context);

    public static CrystalInsufficiencyView? AddCrystalInsufficiencyView(CrystalInsufficiencyPresenter.Argument context) =>
        Overlay(VIEW_CRYSTAL_INSUFFICIENCY, context) as CrystalInsufficiencyView;

    public static UIView? AddOverlayPurchaseView(PurchasePresenter.Context context)
    {
        context.ProductDatas.IsOverlayView = true;
        return Overlay(VIEW_PURCHASE, context);
    }
}
