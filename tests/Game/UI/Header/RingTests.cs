/*
 * Plays through the header's ring of heroine buttons as a player would and checks what the
 * listeners, the back key and the badges make of it. Each test starts at WithRing, which adds a
 * screen with a Character header, taps the toggle and waits until the ring reports itself open.
 * From there a test taps buttons by names such as "8/button" or calls the shared Header and
 * LocalUser instances, then compares ids or flags. The ring is looked up through View at each use,
 * so it is read after the screen is there.
 */
using Nerith.UI;
using static Nerith.Game.Tests.HeaderParts;

namespace Nerith.Game.Tests;

/// <summary>The ring of heroines.</summary>
public sealed class RingTests
{
    static HeroineChannel Ring => View.HeroineChannel;

    /// <summary>
    /// Sorted by horizontal position, so the ids come as they stand on the screen from left to
    /// right, whatever the order of the nodes.
    /// </summary>
    static IEnumerable<int> Heroines => Ring.Node.AllBelow<HeroineChannelButton>()
        .OrderBy(button => button.Transform.Position.X).Select(button => button.HeroineId);

    static Arrival WithRing() => Session.LoggedIn(async player =>
    {
        MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read("""<Screen header="Character"/>"""));
        await player.Tap("showToggle");
        await player.WaitFor(() => Ring.IsOpened, "the ring");
    });

    [Fact]
    public async Task It_tells_who_is_tapped_and_takes_in_who_joins()
    {
        await using var player = await WithRing();
        var tapped = new List<int>();
        Header.Instance.SetCharacterRingChange(tapped.Add);
        // 8 joins before 5, yet the buttons must read 1, 2, 3, 5, 7, 8: the place follows the
        // heroine's id, not the order of joining or the record ids 90 and 91.
        LocalUser.Instance.AddTUserHeroineInventory(new() { Id = 90, HeroineId = 8, Level = 1 });
        LocalUser.Instance.AddTUserHeroineInventory(new() { Id = 91, HeroineId = 5, Level = 1 });
        await player.Tap("8/button");
        Assert.Equal([1, 2, 3, 5, 7, 8], Heroines);
        // This makes a new delegate, but delegates with the same target and method are equal, so
        // it takes out the one set above. The tap on 1 then adds nothing to the list.
        Header.Instance.RemoveCharacterRingChange(tapped.Add);
        await player.Tap("1/button");
        Assert.Equal([8], tapped);

        // Heroine 2 leads if those without an entry get a key below her 1. LINQ's sort is stable,
        // so equal keys leave 1 before 3.
        var order = new HeroineChannelOrder { Orders = { new() { HeroineID = 2, Order = 1 } } };
        Assert.Equal([2, 1, 3], Enumerable.Range(1, 3).OrderByDescending(order.Order));
    }

    [Fact]
    public async Task It_has_the_back_key_only_while_it_is_seen_open()
    {
        await using var player = await WithRing();
        await player.Back();
        await player.Wait(0.5);
        // The first back is spent on the ring: it is closed, while the screen still counts as one
        // content view.
        Assert.Equal((false, 1), (Ring.IsOpened, MainCanvas.Instance.ContentViewCount));

        // Asked to hide on its way in, it does close.
        await player.Tap("showToggle");
        var isHidden = false;
        Header.Instance.HideCharacterRingEvent(() => isHidden = true);
        await player.WaitFor(() => isHidden, "the ring to go");
        Assert.Equal((false, false), (Ring.IsOpened, Ring.Node.ActiveSelf));

        Header.Instance.ChangeHeaderMode(HeaderMode.Character);
        await player.Tap("showToggle");
        // The mode changes with the ring open but out of sight. The next back must then reach the
        // screen, or the view count never falls to 0.
        Header.Instance.ChangeHeaderMode(HeaderMode.UI);
        await player.Back();
        await player.WaitFor(() => MainCanvas.Instance.ContentViewCount == 0, "the screen to close");
    }

    [Fact]
    public async Task Lent_for_one_choice_it_comes_back_to_its_listeners()
    {
        await using var player = await WithRing();
        var heard = "";
        Header.Instance.SetCharacterRingChange(id => heard += $"screen {id};");
        // From here a new listener is a guest: the tap on 2 reaches it and not the screen's own.
        // Once the toggle is gone, the screen's listener hears 3 again and the guest does not.
        Ring.SetToHeroineSceneMode();
        Header.Instance.SetCharacterRingChange(id => heard += $"guest {id};");
        await player.Tap("2/button");
        await player.TapAt(600, 300);
        await player.WaitUntilGone("showToggle");
        Ring.HeroineChangeEvent.Do(3);
        Assert.Equal("guest 2;screen 3;", heard);
    }

    [Fact]
    public async Task Unread_stories_are_marked_while_any_screen_wants_that()
    {
        await using var player = await WithRing();
        // Heroine 2 has a record without a watch count and heroine 3 has one watched once, so the
        // badge belongs on 2 alone.
        LocalUser.Instance.GetTUserScenarioInventoryAll()
            .Refill([new() { Id = 1, HeroineId = 2 }, new() { Id = 2, HeroineId = 3, WatchCnt = 1 }]);
        var (first, second) = (Header.Instance.ShowCharacterRingScenarioBadge(), Header.Instance.ShowCharacterRingScenarioBadge());
        // Each request has its own handle. Giving back the first one twice must count once, as a
        // bare counter would reach 0 here and take the badges from the second.
        Header.Instance.HideCharacterRingScenarioBadge(first);
        Header.Instance.HideCharacterRingScenarioBadge(first);
        await player.Wait(0.3);
        Assert.Equal((true, true, false), (IsShown("summaryBadge"), IsShown("2/scenarioBadge"), IsShown("3/scenarioBadge")));
        Header.Instance.HideCharacterRingScenarioBadge(second);
        await player.Wait(0.3);
        Assert.Equal((false, false), (IsShown("summaryBadge"), IsShown("2/scenarioBadge")));
    }

    [Fact]
    public async Task More_heroines_than_have_room_go_round()
    {
        await using var player = await WithRing();
        ((Quadnode)Ring.Node.Below<ScrollView>()!.Transform).Width = 400;
        Ring.UpdateHeroineLevel();
        await player.Frames(2);
        await player.Drag("2/button", right: -260, down: 0, seconds: 1);
        await player.Wait(2);
        var round = Heroines.ToList();
        // Without this, a ring that had not moved would pass too, since the expected order below
        // is built from whichever heroine comes first.
        Assert.NotEqual(1, round[0]);
        int[] owned = [1, 2, 3, 7];
        // The owned ids rotated to begin with the leftmost one: if that is 3, the parts are 3, 7
        // and 1, 2, so the ring must read 3, 7, 1, 2.
        Assert.Equal([.. owned.SkipWhile(id => id != round[0]), .. owned.TakeWhile(id => id != round[0])], round);
    }
}
