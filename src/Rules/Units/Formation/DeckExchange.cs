using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>Puts something into a row of a deck, so that nothing stands in the deck twice afterwards.</summary>
public static class DeckExchange
{
    /// <summary>
    /// Makes a character the main one of a row. If she leads another row, the two rows exchange all that they hold; if
    /// she is a sub character, the one who leaves takes her slot there.
    /// </summary>
    public static void PutMain(this IEnumerable<Deck> deck, Deck row, int characterId, int rarity, bool isWeaponTypeChange)
    {
        if (characterId > 0 && deck.FirstOrDefault(other => other.CharacterId == characterId) is { } led)
        {
            var contents = row.Clone();
            row.TakeContents(led);
            led.TakeContents(contents);
            return;
        }
        deck.Put(row, DeckSlot.Main, characterId, DeckSlot.Subs);
        if (isWeaponTypeChange)
            row.MainUserWeaponInventoryId = 0;
        row.RemoveLockAreaCharaAndCard(rarity);
    }

    /// <summary>Fills a slot. If one of the other slots held the id, it gets what was here.</summary>
    public static void Put(this IEnumerable<Deck> deck, Deck row, DeckSlot slot, int id, IEnumerable<DeckSlot> others)
    {
        var holders = from holder in deck from other in others where id > 0
            && other.Get(holder) == id select (holder, other);
        foreach (var (holder, other) in holders.Take(1))
            other.Set(holder, slot.Get(row));
        slot.Set(row, id);
    }

    /// <summary>Empties the slots that a main character of this rarity has not opened.</summary>
    public static void RemoveLockAreaCharaAndCard(this Deck row, int rarity)
    {
        foreach (var slot in DeckSlot.Locked(rarity))
            slot.Set(row, 0);
    }

    /// <summary>Takes over what another row holds, and keeps its own slot.</summary>
    public static void TakeContents(this Deck row, Deck from)
    {
        foreach (var slot in DeckSlot.All)
            slot.Set(row, slot.Get(from));
    }

    /// <summary>The ids in some slots of some rows, row by row, without the empty ones.</summary>
    public static List<int> Filled(this IEnumerable<Deck> rows, params IEnumerable<DeckSlot> slots) =>
        [.. rows.SelectMany(row => slots.Select(slot => slot.Get(row))).Where(static id => id > 0)];
}
