/*
 * Judges a deck by rules tested in turn, from an empty deck to a weapon of the wrong kind, and
 * reports only the first one broken.
 */
using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>Whether a player may have a deck.</summary>
public static class DeckCheck
{
    /// <summary>The first thing that is wrong with a deck; null for a good one.</summary>
    public static DeckFault? FaultOf(this OwnedUnits owned, IReadOnlyList<Deck> deck)
    {
        var characters = deck.Filled([DeckSlot.Main, .. DeckSlot.Subs]);
        var cards = deck.Filled(DeckSlot.Cards);
        var weapons = deck.Filled(DeckSlot.Weapon);
        if (deck.Filled(DeckSlot.Main).Count == 0)
            return DeckFault.Nobody;
        // Filled has dropped the empty slots, so a 0 never counts as something not owned.
        if (characters.Except(owned.Characters.Select(static record => record.CharacterId)).Any()
            || cards.Except(owned.Cards.Select(static record => record.CardId)).Any()
            || weapons.Except(owned.Weapons.Select(static record => record.Id)).Any())
            return DeckFault.NotOwned;
        // Main and sub slots are counted together over all rows, so leading one row and assisting
        // in another is twice.
        if (HasTwice(characters) || HasTwice(cards) || HasTwice(weapons))
            return DeckFault.Twice;
        // At rarity 3, for example, subs 2 and 3 and cards 4 and 5 must be empty.
        if (deck.Any(row => DeckSlot.Locked(owned.RarityOf(row.CharacterId)).Any(slot => slot.Get(row) > 0)))
            return DeckFault.LockedSlot;
        return deck.All(owned.HasFittingWeapon) ? null : DeckFault.WrongWeapon;
    }

    static bool HasTwice(List<int> ids) => ids.Distinct().Count() < ids.Count;

    /// <summary>
    /// A row without a weapon fits.
    /// </summary>
    static bool HasFittingWeapon(this OwnedUnits owned, Deck row) =>
        owned.Weapon(row.MainUserWeaponInventoryId).Record is not { } weapon
        || owned.WeaponTypeOf(weapon) == owned.WeaponTypeOf(row.CharacterId);
}

/// <summary>Why a deck can't be saved.</summary>
public enum DeckFault { Nobody, NotOwned, Twice, LockedSlot, WrongWeapon }
