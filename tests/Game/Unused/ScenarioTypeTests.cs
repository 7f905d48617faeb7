/*
 * Exercises small, independent helpers for playing scenarios: futures, stored flags, touch input,
 * waiting, speech balloons, tweens and faces. No state is passed between the tests, though some
 * helpers keep static data, which a test fills before use. Objects that advance by frames are
 * either stepped by hand, through Update or by enumerating them, or live in a session whose waits
 * let time pass; plain objects that need an Update get it from a subscription that ends with the
 * test.
 */
using System.Numerics;
using Nerith.CommonWindow;
using Nerith.Entity;
using Nerith.Game.Tests.Controls;
using Nerith.Migrate;
using Nerith.QuarnScriptEngine;
using Nerith.UiTools;
using Nerith.Util;
using Nerith.Util.Extension;
using Nerith.Velmor.Api.Models.Scenario;

namespace Nerith.Game.Tests;

/// <summary>The types in src/Unused/Game/Scenario.</summary>
public sealed class ScenarioTypeTests
{
    /// <summary>
    /// Joins one future that fails, one that needs two frames and one that is ready. The failure
    /// must not cut the others short and is reported by the joined future at the end.
    /// </summary>
    [Fact]
    public void Joined_futures_all_run_and_fail_with_the_last_failure()
    {
        var last = Future.MakeReady(3);
        var failure = new IOException();
        var joined = new[] { Future.MakeReady(1).Then<int>(_ => throw failure), new Future<int>(Slow), last }.WhenAll();
        // Before the joined future has been stepped, its exception only says that there is no
        // result yet.
        Assert.Equal("result is not set", joined.Exception.Message);

        var steps = 0;
        // Enumerating is what drives the futures. Slow yields twice before it sets its result,
        // hence two steps.
        foreach (var _ in joined)
            steps++;

        Assert.Equal((2, 3, failure), (steps, last.Result, joined.Exception));

        static IEnumerator<Wait> Slow(Promise<int> promise)
        {
            yield return Wait.Frame;
            yield return Wait.Frame;
            promise.Result = 2;
        }
    }

    [Fact]
    public void A_model_is_written_and_cloned_through_its_json()
    {
        var choice = new SelectionObject(SelectionType.Ifsel, "札", "a", "b");

        var copy = choice.Clone();
        // ToJson returns the live data of the model and not a copy, so this write changes choice
        // itself; the clone taken before keeps "a".
        choice.ToJson().Param1 = "changed";

        Assert.Equal("changed", choice.Param1);
        Assert.Equal("""{"type":5,"tag_name":"札","param1":"a","param2":"b"}""", copy.ToString());
    }

    [Fact]
    public async Task A_flag_is_mirrored_into_its_store_and_a_missing_key_is_logged()
    {
        await using var player = await Session.Offline();
        // The keys differ in case from the one looked up later: "Date" exists, "date" does not.
        var (store, heard) = (new Dictionary<string, string> { ["Date"] = "4", ["one"] = "x", ["other"] = "y" }, new List<int>());
        MenuControlFlags.SetData(() => store);
        MenuControlFlags.AddHook(this, (_, value) => heard.Add(value));

        // Heard by the hook and stored without its fraction, as 2.
        MenuControlFlags.Set("gacha10_done", "2.9");
        MenuControlFlags.RemoveHook(this);
        // Get gives a number, so 4 becomes 5 in the store. The hook was removed just before, which
        // is why only the value 2 was heard.
        MenuControlFlags.Set("Date", MenuControlFlags.Get("Date") + 1);

        Assert.Equal(("2", "5", 2), (store["gacha10_done"], store["Date"], Assert.Single(heard)));
        Assert.Throws<KeyNotFoundException>(() => store.CheckedAt("date"));
        Assert.Contains("キー「date」が見つかりません", Assert.Single(Logged.TakeErrors()));
    }

