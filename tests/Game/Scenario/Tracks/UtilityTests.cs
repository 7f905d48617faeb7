/*
 * Checks the general helpers of the game: easings, the weighted draw, futures, JSON models, menu
 * flags, touch and long-press detection, a waiter and speech balloons. Pure helpers are called
 * directly with fixed steps. Those bound to input or nodes run in a Session, and helpers that have
 * to be updated each frame are driven by a subscription that lives as long as the test.
 */
using System.Numerics;
using Nerith.CommonWindow;
using Nerith.Ebbet;
using Nerith.Entity;
using Nerith.Robot;
using Nerith.Util;
using Nerith.Util.Extension;
using Nerith.Velmor.Api.Models.Scenario;
using R3;
using static Nerith.Ebbet.EasingVector3;

namespace Nerith.Game.Tests;

/// <summary>
/// Classes of one xUnit collection do not run in parallel, which matters here because flags, tips
/// and press times are held in static members.
/// </summary>
[Collection("Game")]
public sealed class UtilityTests
{
    [Fact]
    public void An_easing_gives_its_start_first_and_finishes_once_with_its_end()
    {
        var (easing, finishes) = (new Easing(), 0);
        easing.SetFinishEvent(() => finishes++);
        easing.Start(EasingPattern.Linear, 1, 10, 4);

        // The query is lazy and each element moves the easing on, so it may be enumerated only
        // once. The count is read after the value within a tuple, so it already includes a finish
        // raised by that call.
        var steps = Enumerable.Range(0, 6).Select(_ => (easing.UpdateValue(0.25f), finishes));

        Assert.Equal([(10, 0), (8.5f, 0), (7, 0), (5.5f, 0), (4, 1), (4, 1)], steps);
    }

    /// <summary>
    /// The points (0.25, 0.1) and (0.25, 1) make the usual "ease" curve, which has risen to about
    /// 0.8 at half its time.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 0.005f, 0)]
    [InlineData(0.25f, 0.5f, 0.8f)]
    [InlineData(0.25f, 0.995f, 1)]
    [InlineData(1e30f, 0.5f, 0)]   // a curve that bisection cannot follow still gives an answer
    public void A_bezier_curve_is_read_at_a_share_of_its_time(float x1, float x, float y) =>
        Assert.Equal(y, RawEasing.BezierFunc(x, x1, 0.1f, 0.25f, 1), 0.02f);

    [Theory]
    [InlineData(CoefficientTarget.Difference, 0.25f)]
    [InlineData(CoefficientTarget.Remain, 0.75f)]
    public void A_second_curve_holds_a_move_back_or_draws_it_on_for_one_run(CoefficientTarget target, float half)
    {
        var move = new EasingVector3();
        move.Start(EasingPattern.Linear, 1, Vector3.Zero, Vector3.One, EasingPattern.Linear, 0, 1, target);
        // The first update only delivers the start, so after two steps of 0.5 the move stands at
        // its half and not at its end.
        move.Update(0.5f);
        Assert.Equal(new Vector3(half), move.UpdateValue(0.5f));

        move.Start(EasingPattern.Linear, 1, Vector3.Zero, Vector3.One);
        move.Update(0.5f);
        Assert.Equal(new Vector3(0.5f), move.UpdateValue(0.5f));
    }

    [Fact]
    public void A_stream_without_duration_is_over_at_once()
    {
        // Both ends and the completion arrive during the subscription itself, so the list is full
        // without any frame passing.
        using var values = new EasingObservable(EasingPattern.SineIn, 0).ToLiveList();

        Assert.Equal([0, 1], values);
        Assert.True(values.IsCompleted);
    }

    [Theory]
    [InlineData(new[] { 0, 5, 0 }, "1 1 1 1 1")]
    [InlineData(new[] { 3, -1, 2 }, "0 0 0 2")]
    public void A_draw_gives_each_index_as_often_as_its_weight_says(int[] weights, string drawn) => Assert.Equal(drawn,
        string.Join(' ', Enumerable.Range(0, weights.Sum()).Select(luck => Lot.Draw(weights, weight => weight, (_, _) => luck))));

    [Fact]
    public void Joined_futures_all_run_and_fail_with_the_last_failure()
    {
        var last = Future.MakeReady(3);
        var failure = new IOException();
        var joined = new[] { Future.MakeReady(1).Then<int>(_ => throw failure), new Future<int>(Slow), last }.WhenAll();
        // Nothing has stepped the joined future yet, and until then its exception says that there
        // is no result, even though one member is bound to fail.
        Assert.Equal("result is not set", joined.Exception.Message);

        var steps = 0;
        // Enumerating the joined future is what drives it. The two waits of Slow make the 2 steps,
        // so the early failure does not cut the others short.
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
        // ToJson hands out an object tied to the model and not a copy, so writing to it changes
        // choice. The clone taken before keeps "a".
        choice.ToJson().Param1 = "changed";

        Assert.Equal("changed", choice.Param1);
        Assert.Equal("""{"type":5,"tag_name":"札","param1":"a","param2":"b"}""", copy.ToString());
    }

