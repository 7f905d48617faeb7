using Nerith.Migrate;
using Nerith.UI;

namespace Nerith.Purchase;

/// <summary>
/// The payment dialog of the built-in store, which replaces a platform's. It says that no money is charged.
/// </summary>
public sealed class StoreSheetView : Component
{
    const string Template = "Prefabs/Dialogs/StoreSheet";

    [Authored] readonly Text subjectName = null!, listPrice = null!;
    [Authored] readonly ItemIcon icon = null!;

    public static void Ask(StoreProduct product, Action<bool> answered) =>
        Dialog.Instance.Ask<StoreSheetView>(Template, sheet =>
        {
            var data = PurchaseManager.Instance.ProductDatas!.Find(product.StoreId)!;
            sheet.subjectName.Value = data.Name;
            sheet.listPrice.Value = $"￥{data.Price:N0}";
            sheet.icon.SetItem(ItemIconType.Product, data.IconID);
        }).IsYes().Subscribe(answered);
}
