using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>The robot's steps in shops and in the store.</summary>
static class Shopper
{
    /// <summary>
    /// Takes one or more of what a cell offers, as far as that goes, and waits until the shop is back.
    /// </summary>
    public static async Task Buy<TShop>(this TestPlayer player, string cell, string? picture = null,
        int count = 1) where TShop : UIView
    {
        await player.Tap(cell);
        await player.Read("個数選択");
        for (var more = 1; more < count && player.CanTap("btnPlus"); more++)
            await player.Tap("btnPlus");
        await player.Confirm("個数選択");
        await player.Read("しました！");
        if (picture is not null)
            await player.Screenshot($"shop/{picture}", after: 1.2);
        var sign = (Quadnode)Scenes.FindNode("skipSign")!.Transform;
        var skip = sign.ToScreen(sign.Rect.Center);
        await player.WaitForFront<TShop>();
        // The celebration closes by itself. Who presses its skip too late must not come to the store, even after the moment in which no
        // press counts.
        await player.Wait(0.5);
        Assert.False(Handlers.Find<IClick>(Targets.InInterface(skip))?.Get<Control>() is { Costs: true });
    }

    /// <summary>From a product in the store to the store's own sheet.</summary>
    public static async Task GoToPay(this TestPlayer player, int product)
    {
        await player.Tap($"product{product}/buy_button");
        await player.Confirm("を購入しますか？");
        await player.Read("実際のお金は一切かかりません");
    }
}
