/*
 * Stores the player's possessions in one Inventory per kind and gives the game typed access to
 * them. UpdateInventory exchanges the content of most kinds at once, while the smaller methods
 * put, add or drop single records. Reads go by record id through Find or by master id through Of,
 * over indexes that Inventory builds when asked and discards whenever its list changes. Some
 * methods write to a held record directly; these bypass the list, so whoever has the object sees
 * the change but the collection registers none.
 */
using Nerith.Api.DataUserExchangePoint;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.General;

/// <summary>What the player owns. Answers bring the records that changed; they go through the Update methods.</summary>
public sealed partial class LocalUser
{
    /// <summary>
    /// Two copies of card 7 may have the record ids 101 and 102. Find(102) gives the second copy,
    /// whereas Of(7) gives the one that stands first in the list.
    /// </summary>
    readonly Inventory<TUserCardInventory> cards = new(static card => card.Id, static card => card.CardId);
    readonly Inventory<TUserItemInventory> items = new(static item => item.Id, static item => item.ItemId);
    readonly Inventory<TUserWeaponInventory> weapons = new(static weapon => weapon.Id, static weapon => weapon.WeaponId);
    /// <summary>
    /// UpdateInventory does not touch this one, so it is filled record by record through the Update
    /// methods.
    /// </summary>
    readonly Inventory<TUserWeaponMaterialInventory> weaponMaterials = new(static material => material.Id, static material => material.WeaponMaterialId);
    readonly Inventory<TUserHeroineInventory> heroines = new(static heroine => heroine.Id, static heroine => heroine.HeroineId);
    readonly Inventory<TUserCharacterInventory> characters = new(static character => character.Id, static character => character.CharacterId);
    readonly Inventory<TUserGachaTicketInventory> gachaTickets = new(static ticket => ticket.Id, static ticket => ticket.GachaTicketId);
    /// <summary>
    /// A point has no separate master id here, so its own id serves as both keys.
    /// </summary>
    readonly Inventory<TUserExchangePoint> exchangePoints = new(static point => point.Id, static point => point.Id);
    readonly Inventory<TUserVoiceInventory> voices = new(static voice => voice.Id, static voice => voice.VoiceId);
    readonly Inventory<TUserScenarioInventory> scenarios = new(static scenario => scenario.Id, static scenario => scenario.ScenarioId);
    readonly Inventory<TUserTitleInventory> titles = new(static title => title.Id, static title => title.TitleId);

