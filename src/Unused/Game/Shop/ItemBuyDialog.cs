using Nerith.UI.SHOP;

namespace Nerith.General;

public static partial class UnusedDialogs
{
    public const string PATH_DIALOG_BUY_ITEM = "Prefabs/SubView/Shop/UI_TCB_BuyItem";

    extension(Dialog dialogs)
    {
        /// <summary>Shows what the player has got by a purchase or an exchange.</summary>
        public Observable<Unit> AddItemBuyDialog(IReadOnlyList<BuyItem> buyItemList, Action? closed = null) =>
            dialogs.Ask<ItemBuyDialogView>(PATH_DIALOG_BUY_ITEM, view => view.CreateList(buyItemList), closed: closed)
                .AsUnitObservable();

        /// <summary>Shows what the player has got by an exchange, with its name.</summary>
        public Observable<Unit> AddItemExchangeDialog(IReadOnlyList<BuyItem> buyItemList, string itemName,
            Action? closed = null) =>
            dialogs.Ask<ItemBuyDialogView>(PATH_DIALOG_BUY_ITEM, view => view.CreateList(buyItemList, itemName), closed: closed)
                .AsUnitObservable();
    }
}

public sealed class ItemBuyDialogView : DialogView
{
    [Authored] readonly RewardCell defaultContent = null!;
    [Authored] readonly Text messageText = null!;

    public void CreateList(IEnumerable<BuyItem> buyItemList, string itemName = "")
    {
        if (itemName.Length > 0)
            messageText.Value = $"{itemName}を入手しました！";
        foreach (var item in buyItemList)
            defaultContent.Another().Set(item.type, item.id, item.quantity);
    }
}
