/*
 * Takes a snapshot of what the player's account holds, as counts under readable names, so that two
 * moments can be compared. Now reads the account afresh each time; keep the earlier purse and call
 * LostSince on the later one. Only names in the earlier purse are compared: one that has since
 * vanished counts as 0, and gains or new entries are ignored.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.Game.Tests;

/// <summary>All that a player can spend, as the server has it. Stamina and tries are left out, as time brings them back.</summary>
sealed class Purse
{
    readonly Dictionary<string, int> held;

    Purse(Account account)
    {
        var user = account.User;
        // Weapons and cards are only counted, so losing one while gaining another goes unnoticed.
        held = new()
        {
            ["paid crystals"] = user.PaidCrystal, ["free crystals"] = user.FreeCrystal, ["money"] = user.Money,
            ["friend points"] = user.FriendPoint, ["medals"] = user.Medal, ["weapons"] = account.Weapons.Count(),
            ["cards"] = account.Cards.Count()
        };
        foreach (var item in account.Items)
            held[$"item {item.ItemId}"] = item.Quantity;
        foreach (var ticket in account.All<TUserGachaTicketInventory>())
            held[$"gacha ticket {ticket.GachaTicketId}"] = ticket.Quantity;
        foreach (var character in account.Characters)
            held[$"pieces of {character.CharacterId}"] = character.Fragment;
        foreach (var material in account.All<TUserWeaponMaterialInventory>())
            held[$"weapon material {material.WeaponMaterialId}"] = material.Quantity;
    }

    public static Purse Now => Backstage.Own(static account => new Purse(account));

    /// <summary>What is less than before.</summary>
    public string[] LostSince(Purse before) =>
    [
        .. from entry in before.held
            let left = held.GetValueOrDefault(entry.Key)
            where left < entry.Value
            select $"{entry.Key}: {entry.Value} became {left}"
    ];
}
