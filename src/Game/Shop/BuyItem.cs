namespace Nerith.UI.SHOP;

/// <summary>One reward that goods contain, or that a purchase has brought.</summary>
public sealed record BuyItem(eRewardTypes type, int id, int quantity)
{
    /// <summary>How many the player holds of what has a limit in the inventory. Null for all else.</summary>
    internal int? Held => type switch
    {
        eRewardTypes.Item => LocalUser.Instance.GetTUserItemInventoryFromItemID(id)?.Quantity ?? 0,
        eRewardTypes.GachaTicket => LocalUser.Instance.GetTUserGachaTicketInventoryByGachaTicketId(id)?.Quantity ?? 0,
        _ => null
    };

    public void ShowIn(ItemIcon icon)
    {
        icon.SetItem(type, id);
        icon.SetQuantity(quantity, immediate: true);
    }
}