    /// <summary>Refills what the answer carries; weapon materials and exchange points come by other ways and stay.</summary>
    public void UpdateInventory(ResponseGetInventories inventories)
    {
        // Refill clears and then adds, so a held record that the answer lacks is gone, and an
        // empty list empties the kind. The records are new objects: a reference kept from before
        // no longer belongs to the inventory. The kinds change one after another, so between two
        // of these calls new cards may stand beside old weapons.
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

    // Support cards

    public Inventory<TUserCardInventory> GetTUserCardInventoryAll() => cards;
    /// <summary>
    /// The id is that of the record, as the decks do not matter here; use
    /// GetTUserCardInventoryByCardId for a master id.
    /// </summary>
    public TUserCardInventory? GetTUserCardInventory(int id) => cards.Find(id);
    public TUserCardInventory? GetTUserCardInventoryByCardId(int cardId) => cards.Of(cardId);
    public void UpdateTUserCardInventory(TUserCardInventory card) => cards.Put(card);
    /// <summary>
    /// Works record by record: a known id is replaced in its place, an unknown one goes to the end,
    /// and held cards that are not in the sequence stay. If an id comes twice, the later record
    /// wins.
    /// </summary>
    public void UpdateTUserCardInventory(IEnumerable<TUserCardInventory> changed) => cards.Put(changed);
    /// <summary>
    /// Skips the search for the same id that Put makes. Adding a held id would leave two records,
    /// of which Find gives the earlier.
    /// </summary>
    public void AddTUserCardInventory(TUserCardInventory card) => cards.Add(card);
    public void AddRangeTUserCardInventory(IEnumerable<TUserCardInventory> added) => cards.AddRange(added);
    public void DeleteTUserCard(params IEnumerable<int> ids) => Drop(cards, ids);

    // Items

    public Inventory<TUserItemInventory> GetTUserItemInventoryAll() => items;
    public TUserItemInventory? GetTUserItemInventory(int id) => items.Find(id);
    public TUserItemInventory? GetTUserItemInventoryFromItemID(int itemId) => items.Of(itemId);
    /// <summary>
    /// Lets callers compare costs without a null check, as a missing record reads as 0. Only the
    /// first record of the item is read.
    /// </summary>
    public int GetTUserItemMaterialQuantity(int itemId) => items.Of(itemId)?.Quantity ?? 0;
    public void UpdateTUserItemInventory(TUserItemInventory item) => items.Put(item);
    public void UpdateTUserItemInventory(IEnumerable<TUserItemInventory> changed) => items.Put(changed);
    public void AddRangeTUserItemInventory(IEnumerable<TUserItemInventory> added) => items.AddRange(added);
    /// <summary>
    /// Expects the amount to take off. Passing the new total would be wrong: 10 held and 7 passed
    /// leaves 3.
    /// </summary>
    public void UpdateTUserItemQuantity(int itemId, int spent) => SubTUserItemInventoryByItemId(itemId, spent);

    public void SubTUserItemInventoryByItemId(int itemId, int amount)
    {
        // Writes to the held object, without a Put. The quantity is not a key, so the indexes
        // remain valid. A missing item is ignored, and no limit is applied to the result.
        if (items.Of(itemId) is { } item)
            item.Quantity -= amount;
    }

    public void ReplaceTUserItemQuantity(int itemId, int quantity)
    {
        // Sets the quantity outright: with 10 held, a 4 leaves 4, where the subtraction above
        // would leave 6. No record is created for an item that is missing.
        if (items.Of(itemId) is { } item)
            item.Quantity = quantity;
    }

    // Weapons and their materials

    public Inventory<TUserWeaponInventory> GetTUserWeaponInventoryAll() => weapons;
    /// <summary>
    /// Weapons are told apart by record id, which is also what the decks store for a weapon.
    /// </summary>
    public TUserWeaponInventory? GetTUserWeaponInventory(int id) => weapons.Find(id);
    public void AddTUserWeapon(TUserWeaponInventory weapon) => weapons.Add(weapon);
    public void UpdateTUserWeaponInventory(TUserWeaponInventory weapon) => weapons.Put(weapon);
    public void UpdateTUserWeaponInventory(IEnumerable<TUserWeaponInventory> changed) => weapons.Put(changed);
    public void DeleteTUserWeapon(params IEnumerable<int> ids) => Drop(weapons, ids);

    /// <summary>Changes a weapon that is held; another one is not added.</summary>
    public void ReplaceTUserWeapon(TUserWeaponInventory weapon)
    {
        // Put alone would append an unknown weapon, so the id is looked up first.
        if (weapons.Find(weapon.Id) is not null)
            weapons.Put(weapon);
    }

    public void LockTUserWeapon(int id, int isLock)
    {
        // The number is stored as given, on the held object; a weapon that is not held is ignored.
        if (weapons.Find(id) is { } weapon)
            weapon.IsLock = isLock;
    }

    public TUserWeaponMaterialInventory? GetTUserWeaponMaterialInventoryByMaterialId(int materialId) => weaponMaterials.Of(materialId);
    public void UpdateTUserWeaponMaterialInventory(TUserWeaponMaterialInventory material) => weaponMaterials.Put(material);
    public void UpdateTUserWeaponMaterialInventory(IEnumerable<TUserWeaponMaterialInventory> changed) => weaponMaterials.Put(changed);

    public void SubTUserWeaponMaterialInventoryByMaterialId(int materialId, int amount)
    {
        // A missing material is ignored without any sign to the caller, who has to check the stock
        // beforehand if it matters.
        if (weaponMaterials.Of(materialId) is { } material)
            material.Quantity -= amount;
    }

    // Heroines and characters

    public Inventory<TUserHeroineInventory> GetTUserHeroineInventoryAll() => heroines;
    public TUserHeroineInventory? GetTUserHeroineInventory(int id) => heroines.Find(id);
    public TUserHeroineInventory? GetTUserHeroineInventoryByHeroineId(int heroineId) => heroines.Of(heroineId);
    public void AddTUserHeroineInventory(TUserHeroineInventory heroine) => heroines.Add(heroine);
    public void UpdateTUserHeroineInventory(TUserHeroineInventory heroine) => heroines.Put(heroine);
    public void UpdateTUserHeroineInventory(IEnumerable<TUserHeroineInventory> changed) => heroines.Put(changed);

    /// <summary>Chooses the character as whom a heroine shows herself.</summary>
    public void UpdateTUserHeroineInventory(int id, int characterInventoryId)
    {
        // Leaves before anything is written if the id is not held. It is the heroine's record id,
        // not her HeroineId.
        if (heroines.Find(id) is not { } heroine)
            return;
        heroine.DispUserCharacterId = characterInventoryId;
        // Puts the same object back into its own place. Nothing moves, but the collection now
        // registers a replacement, which the assignment above does not cause.
        heroines.Put(heroine);
    }

    /// <summary>
    /// Gives the collection itself and not a copy, with characters who have not joined included;
    /// GetTUserCharacterInventoryPossessAll makes a separate list without them.
    /// </summary>
    public Inventory<TUserCharacterInventory> GetTUserCharacterInventoryAll() => characters;
    public TUserCharacterInventory? GetTUserCharacterInventory(int id) => characters.Find(id);
    public TUserCharacterInventory? GetTUserCharacterInventoryByCharaId(int characterId) => characters.Of(characterId);

    /// <summary>Those who have joined. A record without a date holds fragments only.</summary>
    public IReadOnlyList<TUserCharacterInventory> GetTUserCharacterInventoryPossessAll() => [.. characters.Where(static character => character.GetAt.Length > 0)];
    public void AddTUserCharacterInventory(TUserCharacterInventory character) => characters.Add(character);
    public void UpdateTUserCharacterInventory(TUserCharacterInventory character) => characters.Put(character);
    public void UpdateTUserCharacterInventory(IEnumerable<TUserCharacterInventory> changed) => characters.Put(changed);
    /// <summary>
    /// Removes the record with this id and does nothing if there is none. Decks that name the
    /// character are not changed here.
    /// </summary>
    public void DeleteTUserCharacter(int id) => characters.Drop(id);

    // Tickets, points, and what heroines have given

    public TUserGachaTicketInventory? GetTUserGachaTicketInventoryByGachaTicketId(int ticketId) => gachaTickets.Of(ticketId);
    /// <summary>
    /// Does the same lookup as the method above: the argument is a GachaTicketId, not a record id.
    /// </summary>
    public TUserGachaTicketInventory? GetTUserGachaTicketInventory(int ticketId) => gachaTickets.Of(ticketId);
    public void UpdateTUserGachaTicketInventory(TUserGachaTicketInventory ticket) => gachaTickets.Put(ticket);
    public void UpdateTUserGachaTicketInventory(IEnumerable<TUserGachaTicketInventory> changed) => gachaTickets.Put(changed);

    public TUserExchangePoint? GetTUserExchangePointData(int id) => exchangePoints.Find(id);
    public void UpdateTUserExchangePointData(TUserExchangePoint point) => exchangePoints.Put(point);
    public void UpdateTUserExchangePointData(IEnumerable<TUserExchangePoint> changed) => exchangePoints.Put(changed);

    /// <summary>
    /// Goes by VoiceId, so null means that the player has no record of this voice.
    /// </summary>
    public TUserVoiceInventory? GetTUserVoiceInventory(int voiceId) => voices.Of(voiceId);
    public void UpdateTUserVoiceInventory(TUserVoiceInventory voice) => voices.Put(voice);
    public void UpdateTUserVoiceInventory(IEnumerable<TUserVoiceInventory> changed) => voices.Put(changed);

    public Inventory<TUserScenarioInventory> GetTUserScenarioInventoryAll() => scenarios;
    public TUserScenarioInventory? GetTUserScenarioInventory(int id) => scenarios.Find(id);
    /// <summary>
    /// Matches ScenarioId, whereas GetTUserScenarioInventory takes the record's own id; the two
    /// numbers are not interchangeable.
    /// </summary>
    public TUserScenarioInventory? GetTUserScenarioInventoryByHeroineScenarioID(int scenarioId) => scenarios.Of(scenarioId);
    public void UpdateTUserScenarioInventory(TUserScenarioInventory scenario) => scenarios.Put(scenario);
    public void UpdateTUserScenarioInventory(IEnumerable<TUserScenarioInventory> changed) => scenarios.Put(changed);

    public Inventory<TUserTitleInventory> GetTUserTitleInventoryAll() => titles;
    /// <summary>
    /// Finds by record id; this class has no lookup by TitleId.
    /// </summary>
    public TUserTitleInventory? GetTUserTitleInventory(int id) => titles.Find(id);
    public void UpdateTUserTitleInventory(TUserTitleInventory title) => titles.Put(title);
    public void UpdateTUserTitleInventory(IEnumerable<TUserTitleInventory> changed) => titles.Put(changed);

    static void Drop<T>(Inventory<T> inventory, IEnumerable<int> ids) where T : class
    {
        // The ids are read while records are being removed. A lazy query over the same inventory
        // must therefore be turned into a list before it is passed, or its enumeration would meet
        // a changed collection. Ids that are unknown or come twice do no harm, as Drop ignores
        // what it does not find.
        foreach (var id in ids)
            inventory.Drop(id);
    }
}
