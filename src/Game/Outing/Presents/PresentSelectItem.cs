using Nerith.Date;

namespace Nerith.UI.Date;

/// <summary>A cell for one kind of present: how many are chosen, and how many there are.</summary>
public sealed class PresentSelectItem : Component
{
    [Authored] readonly Text itemName = null!;
    [Authored] readonly Scenode IMG_Disable = null!, lovedMark = null!;

    [Authored] public ItemIcon Icon { get; } = null!;

    /// <summary>The button that chooses one more. It is hidden while the player has none of this present.</summary>
    [Authored] public Button AddButton { get; } = null!;

    public bool IsLoved { set => lovedMark.ActiveSelf = value; }

    public MItem? FixedItemData { get; private set; }

    public static int StockOf(int itemId)
    {
        var held = LocalUser.Instance.GetTUserItemMaterialQuantity(itemId);
        return DateDevopt.Instance.IsAddPresent ? Math.Max(held, DateDataUtility.PRESENT_MAX) : held;
    }

    /// <summary>Shows the item. It can be tapped even without stock: the dialog then tells where to get it.</summary>
    public void SetUp(int itemId)
    {
        FixedItemData = MasterData.GetMItem(itemId);
        Icon.SetItem(FixedItemData);
        Icon.SetQuantity(0);
        itemName.Value = FixedItemData?.Name ?? "";
        ShowStock(StockOf(itemId));
    }

    public void UpdateStock()
    {
        var stock = StockOf(Icon.ItemID);
        ShowStock(stock);
        Icon.Button!.Interactable = stock != 0;
    }

    void ShowStock(int stock)
    {
        Icon.SetMaxQuantity(stock, immediate: true);
        IMG_Disable.ActiveSelf = stock == 0;
        AddButton.Node.ActiveSelf = stock > 0;
    }
}
