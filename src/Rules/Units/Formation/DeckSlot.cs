using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>One slot of a deck's row. It holds an id; 0 is empty.</summary>
public sealed record DeckSlot(Func<Deck, int> Get, Action<Deck, int> Set)
{
    /// <summary>The first cards of a row bring abilities and are always open; the others bring statuses only.</summary>
    public const int AbilityCards = 2;

    public static DeckSlot Main { get; } = new(static row => row.CharacterId, static (row, id) => row.CharacterId = id);

    public static DeckSlot Weapon { get; } =
        new(static row => row.MainUserWeaponInventoryId, static (row, id) => row.MainUserWeaponInventoryId = id);

    public static IReadOnlyList<DeckSlot> Subs { get; } =
    [
        new(static row => row.SubCharacterId1, static (row, id) => row.SubCharacterId1 = id),
        new(static row => row.SubCharacterId2, static (row, id) => row.SubCharacterId2 = id),
        new(static row => row.SubCharacterId3, static (row, id) => row.SubCharacterId3 = id)
    ];

    public static IReadOnlyList<DeckSlot> Cards { get; } =
    [
        new(static row => row.CardId1, static (row, id) => row.CardId1 = id),
        new(static row => row.CardId2, static (row, id) => row.CardId2 = id),
        new(static row => row.CardId3, static (row, id) => row.CardId3 = id),
        new(static row => row.CardId4, static (row, id) => row.CardId4 = id),
        new(static row => row.CardId5, static (row, id) => row.CardId5 = id)
    ];

    public static IReadOnlyList<DeckSlot> All { get; } = [Main, .. Subs, .. Cards, Weapon];

    /// <summary>How many sub characters a main character of some rarity may have.</summary>
    public static int OpenSubs(int rarity) => Math.Clamp(rarity - 2, 0, Subs.Count);

    /// <summary>How many status cards a main character of some rarity may have.</summary>
    public static int OpenStatusCards(int rarity) => rarity switch { < 2 => 0, 2 or 3 => 1, 4 => 2, _ => 3 };

    /// <summary>The slots that a main character of some rarity has not opened.</summary>
    public static IEnumerable<DeckSlot> Locked(int rarity) =>
        Subs.Skip(OpenSubs(rarity)).Concat(Cards.Skip(AbilityCards + OpenStatusCards(rarity)));

    /// <summary>The least rarity of a main character who may use this slot.</summary>
    public int OpeningRarity =>
        Enumerable.Range(1, GameDefine.MAX_CHARA_RARITY).First(rarity => !Locked(rarity).Contains(this));
}
