using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of shops, the store and account linking.
public sealed partial class MainCanvas
{
    public static UIView? AddEventPointShopView(object context) => Content(VIEW_EVENT_SHOP, context);
    public static UIView? AddLimitedTimeShopView(object context) => Content(VIEW_LIMITED_TIME_SHOP, context);
    public static UIView? AddPurchaseView(object context) => Content(VIEW_PURCHASE, context);
    public static UIView? AddRankMedalShopView(object context) => Content(VIEW_RANK_MEDAL_SHOP, context);
    public static UIView? AddShopView(object context) => Content(VIEW_SHOP, context);
    public static UIView? AddAccountCoop() => Overlay(VIEW_ACCOUNT_COOP);
    public static UIView? AddAccountPasswordSetting() => Overlay(VIEW_ACCOUNT_PASSWORD_SETTING);
    public static UIView? AddAccountVerification() => Overlay(VIEW_ACCOUNT_VERIFICATION);
    public static UIView? AddCrystalInsufficiencyView(object context) => Overlay(VIEW_CRYSTAL_INSUFFICIENCY, context);
    public static UIView? AddPurchaseHistoryView(object context) => Overlay(VIEW_SHOP_HISTORY, context);
    public static UIView? AddSerialInputView() => Overlay(VIEW_SERIAL_INPUT);
    public static UIView? AddPieceExchangeAnimView(object context) => Animation(VIEW_PIECE_EXCHANGE_ANIM, context);
    public static UIView? AddSerialGetView(SerialGetPresenter.Context context) => Animation(VIEW_SERIAL_GET, context);
    public static UIView? AddShopBuyAnimView(object context) => Animation(VIEW_SHOP_BUY_ANIM, context);

    public static UIView? AddOverlayPurchaseView(object context)
    {
        NotBuilt.Yet("telling the products that their shop is an overlay");
        return Overlay(VIEW_PURCHASE, context);
    }
}
