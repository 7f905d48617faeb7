using Nerith.Api.Shop;
using Nerith.Networking;

namespace Nerith.UI.SHOP;

/// <summary>The pedlar's limited-time shop, which the server opens after some victories.</summary>
public sealed class LimitedTimeShopView : SingleFunctionShopViewBase
{
    TransitionType transitionType;

    public static bool IsOpenNow => SecondsLeft > 0;

    public static long SecondsLeft => TimeEx.SecondsUntil(LocalUser.Instance.CloseAtLimitedShop.CurrentValue);

    /// <summary>Opens the shop. When it closes, it leads nowhere: that is up to the caller.</summary>
    public static UIView? Open(IEnumerable<Goods> goods, TransitionType from,
        HeaderMode header = HeaderMode.GlobalHumbugerOff)
    {
        var opened = MainCanvas.AddLimitedTimeShopView(new ShopData(goods, ShopCategoryType.TimeLimited));
        if (opened is not LimitedTimeShopView shop)
            return null;
        shop.transitionType = from;
        shop.SetHeaderMode(header);
        Header.ChangeHeaderModeStatic(shop.HeaderMode);
        return shop;
    }

    public static Observable<Unit> EndedDialog() => Dialog.Instance.AddConfirmDialog("", "限定ショップの開店時間は終了しました。")
        .Do(static _ => LocalUser.Instance.UpdateLimitedShopCloseAt(0));

    protected override void ShopItemSelect(Goods goods)
    {
        if (goods.LimitCount == 0 || IsOpenNow)
            base.ShopItemSelect(goods);
        else
            EndedDialog().Subscribe(_ => Close()).AddTo(this);
    }

    void OpenNormalShop()
    {
        if (transitionType == TransitionType.FromNormalShop)
            Close();
        else
            API.ShopGet(eventId: 0).Subscribe(static call => MainCanvas.AddShopView(
                new(new ShopData(call.Response.GoodsList, ShopCategoryType.PaidCrystal),
                    TransitionType: TransitionType.FromLimitedShop)))
                .AddTo(this);
    }

    void EndNow()
    {
        var left = GameDefine.MAX_OPEN_LIMITED_SHOP - LocalUser.Instance.OpenLimitedShopCount.CurrentValue;
        Dialog.Instance.AddYesNoDialog(
                "", string.Format(Word.CLOSE_LIMITED_SHOP_CONFIRM_TEXT, left), costs: true)
            .Where(static isYes => isYes).SelectMany(static _ => API.ShopClose()).Subscribe(call =>
            {
                LocalUser.Instance.Merge(call.Response);
                Close();
            }).AddTo(this);
    }
}

public sealed class LimitedTimeShopPresenter : UIPresenter<ShopData>
{
    [Authored] readonly LimitedTimeShopView view = null!;

    protected override void OnAwake(ShopData data)
    {
        ShopCommon.PlayShopBGM();
        view.Initialize(data);
    }
}
