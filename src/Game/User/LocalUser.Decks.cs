using System.Globalization;
using Nerith.Api.DataUserDeck;

namespace Nerith.General;

/// <summary>
/// The five decks. Formation screens change the rows in place and send the deck afterwards; until then, only this
/// record has the changes.
/// </summary>
public sealed partial class LocalUser
{
    const int DeckCount = 5;

    /// <summary>Stands for a place that no row has. A unit that is put there leaves the deck.</summary>
    static readonly DeckSlot nowhere = new(static _ => 0, static (_, _) => { });

    readonly List<ReactiveCollection<Deck>> decks = [];

    public int deckNum => decks.Count;

    /// <summary>The player's units, as the rules take them.</summary>
    public OwnedUnits Units =>
        new(MasterData.Tables, GetTUserCharacterInventoryAll(), GetTUserCardInventoryAll(), GetTUserWeaponInventoryAll());

    public IReadOnlyList<ReactiveCollection<Deck>> GetBattleCharacterList() => decks;

    /// <summary>
    /// Replaces all decks. On a device that has none yet, this also sets the deck that defends the player in ranked
    /// matches.
    /// </summary>
    public void UpdateDeckSet(DeckSet? set)
    {
        if (set?.DefenseDeckList is [var defender, ..])
            ChosenParty.DefenseDeckNo = defender.DeckNo;
        decks.Clear();
        for (var number = 1; number <= DeckCount; number++)
            decks.Add(new ReactiveCollection<Deck>(set?.DeckList.Where(row => row.DeckNo == number) ?? []));
    }

    /// <summary>
    /// Adds the tutorial steps that saving a deck has completed. The answer has room for the first 32 steps only.
    /// </summary>
    public void Learn(Api.Deck.ResponseSet answer) =>
        UpdateTutorialFlags(tutorialFlags.Value | (uint)answer.TutorialFlags);

    public IReadOnlyList<Deck> GetDeckCharactersByNumber(int number) =>
        decks.Find(deck => deck.Count > 0 && deck[0].DeckNo == number) ?? throw NotFound(number);

    public Deck GetDeckCharacter(int number, int slot) =>
        GetDeckCharactersByNumber(number).FirstOrDefault(row => row.Idx == slot) ?? throw NotFound(slot);

    /// <summary>Copies what a row holds into the row of the same deck and slot.</summary>
    public void ReplaceDeck(Deck row) => GetDeckCharacter(row.DeckNo, row.Idx).TakeContents(row);

    /// <summary>Puts a character into the main place of a slot; see <see cref="DeckExchange.PutMain"/>.</summary>
    public void UpdateChara(int number, int slot, int characterId, bool isWeaponTypeChange) =>
        GetDeckCharactersByNumber(number)
        .PutMain(GetDeckCharacter(number, slot), characterId, Units.RarityOf(characterId), isWeaponTypeChange);

    /// <summary>A weapon that another slot carries changes places with the one here.</summary>
    public void UpdateWeapon(int number, int slot, int weaponInventoryId) =>
        Exchange(number, slot, 0, weaponInventoryId, [DeckSlot.Weapon]);

    /// <summary>Places 0 and 1 hold ability cards, 2 to 4 status cards.</summary>
    public void UpdateSupportCard(int number, int slot, int index, int cardId) =>
        Exchange(number, slot, index, cardId, DeckSlot.Cards);

    public void UpdateSubChara(int number, int slot, int index, int characterId) =>
        Exchange(number, slot, index, characterId, DeckSlot.Subs);

    /// <summary>The combat power of a deck.</summary>
    public int GetDeckTotalPower(int number) => Units.Power(GetDeckCharactersByNumber(number));

    public List<int> GetDeckEquipMainCharacterId(int number) =>
        [.. GetDeckCharactersByNumber(number).Select(static row => row.CharacterId)];
    public List<int> GetDeckEquipSubCharacterId(int number) => GetDeckCharactersByNumber(number).Filled(DeckSlot.Subs);
    public List<int> GetDeckEquipCharacterId(int number) =>
        [.. GetDeckEquipMainCharacterId(number), .. GetDeckEquipSubCharacterId(number)];
    public List<int> GetDeckEquipAbilitySupportCardId(int number) =>
        GetDeckCharactersByNumber(number).Filled(DeckSlot.Cards.Take(DeckSlot.AbilityCards));
    public List<int> GetDeckEquipStatusSupportCardId(int number) =>
        GetDeckCharactersByNumber(number).Filled(DeckSlot.Cards.Skip(DeckSlot.AbilityCards));
    public List<int> GetDeckEquipSupportCardId(int number) =>
        [.. GetDeckEquipAbilitySupportCardId(number), .. GetDeckEquipStatusSupportCardId(number)];
    public List<int> GetDeckEquipWeaponInventoryId(int number) =>
        GetDeckCharactersByNumber(number).Filled(DeckSlot.Weapon);
    public List<int> GetAllDeckEquipWeaponInventoryId() => decks.SelectMany(static deck => deck).Filled(DeckSlot.Weapon);

    void Exchange(int number, int slot, int index, int id, IReadOnlyList<DeckSlot> slots) =>
        GetDeckCharactersByNumber(number)
            .Put(GetDeckCharacter(number, slot), slots.ElementAtOrDefault(index) ?? nowhere, id, slots);

    static InvalidOperationException NotFound(int number) =>
        new("Not Found BattleCharacter:" + number.ToString(CultureInfo.InvariantCulture));
}
