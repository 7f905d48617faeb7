using Nerith.UI.PRODUCT;
using PurchaseRow = Nerith.Api.Product.Purchase;

namespace Nerith.UI;

public sealed class HistoryView : UIView
{
    [Authored] readonly CellList purchases = null!;

    [Authored] public ToggleGroupEx Tabs { get; } = null!;

    [Authored] public PageInfo PageInfo { get; } = null!;

    public void UpdateData(HistoryType type, IReadOnlyList<PurchaseRow> rows, int page, int pages)
    {
        PageInfo.PageLimit = pages;
        PageInfo.SetPage(page, isRelative: false);
        purchases.Show<HistoryModel>(rows.Count, (row, i) => row.SetHistory(rows[i], type));
    }
}

/// <summary>A row of the history.</summary>
public sealed class HistoryModel : Component
{
    [Authored] readonly ItemIcon item = null!;
    [Authored] readonly Text product_name = null!, price = null!, days = null!, remain = null!, dayMean = null!;

    public void SetHistory(PurchaseRow purchase, HistoryType tab)
    {
        product_name.Value = purchase.Name;
        item.SetItem(ItemIconType.Crystal, 0);
        item.SetQuantity(purchase.Crystal, immediate: true);
        price.Value = $"{ProductData.PriceUnit}{purchase.Price:N0}";
        remain.Value = $"{purchase.Remain:N0}";
        dayMean.Value = tab == HistoryType.Buy ? "購入日" : "失効日";
        var time = tab == HistoryType.Buy ? purchase.BuyAt : purchase.LimitAt;
        days.Value = time == 0 ? "なし" : FormattableString.Invariant($"{TimeEx.UnixTimeToDateTime(time):yyyy/MM/dd HH:mm:ss}");
    }
}
