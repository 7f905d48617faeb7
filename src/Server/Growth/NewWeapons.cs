using Nerith.Api.DataUserInventory;

namespace Nerith.Server;

/// <summary>Gives players weapons, each with options that are drawn for it.</summary>
static class NewWeapons
{
    /// <summary>Gives a weapon with all the options that it can have. Its level opens them.</summary>
    public static TUserWeaponInventory GiveWeapon(this Player player, int id, IRandom? luck = null)
    {
        var realm = player.Realm;
        var row = player.Realm.Master.Row<MWeapon>(id);
        var lots = realm.Master.Rows<MWeaponOptionLot>().Select(static lot => lot.Id).ToList();
        var weapon = new TUserWeaponInventory { WeaponId = id, Level = 1, GetAt = realm.NowText };
        (weapon.WeaponOptionLotId1, weapon.WeaponOptionRank1) = Draw();
        (weapon.WeaponOptionLotId2, weapon.WeaponOptionRank2) = Draw();
        if (WeaponStatuses.OptionsOf(row) == GameDefine.OPTION_MAX)
            (weapon.WeaponOptionLotId3, weapon.WeaponOptionRank3) = Draw();
        return player.Weapons.Add(weapon);

        // All are equally likely, and none comes twice.
        (int Lot, int Rank) Draw()
        {
            var lot = lots[(luck ?? realm.Random).Range(0, lots.Count)];
            lots.Remove(lot);
            return (lot, Rank: 1);
        }
    }
}
