using Nerith.Date;

namespace Nerith.UI.Date;

/// <summary>A kind of present, with how many are chosen of how many.</summary>
public sealed class PresentSelectItem : Component
{
    [Authored] readonly Text itemName = null!;
    [Authored] readonly Scenode IMG_Disable = null!, lovedMark = null!;

    [Authored] public ItemIcon Icon { get; } = null!;

    /// <summary>Adds one with a single tap; there is none while there is nothing to add.</summary>
    [Authored] public Button AddButton { get; } = null!;

    public bool IsLoved { set => lovedMark.ActiveSelf = value; }

    public MItem? FixedItemData { get; private set; }

    public static int StockOf(int itemId)
    {
        var held = LocalUser.Instance.GetTUserItemMaterialQuantity(itemId);
        return DateDevopt.Instance.IsAddPresent ? Math.Max(held, DateDataUtility.PRESENT_MAX) : held;
    }

    /// <summary>It can be tapped even when there is none, to hear where it is to be had.</summary>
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
