/*
 * Keeps the heroines, characters and support cards that the player owns, each kind in an Inventory
 * with lookups by record id and by master id. The methods that return a whole Inventory give the
 * live collection, and the decks' Units are built from the characters and cards held here. Put
 * replaces a record with the same id, while Add appends without looking for one. Two of the update
 * methods take ids instead of records: they find the held object and put it back, so that a change
 * made in place becomes known.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.General;

// Heroines, their characters and the support cards.
public sealed partial class LocalUser
{
    readonly Inventory<TUserHeroineInventory> heroines =
        new(static heroine => heroine.Id, static heroine => heroine.HeroineId);
    readonly Inventory<TUserCharacterInventory> characters =
        new(static character => character.Id, static character => character.CharacterId);
    readonly Inventory<TUserCardInventory> cards = new(static card => card.Id, static card => card.CardId);

    public Inventory<TUserHeroineInventory> GetTUserHeroineInventoryAll() => heroines;
    public TUserHeroineInventory? GetTUserHeroineInventory(int id) => heroines.Find(id);
    public TUserHeroineInventory? GetTUserHeroineInventoryByHeroineId(int heroineId) => heroines.Of(heroineId);
    /// <summary>
    /// Only for a heroine who is not held yet. Add does not compare ids, so a second record with
    /// the same id would stand beside the first, and Find would go on giving the earlier one.
    /// </summary>
    public void AddTUserHeroineInventory(TUserHeroineInventory heroine) => heroines.Add(heroine);
    public void UpdateTUserHeroineInventory(TUserHeroineInventory heroine) => heroines.Put(heroine);
    public void UpdateTUserHeroineInventory(IEnumerable<TUserHeroineInventory> changed) => heroines.Put(changed);

    /// <summary>Chooses the character in whose costume a heroine is shown.</summary>
    public void UpdateTUserHeroineInventory(int id, int characterInventoryId)
    {
        if (heroines.Find(id) is not { } heroine)
            return;
        // The id is stored as given; whether such a character is held is not checked here.
        heroine.DispUserCharacterId = characterInventoryId;
        // She is found under her own id and set into the place she already has, so the order
        // stays. Writing the field alone would not pass through the collection, and its observers
        // would hear nothing.
        heroines.Put(heroine);
    }

    public Inventory<TUserCharacterInventory> GetTUserCharacterInventoryAll() => characters;
    public TUserCharacterInventory? GetTUserCharacterInventory(int id) => characters.Find(id);
    public TUserCharacterInventory? GetTUserCharacterInventoryByCharaId(int characterId) => characters.Of(characterId);

    /// <summary>The characters that have joined. A record without a date holds only fragments.</summary>
    public IReadOnlyList<TUserCharacterInventory> GetTUserCharacterInventoryPossessAll() =>
        [.. characters.Where(static character => character.GetAt.Length > 0)];
    public void AddTUserCharacterInventory(TUserCharacterInventory character) => characters.Add(character);
    public void UpdateTUserCharacterInventory(TUserCharacterInventory character) => characters.Put(character);
    public void UpdateTUserCharacterInventory(IEnumerable<TUserCharacterInventory> changed) => characters.Put(changed);

    /// <summary>Raises a change event for a character after a change around it, such as to its armour.</summary>
    public void UpdateTUserCharacterInventory(int id)
    {
        // The same object returns to its own place, so content and order stay as they were. An id
        // that is not held does nothing.
        if (GetTUserCharacterInventory(id) is { } character)
            characters.Put(character);
    }

    public void DeleteTUserCharacter(int id) => characters.Drop(id);

    public Inventory<TUserCardInventory> GetTUserCardInventoryAll() => cards;
    public TUserCardInventory? GetTUserCardInventory(int id) => cards.Find(id);
    public TUserCardInventory? GetTUserCardInventoryByCardId(int cardId) => cards.Of(cardId);
    public void UpdateTUserCardInventory(TUserCardInventory card) => cards.Put(card);
    public void UpdateTUserCardInventory(IEnumerable<TUserCardInventory> changed) => cards.Put(changed);
    public void AddTUserCardInventory(TUserCardInventory card) => cards.Add(card);
    public void AddRangeTUserCardInventory(IEnumerable<TUserCardInventory> added) => cards.AddRange(added);
    /// <summary>
    /// Takes one id, several or a sequence. They are record ids and not CardIds, so one copy of a
    /// card can go while another stays.
    /// </summary>
    public void DeleteTUserCard(params IEnumerable<int> ids) => Drop(cards, ids);
}
