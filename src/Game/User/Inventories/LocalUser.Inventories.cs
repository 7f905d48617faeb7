using Nerith.Api.User;

namespace Nerith.General;

/// <summary>What the player owns. Answers bring the records that changed; they go through the Update methods.</summary>
public sealed partial class LocalUser
{
    /// <summary>
    /// Replaces the inventories that the answer contains. It has no weapon materials and exchange points, so these stay
    /// as they are.
    /// </summary>
    public void UpdateInventory(ResponseGetInventories inventories)
    {
        cards.Refill(inventories.TUserCardInventoryList);
        items.Refill(inventories.TUserItemInventoryList);
        weapons.Refill(inventories.TUserWeaponInventoryList);
        heroines.Refill(inventories.TUserHeroineInventoryList);
        characters.Refill(inventories.TUserCharacterInventoryList);
        gachaTickets.Refill(inventories.TUserGachaTicketInventoryList);
        voices.Refill(inventories.TUserVoiceInventoryList);
        scenarios.Refill(inventories.TUserScenarioInventoryList);
        titles.Refill(inventories.TUserTitleInventoryList);
    }

    static void Drop<T>(Inventory<T> inventory, IEnumerable<int> ids) where T : class
    {
        foreach (var id in ids)
            inventory.Drop(id);
    }
}
