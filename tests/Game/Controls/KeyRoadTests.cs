using Nerith.Home;
using Nerith.Robot;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using Account = Nerith.Server.Player;
using Player = Nerith.Robot.Player;

namespace Nerith.Game.Tests;

/// <summary>The game without mouse or finger: arrows choose, Enter presses, Escape goes back.</summary>
[Collection("Game")]
public sealed class KeyRoadTests
{
    const int Riese = 1;

    [Fact]
    public async Task Keys_alone_lead_from_the_title_to_a_purchase_and_a_level_up()
    {
        await using var player = await Session.AtTitle(async player =>
        {
            await player.BeRegular();
            await player.RestartGame();
        });
        await player.Press(Key.Enter);
        await player.WaitForHome();
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.SHOP);
        await player.Become(static account =>
        {
            account.User.Money = 500_000;
            account.Give(eRewardTypes.Item, 131, 12);
        });
        await player.Press(Key.Down);
        await player.Wait(0.3);
        await player.Picture("keys/home");

        await player.Choose("shopToggle");
        await player.WaitForFront<ShopListView>();
        await player.Wait(0.5);
        await player.Picture("keys/shop");
        await player.Choose("moneyTab");
        await player.Choose("goods304");
        await player.Read("個数選択");
        await player.Wait(0.5);
        await player.Picture("keys/amount");
        var money = LocalUser.Instance.Gold.CurrentValue;
        await player.Choose("btnOk");
        await player.Read("しました！");
        await player.WaitForFront<ShopListView>();
        Assert.Equal(money - 1600, LocalUser.Instance.Gold.CurrentValue);

        await player.Choose("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Choose("charaButton");
        await player.WaitForFront<StrengthenListView>();
        await player.Wait(0.5);
        await player.Picture("keys/list");
        await player.Choose("cell0/icon");
        await player.WaitForFront<StrengthenCharaView>();
        await player.Choose("material0/increment");
        await player.Wait(0.3);
        await player.Picture("keys/growth");
        await player.Choose("growButton");
        await player.Choose("okButton");
        await player.WaitFor("buttonEx");
        await player.Press(Key.Enter);
        await player.WaitFor(() => player.CanTap("closeButton"), "the result");
        await player.Wait(0.5);
        await player.Picture("keys/result");
        await player.Press(Key.Enter);
        await player.WaitForFront<StrengthenCharaView>();
        await player.Back();
        await player.WaitForFront<StrengthenListView>();
    }
}
