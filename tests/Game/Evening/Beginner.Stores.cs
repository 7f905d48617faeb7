using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Social;
using Nerith.Robot;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.Game.Tests.Evening;

// Where she turns what she has into what she needs.
sealed partial class Beginner
{
    /// <summary>Buys growth materials for money, and looks in on the pedlar when he is there.</summary>
    public async Task Shop()
    {
        await GoTo("shop");
        await player.Tap("moneyTab");
        await player.Buy<ShopListView>("goods301");
        await Remember("shop");
        if (player.CanTap("limitedShopBannerObject"))
        {
            await Open("limitedShopBannerObject");
            await Remember("pedlar");
        }
        Note("shops");
    }

    /// <summary>Forges the first weapon that she has the materials for, and trades bronze hearts for a silver one.</summary>
    public async Task Forge()
    {
        await GoTo("growup");
        await Open("weaponCreateButton");
        await player.Tap("createButton");
        await player.Answer("この武器を生成します", "okButton");
        await player.Answer("生成完了", "closeButton");
        await player.Tap("tabNone");
        await player.Wait(0.5);
        await player.TapRow(0, "selfButton");
        await player.Tap("btnOk");
        await player.Read("を入手しました！");
        await GoOn();
        Note("forges and trades");
    }
}
