using System.Globalization;
using Nerith.Api.DataUserDeck;

namespace Nerith.General;

/// <summary>
/// The five decks. Formation screens change the rows in place and send the deck afterwards; until then only the mirror knows.
/// </summary>
public sealed partial class LocalUser
{
    const int DeckCount = 5;

    readonly List<ReactiveCollection<Deck>> decks = [];

    public int deckNum => decks.Count;

    /// <summary>What her decks are made of, as the rules take it.</summary>
    public OwnedUnits Units =>
        new(MasterData.Tables, GetTUserCharacterInventoryAll(), GetTUserCardInventoryAll(), GetTUserWeaponInventoryAll());

    public IReadOnlyList<ReactiveCollection<Deck>> GetBattleCharacterList() => decks;

    public void UpdateDeckSet(DeckSet? set)
    {
        decks.Clear();
        for (var number = 1; number <= DeckCount; number++)
            decks.Add(new ReactiveCollection<Deck>(set?.DeckList.Where(row => row.DeckNo == number) ?? []));
    }

    public IReadOnlyList<Deck> GetDeckCharactersByNumber(int number) =>
        decks.Find(deck => deck.Count > 0 && deck[0].DeckNo == number) ?? throw NotFound(number);

    public Deck GetDeckCharacter(int number, int slot) =>
        GetDeckCharactersByNumber(number).FirstOrDefault(row => row.Idx == slot) ?? throw NotFound(slot);

    /// <summary>Copies what a row holds into the row of the same deck and slot.</summary>
    public void ReplaceDeck(Deck row) => CopyContents(row, GetDeckCharacter(row.DeckNo, row.Idx));

    /// <summary>
    /// Puts a character into the main place of a slot. One who leads another slot of the deck changes places with all that
    /// she has; one who stands at somebody's side there is replaced by the character who leaves.
    /// </summary>
    public void UpdateChara(int number, int slot, int characterId, bool isWeaponTypeChange)
    {
        var target = GetDeckCharacter(number, slot);
        var deck = GetDeckCharactersByNumber(number);
        if (characterId >= 1)
        {
            var leading = deck.FirstOrDefault(row => row.CharacterId == characterId);
            var leaves = target.CharacterId;
            if (leading is not null)
            {
                var contents = target.Clone();
                CopyContents(leading.Clone(), target);
                CopyContents(contents, leading);
            }
            ReplaceFirst(deck, subPlaces, characterId, leading is null ? leaves : target.CharacterId);
            if (leading is not null)
                return;
        }
        if (isWeaponTypeChange)
            UpdateWeapon(number, slot, 0);
        target.CharacterId = characterId;
        CloseLockedPlaces(target);
    }

    /// <summary>A weapon that another slot carries changes places with the one here.</summary>
    public void UpdateWeapon(int number, int slot, int weaponInventoryId)
    {
        var target = GetDeckCharacter(number, slot);
        if (weaponInventoryId >= 1
            && GetDeckCharactersByNumber(number).FirstOrDefault(row => row.MainUserWeaponInventoryId == weaponInventoryId) is { } carrier)
            carrier.MainUserWeaponInventoryId = target.MainUserWeaponInventoryId;
        target.MainUserWeaponInventoryId = weaponInventoryId;
    }

    /// <summary>Places 0 and 1 hold ability cards, 2 to 4 status cards.</summary>
    public void UpdateSupportCard(int number, int slot, int place, int cardId) => Exchange(number, slot, place, cardId, cardPlaces);

    public void UpdateSubChara(int number, int slot, int place, int characterId) => Exchange(number, slot, place, characterId, subPlaces);

    public int GetDeckTotalPower(int number) => UI.CharaMenuUtility.DeckPower(number);

