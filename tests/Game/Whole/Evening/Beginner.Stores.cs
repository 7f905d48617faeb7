using Nerith.Game.Tests.Rewards;
using Nerith.UI.SHOP;

namespace Nerith.Game.Tests.Evening;

// Where a player turns what there is into what is needed.
sealed partial class Beginner
{
    const int Dew = 301, Hourglass = 309;

    /// <summary>
    /// Buys what makes characters grow, or a trifle if a boss has just cost all there was, and looks in on the pedlar when he is
    /// there.
    /// </summary>
    public async Task Shop()
    {
        await GoTo("shop");
        await player.Tap("moneyTab");
        var canPay = LocalUser.Instance.Gold.CurrentValue >= MasterData.GetMShop(Dew)!.ConsumeQuantity;
        await player.Buy<ShopListView>($"goods{(canPay ? Dew : Hourglass)}");
        await Remember("shop");
        if (player.CanTap("limitedShopBannerObject"))
        {
            await Open("limitedShopBannerObject");
            await Remember("pedlar");
        }
        Note("shops");
    }

    /// <summary>Buys as much dew as the money allows to use: each one costs as much again when it is used.</summary>
    async Task BuyDew()
    {
        var user = LocalUser.Instance;
        var useOfAll = MasterData.GetMItemAll().Where(static item => item.Type == (int)GrowType.Character)
            .Sum(item => item.EffectValue * user.GetTUserItemMaterialQuantity(item.Id));
        var count = (user.Gold.CurrentValue - useOfAll) / (2 * MasterData.GetMShop(Dew)!.ConsumeQuantity);
        if (count < 1)
            return;
        await GoTo("shop");
        await player.Tap("moneyTab");
        await player.Wait(0.5);
        if (player.CanTap($"goods{Dew}"))
            await player.Buy<ShopListView>($"goods{Dew}", count: count);
        Note("buys dew");
    }

    /// <summary>Forges the first weapon that there are materials for, and trades bronze hearts for a silver one.</summary>
    public async Task Forge()
    {
        await GoTo("growup");
        await Open("weaponCreateButton");
        await player.Tap("createButton");
        await player.Confirm("この武器を作成します", "okButton");
        await player.Confirm("作成完了", "closeButton");
        await player.Tap("tabNone");
        await player.Wait(0.5);
        await player.TapRow(0, "selfButton");
        await player.Tap("btnOk");
        await player.Read("を入手しました！");
        await GoOn();
        Note("forges and trades");
    }
}
