using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>An owned item as an entry of a list.</summary>
public sealed class ItemData : InventoryData<TUserItemInventory>
{
    public ItemData(TUserItemInventory? inventory) : base(inventory)
    {
        is_inventory = true;
        if (inventory is not null)
            (inventory_id, Item_ID, Quantity) = (inventory.Id, inventory.ItemId, inventory.Quantity);
    }

    public int Item_ID { get; }

    public int Quantity { get; set; }

    /// <summary>Items cannot be locked.</summary>
    public override IDisposable SetLock(bool isLock) => Disposable.Empty;
}
