/*
 * Answers the calls that lock a player's weapons and sell them for money, where the flag that Lock
 * writes is what makes Sell refuse a weapon.
 */
using Nerith.Api.Weapon;

namespace Nerith.Server;

/// <summary>Keeping weapons, and parting with them.</summary>
static class Armoury
{
    [Operation("api/weapon/lock")]
    static ResponseLock Lock(Player player, RequestLock request)
    {
        var weapon = player.Weapons[request.UserWeaponInventoryId];
        // Any number but 0 is stored as 1, because Sell compares the flag with exactly 1.
        weapon.IsLock = request.IsLock == 0 ? 0 : 1;
        var answer = player.Answer<ResponseLock>();
        // Also when it was so already.
        answer.TUserWeaponInventoryList = weapon;
        return answer;
    }

    [Operation("api/weapon/sell")]
    static ResponseSell Sell(Player player, RequestSell request)
    {
        // Weapons are checked and sold one by one. A refusal at the third undoes the first two as
        // well, since the whole call is rolled back.
        foreach (var id in request.UserWeaponInventoryIdList)
        {
            var weapon = player.Weapons[id];
            if (weapon.IsLock == 1 || player.Decks.Any(row => row.MainUserWeaponInventoryId == id))
                throw new GameError(ErrorCode.InvalidInventoryOperation, "ロック中または装備中の武器は売却できません");
            player.Weapons.Remove(weapon);
            if (player.Realm.Master.Row<MWeapon>(weapon.WeaponId).SellPrice is > 0 and var price)
                player.Give(eRewardTypes.Money, 0, price);
        }
        return player.Answer<ResponseSell>();
    }
}