    [Fact]
    public async Task A_press_is_a_click_until_it_has_moved_too_far()
    {
        await using var player = await Session.Offline();
        Snippet.Read("""<Canvas><HitArea name="pad" fill="0"/></Canvas>""").Instantiate();
        var (touches, clicks, flicked) = (new TouchMotion(), 0, Vector2.Zero);
        touches.SetOnClick((_, _, _) => clicks++);
        touches.SetOnFlick((direction, _) => flicked += direction);
        // TouchMotion does nothing by itself; it needs one Update per frame, and disposing the
        // subscription stops that at the end of the test.
        using var stepping = Observable.EveryUpdate().Subscribe(_ => touches.Update());

        await player.Tap("pad");
        await player.Drag("pad", right: 0, down: 150);

        Assert.Equal(1, clicks);
        // The drag reaches the flick handler scaled by 1280 / 750: 150 becomes 256, within 1. The
        // single click comes from the tap, so the drag did not count as one.
        Assert.Equal(150 * 1280 / 750f, flicked.Y, 1f);
    }

    [Theory]
    [InlineData(0.3, false)]
    [InlineData(1, true)]
    public async Task A_press_is_either_short_or_long_and_keeps_other_touches_away_for_a_while(double seconds, bool isLong)
    {
        await using var player = await Session.Offline();
        var trigger = new Scenode("Button").Add<PointerTrigger>();
        var (shorts, longs) = (0, 0);
        var detector = new ButtonLongClickDetector2(trigger, () => shorts++, () => longs++);
        using var stepping = Observable.EveryUpdate().Subscribe(_ => detector.Update());

        trigger.WentDown.Invoke(Input.Primary);
        await player.Wait(seconds);
        trigger.WentUp.Invoke(Input.Primary);
        // The release is noticed in an Update, so the detector gets two frames before the counts
        // are read.
        await player.Frames(2);

        // The long action is only checked for having run at all, so the test leaves open how often
        // it repeats during a hold.
        Assert.Equal((isLong ? 0 : 1, isLong), (shorts, longs > 0));
        Assert.Equal(isLong, ButtonLongClickDetector2.LastPressDeltaTime > ButtonLongClickDetector2.LongClickTime);
    }

    /// <summary>
    /// The first condition holds from the start, yet its action waits until the second one holds
    /// too. Then both run in the order they were added, and a further Update runs nothing.
    /// </summary>
    [Fact]
    public void A_waiter_runs_all_its_actions_once_when_the_latest_condition_holds()
    {
        var (waiter, done, isDue) = (new Waiter(), "", false);
        waiter.StartWait(static () => true, () => done += "a");
        waiter.StartWait(() => isDue, () => done += "b");
        waiter.Update();
        Assert.Equal("", done);

        isDue = true;
        waiter.Update();
        waiter.Update();
        Assert.Equal(("ab", true), (done, waiter.Empty));
    }

    [Fact]
    public async Task Balloons_stay_on_the_screen_and_offer_help_and_a_long_line_runs_past()
    {
        await using var player = await Session.LoggedIn();
        var canvas = Snippet.Read("""
            <Canvas order="50">
              <Shape style="dim" fill="0"/>
              <TextScroll with="RectangleMask" at="bottom" offset="0 20" size="200 30">
                <Text name="text" color="white" fill="0">とても長くて、箱には入りきらないお知らせです。</Text>
              </TextScroll>
            </Canvas>
            """).Instantiate();
        var camera = new Scenode("Camera").Add<Camera>();
        var helped = 0;
        // Registers the word as one with an explanation, so the bracketed word in the first
        // balloon offers the toolTip that is tapped below.
        SerifBalloon.TipsData["大晶"] = [];

        // The speaker stands far to the left, so an unlimited balloon would leave the screen.
        Say(BalloonKind.Normal, -9, "あれが[大晶]です。\nきれいでしょう");
        Say(BalloonKind.Think, 0, "……ふむ");
        Say(BalloonKind.Home, 3, "おかえりなさい");
        await player.Tap("toolTip");
        await player.Wait(1);
        await player.Picture("scenario/balloons");

        Assert.Equal(1, helped);
        var first = (Quadnode)canvas.Below<SerifBalloonView>()!.Transform;
        // Position minus half the width is the left edge, which is held at 45 % of the width of
        // 1334 left of the centre, about -600.
        Assert.Equal(1334 * -0.45f, first.AnchoredPosition.X - first.SizeDelta.X / 2, 1f);
        // The line is too long for its box of 200 and has started to run left. A range is used
        // since the distance depends on the time passed.
        Assert.InRange(((Quadnode)canvas.FindBelow("text")!.Transform).AnchoredPosition.X, -80, -35);

        void Say(BalloonKind kind, float x, string text) => new SerifBalloon().Create(
            canvas, new Scenode("Speaker") { Transform = { Position = new(x, -1.3f, 5) } }, camera, "karin", text,
            new(kind, 24, Color.Black), new Dictionary<string, Color> { ["karin"] = Color.Parse("#D08030") }, _ => helped++);
    }

