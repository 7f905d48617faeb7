/*
 * Keeps the player's items, gacha tickets, exchange points, voices, scenarios and titles in one
 * Inventory per kind, and offers lookups and updates on them. A lookup goes either by the record's
 * own id, through Find, or by the master row that the record names, through Of; both give null
 * when nothing matches. The update methods that take records hand them to Put, which replaces the
 * record with the same id or appends a new one. Quantity changes are made on the held record
 * itself, so whoever has that object sees the new number at once.
 */
using Nerith.Api.DataUserExchangePoint;
using Nerith.Api.DataUserInventory;

namespace Nerith.General;

// Items, tickets, points, and what heroines have given.
public sealed partial class LocalUser
{
    /// <summary>
    /// The first key is the record's own id, by which Find and Put work; the second is the item's
    /// master id, by which Of works. Both are ints, so swapping them would compile and make Put
    /// replace the wrong records.
    /// </summary>
    readonly Inventory<TUserItemInventory> items = new(static item => item.Id, static item => item.ItemId);
    readonly Inventory<TUserGachaTicketInventory> gachaTickets =
        new(static ticket => ticket.Id, static ticket => ticket.GachaTicketId);
    /// <summary>
    /// Both keys are the same id, so Find and Of would give the same point.
    /// </summary>
    readonly Inventory<TUserExchangePoint> exchangePoints = new(static point => point.Id, static point => point.Id);
    readonly Inventory<TUserVoiceInventory> voices = new(static voice => voice.Id, static voice => voice.VoiceId);
    readonly Inventory<TUserScenarioInventory> scenarios =
        new(static scenario => scenario.Id, static scenario => scenario.ScenarioId);
    readonly Inventory<TUserTitleInventory> titles = new(static title => title.Id, static title => title.TitleId);

    public Inventory<TUserItemInventory> GetTUserItemInventoryAll() => items;
    public TUserItemInventory? GetTUserItemInventory(int id) => items.Find(id);
    public TUserItemInventory? GetTUserItemInventoryFromItemID(int itemId) => items.Of(itemId);
    /// <summary>
    /// An item without a record counts as 0. If several records name the item, this is the quantity
    /// of the first, not the sum.
    /// </summary>
    public int GetTUserItemMaterialQuantity(int itemId) => items.Of(itemId)?.Quantity ?? 0;
    public void UpdateTUserItemInventory(TUserItemInventory item) => items.Put(item);
    public void UpdateTUserItemInventory(IEnumerable<TUserItemInventory> changed) => items.Put(changed);
    public void AddRangeTUserItemInventory(IEnumerable<TUserItemInventory> added) => items.AddRange(added);
    /// <summary>
    /// The second number is the amount spent, not the new total: with 10 held, a 3 leaves 7.
    /// </summary>
    public void UpdateTUserItemQuantity(int itemId, int spent) => SubTUserItemInventoryByItemId(itemId, spent);

    public void SubTUserItemInventoryByItemId(int itemId, int amount)
    {
        // The record is changed in place and not put back, so the collection sees no replacement.
        // An item that is not held is passed over, and the subtraction has no lower limit of its
        // own.
        if (items.Of(itemId) is { } item)
            item.Quantity -= amount;
    }

    /// <summary>Only tests call this.</summary>
    public void ReplaceTUserItemQuantity(int itemId, int quantity)
    {
        if (items.Of(itemId) is { } item)
            item.Quantity = quantity;
    }

    public TUserGachaTicketInventory? GetTUserGachaTicketInventoryByGachaTicketId(int ticketId) =>
        gachaTickets.Of(ticketId);
    /// <summary>
    /// Looks by GachaTicketId, just as the method above does, although GetTUserItemInventory with
    /// its similar name looks by record id.
    /// </summary>
    public TUserGachaTicketInventory? GetTUserGachaTicketInventory(int ticketId) => gachaTickets.Of(ticketId);
    public void UpdateTUserGachaTicketInventory(TUserGachaTicketInventory ticket) => gachaTickets.Put(ticket);
    public void UpdateTUserGachaTicketInventory(IEnumerable<TUserGachaTicketInventory> changed) =>
        gachaTickets.Put(changed);

    public TUserExchangePoint? GetTUserExchangePointData(int id) => exchangePoints.Find(id);
    public void UpdateTUserExchangePointData(TUserExchangePoint point) => exchangePoints.Put(point);
    public void UpdateTUserExchangePointData(IEnumerable<TUserExchangePoint> changed) => exchangePoints.Put(changed);

    public TUserVoiceInventory? GetTUserVoiceInventory(int voiceId) => voices.Of(voiceId);
    public void UpdateTUserVoiceInventory(TUserVoiceInventory voice) => voices.Put(voice);
    public void UpdateTUserVoiceInventory(IEnumerable<TUserVoiceInventory> changed) => voices.Put(changed);

    public Inventory<TUserScenarioInventory> GetTUserScenarioInventoryAll() => scenarios;
    public TUserScenarioInventory? GetTUserScenarioInventory(int id) => scenarios.Find(id);
    public TUserScenarioInventory? GetTUserScenarioInventoryByHeroineScenarioID(int scenarioId) =>
        scenarios.Of(scenarioId);
    public void UpdateTUserScenarioInventory(TUserScenarioInventory scenario) => scenarios.Put(scenario);
    public void UpdateTUserScenarioInventory(IEnumerable<TUserScenarioInventory> changed) => scenarios.Put(changed);

    public Inventory<TUserTitleInventory> GetTUserTitleInventoryAll() => titles;
    /// <summary>
    /// Takes the record's id, not the TitleId.
    /// </summary>
    public TUserTitleInventory? GetTUserTitleInventory(int id) => titles.Find(id);
    public void UpdateTUserTitleInventory(TUserTitleInventory title) => titles.Put(title);
    public void UpdateTUserTitleInventory(IEnumerable<TUserTitleInventory> changed) => titles.Put(changed);
}
