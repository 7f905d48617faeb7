namespace Nerith.UI.SHOP;

/// <summary>One reward that goods contain, or that a purchase has brought.</summary>
public sealed record BuyItem(eRewardTypes type, int id, int quantity)
{
    public void ShowIn(ItemIcon icon)
    {
        icon.SetItem(type, id);
        icon.SetQuantity(quantity, immediate: true);
    }
}
