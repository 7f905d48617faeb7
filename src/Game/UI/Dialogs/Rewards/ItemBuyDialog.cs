using Nerith.UI.SHOP;

namespace Nerith.General;

public sealed partial class Dialog
{
    /// <summary>What a purchase or an exchange has brought.</summary>
    public Observable<Unit> AddItemBuyDialog(IReadOnlyList<BuyItem> buyItemList, Action? closed = null) =>
        Ask<ItemBuyDialogView>(PATH_DIALOG_BUY_ITEM, view => view.CreateList(buyItemList), closed: closed).AsUnitObservable();
}

public sealed class ItemBuyDialogView : DialogView
{
    [Authored] readonly RewardCell defaultContent = null!;

    public void CreateList(IEnumerable<BuyItem> buyItemList)
    {
        foreach (var item in buyItemList)
            defaultContent.Another().Set(item.type, item.id, item.quantity);
    }
}
