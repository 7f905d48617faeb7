using Nerith.Api.Exchange;
using Nerith.Api.Shop;
using Nerith.UI;
using Nerith.UI.SHOP;
using Decide = System.Action<Nerith.General.DialogResponse, int>;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.General;

// The variants of the amount dialog. Their callback gets the amount when the player confirms, and the start value with
// No after a cancel.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_AMOUNT = "Prefabs/UIparts/UI_NumSelect";

    public Observable<DialogResponse> AddAmountDialog(string titleText, MItem item, int startValue, int limitValue,
        Decide? click, bool isOverDialog = false, bool isSetZero = false) =>
        AddAmountDialog(titleText, item.Id, item.Name, MessageUtility.DescriptionReplace(item.Description), startValue,
            limitValue, click, isOverDialog, isSetZero);

    /// <param name="isSetZero">The amount may go down to 0.</param>
    public Observable<DialogResponse> AddAmountDialog(string titleText, int itemID, string itemName, string itemDetail,
        int startValue, int limitValue, Decide? decide, bool isOverDialog = false, bool isSetZero = false)
    {
        var argument = new AmountDialogArgument(itemID, itemName, itemDetail);
        return AskCount<AmountDialogView>(PATH_DIALOG_AMOUNT,
            view => view.Set(titleText, argument, startValue, limitValue, isSetZero), decide, startValue,
            isOverDialog: isOverDialog);
    }

    /// <summary>Asks how many goods to buy for crystals.</summary>
    public Observable<DialogResponse> AddAmountDialog(string titleText, Goods goods, int startValue, int limitValue,
        int nowPaidGem, int nowFreeGem, bool isPaidGemOnly, Decide? click, Action? shortageAction = null) =>
        AskGoods(titleText, goods, startValue, limitValue, click, shortageAction,
            (view, price) => view.OpenCostPanelForCrystal(price, nowPaidGem, nowFreeGem, isPaidGemOnly));

    /// <summary>Asks how many goods to buy for any other currency.</summary>
    public Observable<DialogResponse> AddAmountDialog(string titleText, Goods goods, int startValue, int limitValue,
        int nowCurrency, Decide? click, Action? shortageAction = null) =>
        AskGoods(titleText, goods, startValue, limitValue, click, shortageAction,
            (view, price) => view.OpenCostPanel((eRewardTypes)goods.ConsumeType, price, nowCurrency));

    /// <summary>Asks how often to recover stamina or tries, by an item or, if that is null, by the reward.</summary>
    public Observable<DialogResponse> AddAmountStaminaDialog(string titleText, MItem? item, Reward? reward,
        int inventNum, int stepConsume, int startValue, int limitValue, Decide? click, bool isOverDialog = false,
        bool isSetZero = false) =>
        AskCount<AmountDialogView>(PATH_DIALOG_AMOUNT, view =>
        {
            var (type, id) = item is null ? ((eRewardTypes)reward!.RewardType, reward.RewardId)
                : (eRewardTypes.Item, item.Id);
            view.OpenStaminaPanel(item, reward, inventNum, stepConsume);
            view.Set(titleText, new AmountDialogArgument(id, MasterData.GetRewardName(type, id) ?? "",
                MasterData.GetRewardDescription(type, id) ?? "", ItemIcon.ConvertItemIconType(type)), startValue,
                limitValue, isSetZero);
        }, click, startValue, isOverDialog: isOverDialog);

    public Observable<DialogResponse> AddShopGoodsInfoDialog(string titleText, Goods goods, Decide? click = null) =>
        AskCount<AmountDialogView>(PATH_DIALOG_AMOUNT,
            view => view.SetGoodsInfoOnly(titleText, ShopCommon.GetValidRewardDataList(goods), NameOf(goods),
                DetailOf(goods)), click);

    /// <summary>Only tests call this.</summary>
    public Observable<DialogResponse> AddTierPurchaseDialog(Decide? click)
    {
        var user = LocalUser.Instance;
        return AskCount<AmountDialogView>(PATH_DIALOG_AMOUNT,
            view => view.SetTierPurchase(user.TierRank.CurrentValue, user.TotalCrystal), click);
    }

    /// <summary>Asks how often to take an exchange. The answer is 0 after a cancel.</summary>
    public Observable<int> AddExchangeAmountDialog(Exchange goods, int startValue, int limitValue) =>
        Ask<AmountDialogView, int>(PATH_DIALOG_AMOUNT, view => view.Set(goods, startValue, limitValue),
            static (view, response) => response == DialogResponse.No ? 0 : view.Amount);

    static string NameOf(Goods goods) => MasterData.GetMShop(goods.Id)?.Name ?? goods.Name;

    static string DetailOf(Goods goods) => MasterData.GetMShop(goods.Id)?.Description ?? "";

    Observable<DialogResponse> AskGoods(string titleText, Goods goods, int startValue, int limitValue, Decide? click,
        Action? shortageAction, Action<AmountDialogView, int> openCost) =>
        AskCount<AmountDialogView>(PATH_DIALOG_AMOUNT, view =>
        {
            openCost(view, ShopCommon.GetCounsumeQuantityIncludeSale(goods));
            view.Set(titleText, ShopCommon.GetValidRewardDataList(goods), NameOf(goods), DetailOf(goods), startValue,
                limitValue);
        }, click, startValue, shortageAction);
}
