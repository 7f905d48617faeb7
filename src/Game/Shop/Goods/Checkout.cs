using Nerith.Api.Shop;
using Nerith.Networking;

namespace Nerith.UI.SHOP;

/// <summary>Leads from a tap on goods to their purchase, in the same way in every shop.</summary>
/// <param name="refresh">Updates the goods and the balance on the screen.</param>
/// <param name="exchangeItemName">
/// The shop's name for its currency. If it is null, a player with too few crystals is led to the store.
/// </param>
sealed class Checkout(UIView shop, ShopData data, Action refresh, string? exchangeItemName = null)
{
    static LocalUser User => LocalUser.Instance;

    public static void ShowShortageDialog(string? currency) =>
        Dialog.ShowNotice("", string.Format(Word.LACK_EXCHANGE_ERROR, currency));

    public void LongTapSellItem(Goods goods)
    {
        if (ShopCommon.GetValidRewardDataList(goods) is [{ type: not eRewardTypes.SubScription } only])
            ItemIcon.SimpleLongClick(only.id, (int)only.type, only.quantity);
        else
            Dialog.Instance.AddShopGoodsInfoDialog(Word.EXCHANGE_ITEM_DETAIL, goods).Subscribe().AddTo(shop);
    }

    public void ClickSellItem(Goods goods) => DialogFor(goods).Subscribe().AddTo(shop);

    /// <summary>Asks for the amount, or tells why the goods cannot be bought.</summary>
    Observable<Unit> DialogFor(Goods goods)
    {
        if (goods.LimitCount == 0)
            return Dialog.Instance.AddConfirmDialog(Word.SHOP_SOULDOUT_DIALOG_TITLE, Word.SHOP_SOULDOUT_DIALOG);
        if (ShopCommon.GetRoom(goods) < 1)
            return ShopCommon.NoRoomDialog();
        return OnPurchaseConfirm(goods).AsUnitObservable();
    }

    Observable<DialogResponse> OnPurchaseConfirm(Goods goods)
    {
        var held = ShopCommon.GetNowCurrencyValue(goods);
        var limit = Math.Min(ShopCommon.GetPurchasableQuantity(held, goods), ShopCommon.GetRoom(goods));
        if (goods.ConsumeType != (int)eRewardTypes.Crystal)
            return Dialog.Instance.AddAmountDialog(Word.SELECT_ITEM_AMOUNT, goods, startValue: 1, limit, held, Decide,
                () => TellShortage(goods));
        return Dialog.Instance.AddAmountDialog(Word.SELECT_ITEM_AMOUNT, goods, startValue: 1, limit,
            User.PaidCrystal.CurrentValue, User.FreeCrystal.CurrentValue, ShopCommon.IsPaidOnly(goods), Decide,
            () => TellShortage(goods));

        void Decide(DialogResponse response, int amount)
        {
            if (response == DialogResponse.Yes && amount != 0)
                ShopBuyExe(goods, amount);
        }
    }

    void TellShortage(Goods goods)
    {
        if (exchangeItemName is null && goods.ConsumeType == (int)eRewardTypes.Crystal)
            OpenCrystalInsufficiencyView(goods);
        else
            ShowShortageDialog(exchangeItemName
                ?? MasterData.GetRewardName((eRewardTypes)goods.ConsumeType, goods.ConsumeId));
    }

    /// <summary>Offers the store. When the player comes back from it, the goods are offered again.</summary>
    void OpenCrystalInsufficiencyView(Goods goods)
    {
        var kind = ShopCommon.IsPaidOnly(goods) ? DispCrystalInfoType.PaidCrystalOnly
            : DispCrystalInfoType.PaidAndNormalCrystal;
        MainCanvas.AddCrystalInsufficiencyView(new(ShopCommon.GetCounsumeQuantityIncludeSale(goods), kind))?.OnOpenShopView =
            store => store.AfterClose += () => ClickSellItem(goods);
    }

    /// <summary>
    /// Buys the goods. The purchase is completed even if the player leaves the shop before the answer.
    /// </summary>
    void ShopBuyExe(Goods goods, int amount) =>
        PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, nameof(ShopBuyExe))
        .Where(_ => shop.IsAlive).SelectMany(_ => API.ShopBuy(goods.Id, amount)).Subscribe(call =>
        {
            var answer = call.Response;
            if (!shop.IsAlive)
                Merge(answer);
            else if (answer.ErrorStatus != 0)
            {
                Merge(answer);
                Dialog.ShowNotice(Word.DIALOG_PURCHASE_FAILURE_TITLE,
                    string.Format(Word.DIALOG_PURCHASE_FAILURE, goods.Name));
            }
            else
            {
                PyrelleUtilities.ShopBuy(answer);
                if (MainCanvas.AddShopBuyAnimView(new(goods, amount)) is { } animation)
                    animation.BeforeClose += () => Merge(answer);
                else
                    Merge(answer);
            }
        });

    void Merge(ResponseBuy answer)
    {
        data.SetShopData(answer.GoodsList);
        Achievement.Instance.AddMission(answer.MissionList);
        User.Merge(answer);
        if (shop.IsAlive)
            refresh();
    }
}