    public List<int> GetDeckEquipMainCharacterId(int number) =>
        [.. GetDeckCharactersByNumber(number).Select(static row => row.CharacterId)];
    public List<int> GetDeckEquipSubCharacterId(int number) => Filled(GetDeckCharactersByNumber(number), subPlaces);
    public List<int> GetDeckEquipCharacterId(int number) => [.. GetDeckEquipMainCharacterId(number), .. GetDeckEquipSubCharacterId(number)];
    public List<int> GetDeckEquipAbilitySupportCardId(int number) => Filled(GetDeckCharactersByNumber(number), cardPlaces[..2]);
    public List<int> GetDeckEquipStatusSupportCardId(int number) => Filled(GetDeckCharactersByNumber(number), cardPlaces[2..]);
    public List<int> GetDeckEquipSupportCardId(int number) =>
        [.. GetDeckEquipAbilitySupportCardId(number), .. GetDeckEquipStatusSupportCardId(number)];
    public List<int> GetDeckEquipWeaponInventoryId(int number) => Filled(GetDeckCharactersByNumber(number), weaponPlace);
    public List<int> GetAllDeckEquipWeaponInventoryId() => [.. decks.SelectMany(static deck => Filled(deck, weaponPlace))];

    /// <summary>One place of a row that holds an id; 0 is empty.</summary>
    sealed record Place(Func<Deck, int> Get, Action<Deck, int> Set);

    static readonly Place[] subPlaces =
    [
        new(static row => row.SubCharacterId1, static (row, id) => row.SubCharacterId1 = id),
        new(static row => row.SubCharacterId2, static (row, id) => row.SubCharacterId2 = id),
        new(static row => row.SubCharacterId3, static (row, id) => row.SubCharacterId3 = id)
    ];

    static readonly Place[] cardPlaces =
    [
        new(static row => row.CardId1, static (row, id) => row.CardId1 = id),
        new(static row => row.CardId2, static (row, id) => row.CardId2 = id),
        new(static row => row.CardId3, static (row, id) => row.CardId3 = id),
        new(static row => row.CardId4, static (row, id) => row.CardId4 = id),
        new(static row => row.CardId5, static (row, id) => row.CardId5 = id)
    ];

    static readonly Place[] weaponPlace =
        [new(static row => row.MainUserWeaponInventoryId, static (row, id) => row.MainUserWeaponInventoryId = id)];

    static List<int> Filled(IEnumerable<Deck> rows, Place[] places) =>
        [.. rows.SelectMany(row => places.Select(place => place.Get(row))).Where(static id => id > 0)];

    void Exchange(int number, int slot, int place, int id, Place[] places)
    {
        var target = GetDeckCharacter(number, slot);
        var mine = place >= 0 && place < places.Length ? places[place] : null;
        if (id >= 1)
            ReplaceFirst(GetDeckCharactersByNumber(number), places, id, mine?.Get(target) ?? 0);
        mine?.Set(target, id);
    }

    static void ReplaceFirst(IEnumerable<Deck> rows, Place[] places, int id, int other)
    {
        foreach (var row in rows)
            foreach (var place in places)
                if (place.Get(row) == id)
                {
                    place.Set(row, other);
                    return;
                }
    }

    /// <summary>Empties the places that the slot's new character has not opened.</summary>
    static void CloseLockedPlaces(Deck row)
    {
        foreach (var place in subPlaces.Skip(GameDefine.GetOpenedEquipArea(row.CharacterId)))
            place.Set(row, 0);
        foreach (var place in cardPlaces.Skip(2 + GameDefine.GetOpenedSupportEquipArea(row.CharacterId)))
            place.Set(row, 0);
    }

    static void CopyContents(Deck from, Deck to)
    {
        to.CharacterId = from.CharacterId;
        foreach (var place in (Place[])[.. cardPlaces, .. subPlaces, .. weaponPlace])
            place.Set(to, place.Get(from));
    }

    static InvalidOperationException NotFound(int number) =>
        new("Not Found BattleCharacter:" + number.ToString(CultureInfo.InvariantCulture));
}
