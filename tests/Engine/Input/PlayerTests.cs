using Nerith.Robot;
using R3;

namespace Nerith.Engine.Tests;

/// <summary>The robot plays a game of one shop: how tests of real screens read, too.</summary>
public sealed class PlayerTests
{
    static int gold;

    static void Shop()
    {
        gold = 500;
        var canvas = Canvas.Create("shop").Quad;
        var buy = Button(canvas, "btnBuy", -200);
        buy.Clicked.Subscribe(_ =>
        {
            var dialog = Button(canvas, "dialog", 0, 1334, 750).Quad;
            var yes = Button(dialog, "btnYes", 0);
            yes.Clicked.Subscribe(_ =>
            {
                gold -= 100;
                yes.Interactable = false;
                var server = new Pending<int>();
                server.Finished += _ => dialog.Node.Destroy();
                Task.Delay(30).ContinueWith(_ => server.Finish(0));
            });
        });
    }

    static Button Button(Quadnode parent, string name, float x, float width = 100, float height = 50)
    {
        var quad = parent.Add(name, new(width, height));
        quad.AnchoredPosition = new(x, 0);
        quad.Node.Add<HitArea>();
        return quad.Node.Add<Button>();
    }

    [Fact]
    public async Task Two_presses_in_one_frame_buy_once()
    {
        await using var player = await TestPlayer.Start(Shop);
        await player.Tap("btnBuy");
        await Task.WhenAll(player.Tap("btnYes"), player.Tap("dialog/btnYes"));
        Assert.Equal(400, gold);
        await player.WaitUntilGone("btnYes");
        await player.Tap("btnBuy");
        await player.Tap("btnYes");
        Assert.Equal(300, gold);
    }

    [Fact]
    public async Task What_is_covered_cannot_be_pressed_and_the_failure_says_so()
    {
        await using var player = await TestPlayer.Start(Shop);
        await player.Tap("btnBuy");
        player.Patience = 1;
        var error = await Assert.ThrowsAsync<RobotException>(() => player.Tap("btnBuy"));
        Assert.Equal("""
            shop/btnBuy is covered by shop/dialog.
            Scenes: 
            On screen: dialog, btnYes
            """, error.Message);
    }

    [Fact]
    public async Task A_tap_waits_until_a_screen_that_is_opening_takes_touches()
    {
        var taps = 0;
        await using var player = await TestPlayer.Start(() =>
        {
            var screen = Button(Canvas.Create("shop").Quad, "layer", 0, 1334, 750).Quad.Add("screen", new(400, 400));
            var group = screen.Node.Add<CanvasGroup>();
            var opened = Time.UnscaledNow + 0.5;
            group.BlocksTouches = false;
            GameFrames.Every.Subscribe(_ => group.BlocksTouches = Time.UnscaledNow > opened).AddTo(group);
            Button(screen, "btnBuy", 0).Clicked.Subscribe(_ => taps++);
        });
        await player.Tap("btnBuy");
        Assert.Equal(1, taps);
    }

    [Fact]
    public async Task A_wait_for_a_load_is_not_cut_off_by_the_patience_of_a_player()
    {
        await using var player = await TestPlayer.Start(Shop);
        player.Patience = 0.2;
        var load = new Pending<int>();
        var end = Time.UnscaledNow + 0.5;
        using var server = GameFrames.Every.Where(_ => Time.UnscaledNow > end).Subscribe(_ => load.Finish(7));
        Assert.Equal(7, await player.WaitFor(load.AsObservable()));
    }
}
