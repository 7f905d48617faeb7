namespace Nerith.UI;

/// <summary>
/// The player's items: common ones, weapon materials, gifts, items for lessons, and tickets, each group by id.
/// </summary>
public sealed class ItemListModel
{
    public sealed record ItemInfo(eRewardTypes type, int itemId, int quantity);

    enum Block { Common, WeaponMaterial, Outing, Lesson }

    public ItemListModel()
    {
        var user = LocalUser.Instance;
        var items = from item in user.GetTUserItemInventoryAll()
                    orderby BlockOf(item.ItemId), item.ItemId
                    select new ItemInfo(eRewardTypes.Item, item.ItemId, item.Quantity);
        var tickets = from row in MasterData.GetMGachaTicketAll()
                      orderby row.Id
                      select new ItemInfo(eRewardTypes.GachaTicket, row.Id,
                          user.GetTUserGachaTicketInventory(row.Id)?.Quantity ?? 0);
        ListInventoryData = [.. items.Concat(tickets).Where(static entry => entry.quantity > 0)];
    }

    public IReadOnlyList<ItemInfo> ListInventoryData { get; }

    static Block BlockOf(int itemId) =>
        MasterData.GetMItem(itemId)?.Type == (int)eItemType.ExchangeMaterialWeapon ? Block.WeaponMaterial
        : MasterData.GetMDatingItemAll().Any(row => row.ItemId == itemId) ? Block.Outing
        : MasterData.GetMTrainingItemAll().Any(row => row.ItemId == itemId) ? Block.Lesson
        : Block.Common;
}
