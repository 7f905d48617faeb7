using Nerith.Gacha;
using Nerith.UI;

namespace Nerith.Game.Tests.Gacha;

/// <summary>The steps that a player takes in the gacha.</summary>
static class Gambler
{
    public const int Characters = 2, Cards = 3, Pickup = 4, Daily = 5, Sure = 6;

    public static int Shown => ((TopView)MainCanvas.Instance.GetTopContentView()!).Banner.Current.GachaId;

    public static int CardCount => MainCanvas.Instance.GetTopContentView()!.Node.AllBelow<ResultCard>().Count();

    public static bool HasResult => MainCanvas.Instance.GetTopContentView() is ResultView;

    public static Arrival At(int gachaId, Action<Account>? seed = null) =>
        Session.In(LevelManager.SceneType.Gacha, seed, arguments => arguments.AddGachaID(gachaId));

    public static async Task TurnTo(this TestPlayer player, int gachaId)
    {
        await player.WaitForFront<TopView>();
        for (var turns = 0; Shown != gachaId; turns++)
        {
            Assert.True(turns < GachaData.Instance.Banners.Count, $"Gacha {gachaId} has no banner.");
            await player.Tap("cardSwitchNextButton");
        }
    }

    /// <summary>Presses skip for as long as it is offered: once, and again for each of the rarest prizes.</summary>
    public static async Task SkipPresentation(this TestPlayer player)
    {
        while (true)
        {
            await player.WaitFor(() => HasResult || player.CanTap("drawControls/skipButton"), "the draw");
            if (HasResult)
                return;
            await player.Tap("drawControls/skipButton");
            await player.Wait(0.2);
        }
    }

    /// <summary>From a draw that has been agreed to, past all who join, until the result can be left.</summary>
    public static async Task WaitForResult(this TestPlayer player)
    {
        var former = MainCanvas.Instance.GetTopContentView();
        await player.WaitFor(() => !former.Alive()?.IsOpen ?? true, "the screen to close");
        await player.SkipPresentation();
        await player.WaitForFront<ResultView>();
        await player.PassNewcomers();
    }

    /// <summary>Closes what follows the presentation. One press passes over all who have joined.</summary>
    public static async Task PassNewcomers(this TestPlayer player)
    {
        var hasSkipped = false;
        while (true)
        {
            await player.WaitFor(() =>
                player.CanTap("backTop") || player.CanTap("btnOk") || player.CanTap("openCrystal"), "the result");
            if (player.CanTap("backTop"))
                return;
            if (player.CanTap("btnOk"))
            {
                Assert.False(hasSkipped, "The other new characters are announced all the same.");
                hasSkipped = player.CanTap("btnCancel");
                await player.Confirm("が編成可能になりました", hasSkipped ? "btnCancel" : "btnOk");
            }
            else
            {
                await player.Screenshot("gacha/crystal");
                await player.Tap("openCrystal");
                await player.WaitUntilGone("openCrystal");
            }
            await player.Frames(3);
        }
    }
}
