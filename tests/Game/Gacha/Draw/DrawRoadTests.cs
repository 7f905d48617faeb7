using Nerith.Gacha;
using static Nerith.Game.Tests.Gacha.Gambler;

namespace Nerith.Game.Tests.Gacha;

public sealed class DrawRoadTests
{
    [Theory]
    [InlineData("drawOne", 1)]
    [InlineData("drawTen", 10)]
    public async Task A_draw_is_watched_prize_by_prize_and_the_next_one_skipped(string button, int prizes)
    {
        await using var player = await At(Characters, static account => account.User.FreeCrystal = 9000);
        await player.TurnTo(Characters);
        await player.Tap(button);
        await Agree();

        await player.WaitFor("openTap");
        await player.Picture($"draws/road/shards_{prizes}");
        await player.TapAt(667, 300);
        for (var seen = 0; seen < prizes; seen++)
        {
            await player.WaitFor("namePrefab");
            await player.Wait(1.2);
            if (seen == prizes - 1)
                await player.Picture($"draws/road/prize_{prizes}");
            await player.TapAt(667, 300);
            await player.WaitUntilGone("namePrefab");
        }
        await player.WaitForFront<ResultView>();
        await player.PassNewcomers();
        Assert.Equal(prizes, CardCount);

        await player.Tap("backTop");
        await player.TurnTo(Characters);
        await player.Tap(button);
        await Agree();
        await player.WaitForResult();
        Assert.Equal(prizes, CardCount);
        Assert.Equal("Gacha", Assert.Single(Scenes.List).Name);
        Assert.Empty(Scenes.FindAll<GachaProductionObject>(inactive: true));

        // A ticket is asked for in a dialog, crystals in a window.
        async Task Agree()
        {
            await player.WaitFor(() => player.CanTap("okButton") || player.CanTap("btnOk"), "the question");
            await player.Tap(player.CanTap("okButton") ? "okButton" : "btnOk");
        }
    }
}
