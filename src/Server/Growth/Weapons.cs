using Nerith.Api.DataUserInventory;
using Nerith.Api.Weapon;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>Making, locking and selling weapons.</summary>
static class Weapons
{
    [Operation("api/weapon/lock")]
    static ResponseLock Lock(Player player, RequestLock request)
    {
        var weapon = player.Weapons[request.UserWeaponInventoryId];
        weapon.IsLock = request.IsLock == 0 ? 0 : 1;
        var answer = player.Answer<ResponseLock>();
        // The answer has the weapon also if its lock has not changed.
        answer.TUserWeaponInventoryList = weapon;
        return answer;
    }

    [Operation("api/weapon/create")]
    static ResponseCreate Create(Player player, RequestCreate request)
    {
        var row = player.Realm.Master.Row<MWeapon>(request.WeaponId);
        if (!player.HasUnlocked(eTutorialIds.WEAPON_CREATE_24) || !row.HasRecipe())
            throw new GameError(ErrorCode.WeaponCannotBeGenerated, "その武器は生成できません");
        if (player.Weapons.Count() >= GameDefine.MAX_WEAPON_POSSESSION_NUM)
            throw new GameError(ErrorCode.WeaponCannotBeGenerated, Refusals.TooManyWeapons);
        var materials = row.Materials().ToList();
        var lesser = request.UserWeaponInventoryId > 0 ? player.Weapons[request.UserWeaponInventoryId] : null;
        if ((lesser?.WeaponId ?? 0) != row.ConsumeWeaponId
            || !request.ItemIdList.SequenceEqual(materials.Select(static material => material.Id))
            || !request.ItemQuantityList.SequenceEqual(materials.Select(static material => material.Quantity)))
            throw new GameError(ErrorCode.IllegalWeaponGeneration, "素材が正しくありません");

        if (lesser is not null)
            player.PartWith(lesser, "素材にできません");
        foreach (var (type, id, quantity) in materials)
            player.Take(type, id, quantity);
        player.GiveWeapon(row.Id);
        player.Raise(new WeaponsMade(Count: 1));
        return player.Answer<ResponseCreate>();
    }

    [Operation("api/weapon/sell")]
    static ResponseSell Sell(Player player, RequestSell request)
    {
        if (request.UserWeaponInventoryIdList.Count is 0 or > WeaponRecipes.MostSoldAtOnce)
            throw GameError.WrongCount();
        List<int> sold = [];
        // One after the other, so that a weapon named twice is missing the second time.
        foreach (var id in request.UserWeaponInventoryIdList)
        {
            var weapon = player.Weapons[id];
            player.PartWith(weapon, "売却できません");
            sold.Add(weapon.WeaponId);
        }
        player.Give(eRewardTypes.Money, 0, player.Realm.Master.SalePrice(sold));
        return player.Answer<ResponseSell>();
    }

    static void PartWith(this Player player, TUserWeaponInventory weapon, string refusal)
    {
        if (weapon.IsLock == 1 || player.Decks.Any(row => row.MainUserWeaponInventoryId == weapon.Id))
            throw new GameError(ErrorCode.InvalidInventoryOperation, $"ロック中または装備中の武器は{refusal}");
        player.Weapons.Remove(weapon);
    }
}