    [Fact]
    public async Task A_flag_is_mirrored_into_its_store_and_a_missing_key_is_logged()
    {
        await using var player = await Session.Offline();
        // The store also holds text that is no number, which must not disturb the flags that are
        // used.
        var (store, heard) = (new Dictionary<string, string> { ["Date"] = "4", ["one"] = "x", ["other"] = "y" }, new List<int>());
        MenuControlFlags.SetData(() => store);
        MenuControlFlags.AddHook(this, (_, value) => heard.Add(value));

        MenuControlFlags.Set("gacha10_done", "2.9");
        // The hook goes by its owner and is removed before the second Set, so only the 2 of the
        // first is heard.
        MenuControlFlags.RemoveHook(this);
        MenuControlFlags.Set("Date", MenuControlFlags.Get("Date") + 1);

        // Values are kept as whole numbers: "2.9" is stored as "2", and "4" is read as 4, raised
        // by one and written back as "5".
        Assert.Equal(("2", "5", 2), (store["gacha10_done"], store["Date"], Assert.Single(heard)));
        // Keys are compared with their case, so "date" does not find "Date"; the failure is both
        // logged and thrown.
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
        touches.SetOnFlick((way, _) => flicked += way);
        // TouchMotion sees nothing unless it is updated, so this runs it each frame. It is
        // disposed before the player, in reverse order of declaration.
        using var stepping = Observable.EveryUpdate().Subscribe(_ => touches.Update());

        await player.Tap("pad");
        await player.Drag("pad", right: 0, down: 150);

        Assert.Equal(1, clicks);
        // A drag of 150 is reported as 150 × 1280 / 750 = 256, with downward as positive, and it
        // must not count as a second click.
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

        // The trigger is invoked directly, so neither a hit area nor a canvas is needed.
        trigger.WentDown.Invoke(Input.Primary);
        await player.Wait(seconds);
        trigger.WentUp.Invoke(Input.Primary);
        await player.Frames(2);

        // A long press must not also count as a short one. The long action is only required to
        // have run, not how often.
        Assert.Equal((isLong ? 0 : 1, isLong), (shorts, longs > 0));
        Assert.Equal(isLong, ButtonLongClickDetector2.LastPressDeltaTime > ButtonLongClickDetector2.LongClickTime);
    }

    [Fact]
    public void A_waiter_runs_all_its_actions_once_when_the_latest_condition_holds()
    {
        var (waiter, done, isDue) = (new Waiter(), "", false);
        waiter.StartWait(static () => true, () => done += "a");
        // The second call replaces the condition but keeps the first action. That is why the first
        // Update does nothing although the earlier condition was true.
        waiter.StartWait(() => isDue, () => done += "b");
        waiter.Update();
        Assert.Equal("", done);

        isDue = true;
        waiter.Update();
        waiter.Update();
        // The third Update comes after the actions have run and must not repeat them.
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
        // An entry for the word in brackets, even an empty one, is put in before the balloon is
        // made, so that the word can be tapped for help.
        SerifBalloon.TipsData["大晶"] = [];

        Say(BalloonKind.Normal, -9, "あれが[大晶]です。\nきれいでしょう");
        Say(BalloonKind.Think, 0, "……ふむ");
        Say(BalloonKind.Home, 3, "おかえりなさい");
        await player.Tap("toolTip");
        await player.Wait(1);
        await player.Picture("scenario/balloons");

        Assert.Equal(1, helped);
        var first = (Quadnode)canvas.Below<SerifBalloonView>()!.Transform;
        // The first speaker stands far to the left at -9, so the balloon is held at the margin:
        // its left edge, position less half its width, is 45 % of 1334 from the middle, about
        // -600.
        Assert.Equal(1334 * -0.45f, first.AnchoredPosition.X - first.SizeDelta.X / 2, 1f);
        // The line is wider than its box of 200, so after the wait the text must have moved some
        // way to the left.
        Assert.InRange(((Quadnode)canvas.FindBelow("text")!.Transform).AnchoredPosition.X, -80, -35);

        // The three balloons share one counter, so the expected 1 also shows that a tap opens help
        // just once.
        void Say(BalloonKind kind, float x, string text) => new SerifBalloon().Create(
            canvas, new Scenode("Speaker") { Transform = { Position = new(x, -1.3f, 5) } }, camera, "karin", text,
            new(kind, 24, Color.Black), new Dictionary<string, Color> { ["karin"] = Color.Parse("#D08030") }, _ => helped++);
    }
}
