namespace Nerith.UI;

/// <summary>The player's items and tickets, forty to a page. A long press on one tells what it is for.</summary>
public sealed class ItemListPresenter : UIPresenter
{
    [Authored] readonly ItemListView view = null!;

    protected override void OnAwake() => view.Init(new ItemListModel().ListInventoryData);
}

public sealed class ItemListView : UIView
{
    const int PageSize = 40;

    [Authored] readonly CellList icons = null!;
    [Authored] readonly PageInfo pageInfo = null!;
    [Authored] readonly Text possessionNum = null!;
    [Authored] readonly Scenode noneFilter = null!;

    public void Init(IReadOnlyList<ItemListModel.ItemInfo> entries)
    {
        possessionNum.Value = $"{entries.Count}";
        noneFilter.ActiveSelf = entries.Count == 0;
        pageInfo.SetUpdatePageAction(() => UpdateClone(entries));
        pageInfo.RefreshPageInfo(Math.Max((entries.Count + PageSize - 1) / PageSize, PageInfo.MinPage), PageInfo.MinPage);
    }

    void UpdateClone(IReadOnlyList<ItemListModel.ItemInfo> entries)
    {
        var page = entries.Skip((pageInfo.PageNum - 1) * PageSize).Take(PageSize).ToList();
        icons.Show<ItemIcon>(page.Count, (icon, index) =>
        {
            icon.ShowBare(page[index].type, page[index].itemId);
            icon.SetQuantity(page[index].quantity, immediate: true);
        });
    }
}
