/*
 * Gives a player three equal weapons, locks one, puts one in a deck and leaves one free, then
 * checks that only the free one can be sold.
 */
using Nerith.Api.Weapon;

namespace Nerith.Server.Tests;

public sealed class WeaponTests : IDisposable
{
    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Only_an_own_weapon_is_locked_and_only_a_free_one_is_sold()
    {
        var device = server.NewPlayer();
        device.Change(static player => player.Give(eRewardTypes.Weeapon, 102, 3));
        var ids = device.Read(static player => player.Weapons.Where(weapon => weapon.WeaponId == 102)
            .Select(weapon => weapon.Id).ToArray());
        var locked = ids[^3];
        var carried = ids[^2];
        var free = ids[^1];
        device.Change(player => player.Decks.First().MainUserWeaponInventoryId = carried);

        // Locking twice with 7 must give 1 both times: the value is normalised, and a repeated
        // call does not toggle the lock.
        for (var time = 0; time < 2; time++)
            Assert.Equal(1,
                device.Call<ResponseLock>("weapon/lock", new RequestLock { UserWeaponInventoryId = locked, IsLock = 7 })
                .TUserWeaponInventoryList.IsLock);
        Assert.NotNull(device.Refusal("weapon/lock", new RequestLock { UserWeaponInventoryId = 9999, IsLock = 1 }));
        // Each sale pairs the free weapon with a bad partner, the third time with itself. It must
        // survive them all to be sold alone below.
        Assert.All([locked, carried, free, 9999],
            second => Assert.NotNull(device.Refusal("weapon/sell",
                new RequestSell { UserWeaponInventoryIdList = { free, second } })));

        var money = device.User.Money;
        Assert.Equal(money + 800,
            device.Call<ResponseSell>("weapon/sell", new RequestSell { UserWeaponInventoryIdList = { free } })
                .UserData.Money);
        Assert.Null(device.Read(player => player.Weapons.Find(free)));
    }
}