    [Fact]
    public void A_history_ranks_answers_and_survives_its_text()
    {
        var history = new History(4);
        history.Add(1);
        // Adds to the count already there: answer 1 had one and gains two, which gives the 3
        // checked at the end. Answer 4, passed to the constructor, is ranked as the first
        // selection.
        history.Merge("""[{"Index":1,"Count":2},{"Index":7,"Count":1}]""");
        var read = new History(history.ToJson());

        Assert.Equal([History.Status.FirstSelect, History.Status.MostSelected, History.Status.Selected, History.Status.NotSelected],
            new[] { 4, 1, 7, 2 }.Select(read.Check));
        Assert.Equal(3, read.GetCount(1));
    }

    [Fact]
    public async Task Groups_of_tweeners_play_in_turn_and_do_not_wait_for_loops()
    {
        await using var player = await Session.Offline();
        var node = Exhibit.Show("""
            <UiTweenControl tws="rise, grow, spin">
              <UiTweenTransform name="rise" duration=".2" to="0 1 0"/>
              <UiTweenTransform name="grow" group="1" duration=".2" changes="Scale" from="1 1 1" to="2 2 2"/>
              <UiTweenTransform name="spin" group="1" style="Loop" changes="Rotation" to="0 360 0"/>
            </UiTweenControl>
            """);
        var (control, ends) = (node.Get<UiTweenControl>()!, 0);
        // Longer than the first group needs. That rise is done and grow is still at 1 shows that
        // the second group waits for PlayNext.
        await player.Wait(0.5);
        Assert.Equal((1, 1), (node.Find("rise")!.Transform.LocalPosition.Y, node.Find("grow")!.Transform.LocalScale.Y));

        control.PlayNext();
        control.SetEndCB(_ => ends++);
        await player.Frames(2);
        Assert.Equal(0, ends);
        await player.Wait(0.5);
        // The end is reported once although spin belongs to the same group and loops without end,
        // so only tweeners that finish are waited for.
        Assert.Equal((1, 2), (ends, node.Find("grow")!.Transform.LocalScale.Y));
    }

    [Fact]
    public async Task One_set_is_shown_and_a_mouth_that_is_started_again_ends_once_and_later()
    {
        await using var player = await Session.Offline();
        var node = Exhibit.Show("""
            <CADSetlist with="Animator FacialEvent">
              <cadsets><Data id="a" cads="hat"/><Data id="b" cads="hood"/></cadsets>
              <Node each="hat, hood" name="{each}"/>
            </CADSetlist>
            """);
        // Without any call the first set is the one shown; Set then switches by the id of the
        // entry, not by the node's name.
        Assert.Equal([true, false], node.Children.Select(static child => child.ActiveSelf));
        node.Get<CADSetlist>()!.Set("b");
        Assert.Equal([false, true], node.Children.Select(static child => child.ActiveSelf));

        var (face, ends) = (node.Get<FacialEvent>()!, "");
        face.FacialShape("smile");
        face.StartMouth(1, () => ends += "first");
        // Starting again adds to the running time: 1 + 0.5 seconds, so the mouth still moves at
        // 1.3 and has stopped at 1.7. Only the later callback is called, and the first is dropped.
        face.StartMouth(0.5f, () => ends += "last");
        await player.Wait(1.3);
        Assert.True(face.IsMouthPlaying());
        await player.Wait(0.4);
        Assert.Equal("last", ends);
    }
}
