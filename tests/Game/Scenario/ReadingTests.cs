/*
 * Plays short scripts and checks how lines, answers, the menu and the backlog react to a player
 * who taps, waits or presses back. Story.Play starts a script and hands over a player, whose calls
 * tap, wait and read on while the assertions look at Story.Host, Reader and Time. Where a test
 * runs several scripts, it waits for the end of the former and then calls Story.Begin, so what one
 * script leaves behind can show in the next. Pace and auto mode are static settings, set before a
 * script begins so that it starts under them.
 */
using Nerith.ADV;
using Nerith.Auralis;
using Nerith.Scenario;

namespace Nerith.Game.Tests;

/// <summary>Taps, the menu and the back key.</summary>
public class ReadingTests
{
    /// <summary>Ten characters: 0.6 seconds to appear, and 2.6 until they go by themselves.</summary>
    const string First = "いちばんめのせりふだ", Second = "にばんめのせりふです";

    /// <summary>
    /// The closing WAIT |TAP holds the story once the second line is gone, so closing a line and
    /// ending the story stay two separate steps.
    /// </summary>
    const string TwoLines = $"TALK name=3 ||||{First}\nTALK name=4 ||||{Second}\nWAIT |TAP";

    /// <summary>
    /// Counted from zero, rows 3, 5 and 7 are the ACT rows that open the three branches, and row 9
    /// is the END they lead to. はい thus goes to row 3, shows 一 and goes on from row 9 to 終. Whoever
    /// adds or removes a row has to count the targets anew.
    /// </summary>
    internal const string Choice = """
        SEL targets=3,5,7,9 ||||はい
        SEL ||||$主人公$です
        SEL ||||いいえ
        ACT targets=9
        TALK ||||一
        ACT targets=9
        TALK ||||二
        ACT targets=9
        TALK ||||三
        END |SEL
        TALK ||||終
        """;

    /// <summary>Rows for everything that can wait for the player, and one wait that does not.</summary>
    static readonly string[] moments = [TwoLines, Choice, $"SUBTITLE |30|||{First}", $"TELOP |||30|{First}", "WAIT |TAP", "WAIT |600"];

    static TextEscapementer Reveal => Story.Host.CommonUI.Presenter.TextEscapementer;

    static ScenarioExecutor Script => Story.Host.ScenarioExecutor;

    [Fact]
    public async Task A_tap_completes_the_line_and_the_next_one_closes_it()
    {
        await using var player = await Story.Play(TwoLines);
        // Two to four of the ten characters are up at this point, so the tap falls while the
        // others are still to come.
        await player.WaitFor(static () => Reader.Line == First && Reveal.Component.Shown is > 1 and < 5, "some characters");
        await player.TapPicture();
        // The first tap may do no more than finish the reveal: the same line stands, with nothing
        // left to appear.
        Assert.Equal((First, false), (Reader.Line, Reveal.IsWorking));
        await player.WaitFor("arrow");
        // Ten seconds are far more than the 2.6 after which auto would move on, so this shows that
        // the line waits for its tap.
        await player.Wait(10);
        Assert.Equal(First, await player.ReadOn());
        Assert.Equal(Second, await player.WaitForLine());
    }

    /// <summary>
    /// First takes 0.6 seconds to appear and stays 2 more. Script times are sixtieths of a second:
    /// LIMIT |90 gives 1.5 seconds, the 60 of SUBTITLE adds 1 to 2.6, and the 30 of TELOP adds 0.5.
    /// Fast divides the result by three, so 3.1 becomes about 1.03. The 30 in TAP |30 changes
    /// nothing in auto pace.
    /// </summary>
    [Fact]
    public async Task Lines_stay_as_long_as_pace_and_text_mode_say()
    {
        (string Mode, ReadingPace Pace, string Text, double Seconds)[] cases =
        [
            ("TAP", ReadingPace.Auto, "TALK |||", 2.6),
            ("TAP", ReadingPace.Fast, "TALK |||", 2.6 / 3),
            ("TAP |30", ReadingPace.Auto, "TALK |||", 2.6),
            ("LIMIT |90", ReadingPace.Tap, "TALK |||", 1.5),
            ("AUTO |WORD", ReadingPace.Tap, "TALK |||", 2.6),
            ("AUTO |0", ReadingPace.Tap, "TALK |||", 0),
            ("LIMIT", ReadingPace.Tap, "SUBTITLE |60||", 3.6),
            ("LIMIT", ReadingPace.Tap, "TELOP |||30", 3.1),
            ("TAP", ReadingPace.Fast, "TELOP |||30", 3.1 / 3),
            ("AUTO", ReadingPace.Tap, "DIALOG |INFO||", 5.25)
        ];
        await using var player = await Story.Play("NOP");
        foreach (var (mode, pace, text, seconds) in cases)
        {
            await player.WaitForEnd();
            ScenarioDeviceSettings.Pace = pace;
            // The tap wait behind TEXTMODE holds the script until it has surely started, which
            // keeps the start out of the measured time. Each text ends before its last bar, which
            // is added here together with First.
            Story.Begin($"TEXTMODE |{mode}\nWAIT |TAP\n{text}|{First}");
            await player.WaitFor(static () => Script.IsWaiting(WaitKind.ByClick), "the start");
            // The wait is ended from code, and the clock is read directly after it, so the span
            // begins with the line itself.
            Story.Host.EndWaitTap();
            // Unscaled time is needed because fast mode sets Time.Scale to 3; measured in scaled
            // time, the fast cases would seem to last as long as auto.
            var start = Time.UnscaledNow;
            await player.WaitForEnd();
            var taken = Time.UnscaledNow - start;
            Assert.True(Math.Abs(taken - seconds) < 0.2, $"{text} in {mode}, {pace}: {taken:0.00} s");
        }
    }

    /// <summary>
    /// The presses build on one another, beginning with both modes off: auto on, fast in its place,
    /// auto in its place, auto off, fast on. The last one leaves fast running for the steps that
    /// follow.
    /// </summary>
    [Fact]
    public async Task Auto_and_fast_switch_each_other_off_and_only_auto_goes_on_in_the_next_story()
    {
        await using var player = await Story.Play(Choice);
        (string Button, bool Auto, bool Fast)[] presses =
            [("btnAuto", true, false), ("btnFast", false, true), ("btnAuto", true, false), ("btnAuto", false, false), ("btnFast", false, true)];
        foreach (var (button, auto, fast) in presses)
        {
            await player.TapInMenu(button);
            await player.Wait(0.3);
            Assert.Equal((auto, fast, fast ? 3 : 1), (ScenarioDeviceSettings.IsAutoMode, ScenarioDeviceSettings.IsFastMode, Time.Scale));
            Assert.Equal((auto || fast, fast), (player.Texts().Contains("AUTO"), player.Texts().Contains("X　3")));
        }
        // Fast is on, but the story stands at its answers, and a story that waits for the player
        // must let the screen go dark.
        Assert.False(Device.KeepsScreenAwake);
        await player.ChooseAnswer("はい");
        await player.WaitFor(static () => Device.KeepsScreenAwake, "the story to go on");
        await player.WaitForEnd();
        await player.Frames(2);
        // The end has to give back normal speed, or the game would run on three times as fast
        // after the story.
        Assert.Equal((1, false), (Time.Scale, Device.KeepsScreenAwake));

        // With auto on before Begin, the next story has to reach Second without a tap. A scale of
        // 1 then shows that fast was not carried along.
        ScenarioDeviceSettings.IsAutoMode = true;
        Story.Begin(TwoLines);
        await player.WaitFor(static () => Reader.Line == Second, "the next story to go on by itself");
        Assert.Equal((1, false), (Time.Scale, ScenarioDeviceSettings.IsFastMode));
        await player.TapInMenu("btnAuto");
        Assert.False(Story.Host.IsAuto);
    }

    /// <summary>
    /// AUTO |6000 would close the line only long after the test, so the tap in the first ReadOn has
    /// no effect and First still stands. After OffAuto nothing but a tap can close it, and the same
    /// call now leads on to Second.
    /// </summary>
    [Fact]
    public async Task A_script_may_forbid_taps_unless_nothing_else_would_close_its_lines()
    {
        await using var player = await Story.Play($"TEXTMODE |AUTO|6000\n{TwoLines}");
        await player.ReadOn();
        Assert.Equal(First, await player.WaitForLine());
        Story.Host.OffAuto();
        await player.ReadOn();
        Assert.Equal(Second, await player.WaitForLine());
    }

    [Fact]
    public async Task Auto_waits_for_the_voice_and_a_tap_cuts_it()
    {
        const string voiced = "TALK name=1 voice=Voice_01/laugh ||||あ\n";
        await using var player = await Story.Play($"TEXTMODE |LIMIT|1\n{voiced}TEXTMODE |TAP\n{voiced}WAIT |TAP");
        var voices = SoundManager.Instance.VoicePlayer;
        await player.WaitFor(voices.IsPlaying, "the voice");
        // A limit of 1 is long over after six frames. That the mode is still LIMIT shows the voice
        // holding the line, since the next row would have changed it to TAP.
        await player.Frames(6);
        Assert.True(Story.Host.TextMode.IsModeLimit);
        // Both conditions are needed: the mode tells that the first voiced line is over, so the
        // voice now heard belongs to the second.
        await player.WaitFor(() => Story.Host.TextMode.IsModeTap && voices.IsPlaying(), "the second voice");
        await player.ReadOn();
        await player.Frames(2);
        Assert.False(voices.IsPlaying());
    }

    /// <summary>
    /// The name of the player replaces $主人公$, hence アオバです. The whole list of lines is compared, so
    /// a line from another branch would fail the test.
    /// </summary>
    [Theory]
    [InlineData("はい", "一")]
    [InlineData("アオバです", "二")]
    [InlineData("いいえ", "三")]
    public async Task An_answer_leads_through_its_branch_alone(string answer, string branch)
    {
        await using var player = await Story.Play(Choice);
        await player.ChooseAnswer(answer);
        Assert.Equal([branch, "終"], await player.ReadToEnd());
    }

    [Fact]
    public async Task The_story_goes_on_as_soon_as_the_answers_are_gone_from_the_picture()
    {
        await using var player = await Story.Play(Choice);
        await player.ChooseAnswer("はい");
        await player.WaitFor(static () => Reader.Line is not null, "the branch");
        // The node must still be found: an answer is hidden after the choice, not removed.
        Assert.False(Story.Host.CommonUI.Node.FindBelow("choice0")!.ActiveInHierarchy);
    }

    /// <summary>
    /// Nothing is asserted; the test passes when ReadToEnd gets through both scripts. In the
    /// second, targets=3,3 points just past row 2, the last one, so the answer leads to the end.
    /// </summary>
    [Fact]
    public async Task Choices_and_waits_for_a_tap_are_never_covered_by_a_fade_or_a_title_card()
    {
        await using var player = await Story.Play("NOP");
        foreach (var rows in new[] { "LOADING |0|Main\nWAIT |TAP", "FO |ALL|1\nTEXTMODE |AUTO|0\nSEL targets=3,3 ||||はい" })
        {
            await player.WaitForEnd();
            Story.Begin(rows);
            await player.ReadToEnd();
        }
    }

    /// <summary>
    /// The speaker is character 1 in each case, and disp_name decides what the backlog may show.
    /// Left empty or with her own name the entry keeps face 1; with a description instead, its
    /// chara is empty.
    /// </summary>
    [Theory]
    [InlineData("", "1")]
    [InlineData("リーゼ", "1")]
    [InlineData("赤い髪の剣士", "")]
    public async Task The_backlog_shows_a_heroine_s_face_only_under_her_own_name(string shown, string face)
    {
        await using var player = await Story.Play($"TALK name=1 disp_name={shown} ||||あ");
        await player.WaitForLine();
        Assert.Equal(face, Assert.Single(Story.Host.CommonUI.LogManager.Datas).chara);
    }

    [Fact]
    public async Task Of_two_answers_tapped_at_once_the_first_counts()
    {
        await using var player = await Story.Play(Choice);
        // The taps start in this order with no wait between them. The branch of choice0 alone must
        // follow, so the second tap has to be dropped.
        await Task.WhenAll(player.Tap("choice0"), player.Tap("choice2"));
        Assert.Equal(["一", "終"], await player.ReadToEnd());
    }

    /// <summary>
    /// The six interruptions follow one another within the same story and are compared with one
    /// snapshot, so small shifts that add up are noticed too.
    /// </summary>
    [Fact]
    public async Task Backlog_hiding_a_refused_skip_and_the_back_key_leave_every_moment_as_it_was()
    {
        await using var player = await Story.Play("NOP");
        Func<Task>[] interruptions =
        [
            player.Back,
            () => Interrupt("btnLog", player.Back),
            () => Interrupt("btnLog", () => player.Tap("btnCloseLog")),
            () => Interrupt("btnSkip", player.Back),
            () => Interrupt("btnSkip", () => player.Tap("btnCancel")),
            () => Interrupt("btnHide", async () =>
            {
                // Back must not return the hidden windows, so the picture is still without text;
                // the tap on it brings them back.
                await player.Back();
                Assert.Empty(player.Texts());
                await player.TapPicture();
            })
        ];
        foreach (var rows in moments)
        {
            await player.WaitForEnd();
            Story.Begin(rows);
            // Right after Begin the first row may not have been taken yet, and a snapshot from
            // then would differ later without any interruption.
            await player.WaitFor(static () => Script.CurrentRow > 0, "the first row");
            var moment = (Script.CurrentRow, Script.WaitingLog, Script.IsSelectWaiting, Reader.Line);
            foreach (var interrupt in interruptions)
            {
                await interrupt();
                // The state is compared once the menu can be used again, because until then the
                // interruption is still under way.
                await player.WaitFor(() => player.CanTap("menuToggle"), "the menu");
                Assert.Equal(moment, (Script.CurrentRow, Script.WaitingLog, Script.IsSelectWaiting, Reader.Line));
                Assert.False(Story.Host.CommonUI.IsPause);
            }
            // Reading on shows that the story still answers to the player, and ends it for the
            // next round.
            await player.ReadToEnd();
        }

        async Task Interrupt(string button, Func<Task> leave)
        {
            await player.TapInMenu(button);
            // Half a second lets the panel open before it is left again.
            await player.Wait(0.5);
            await leave();
        }
    }

    /// <summary>The player taps where the last answer comes up: in a hurry, and as fast as lines can be skimmed.</summary>
    [Theory]
    [InlineData(0.08)]
    [InlineData(0.75)]
    public async Task Answers_take_no_press_that_was_meant_for_the_line_before(double pause)
    {
        await using var player = await Story.Play(Choice);
        await player.WaitFor(static () => Story.Host.CommonUI.Node.FindBelow("choice2") is { ActiveInHierarchy: true }, "the answers");
        // The place is that of choice2, the last answer. With 0.08 the four taps are over in about
        // a third of a second, with 0.75 they spread over three.
        for (var taps = 0; taps < 4; taps++)
        {
            await player.TapAt(667, 668);
            await player.Wait(pause);
        }
        Assert.True(Script.IsSelectWaiting);
        // The answers must only have ignored the taps, not gone dead: a choice made now still
        // counts.
        await player.ChooseAnswer("はい");
        Assert.Equal("一", await player.WaitForLine());
    }

    [Fact]
    public async Task The_back_key_opens_and_closes_the_menu()
    {
        await using var player = await Story.Play(TwoLines);
        await player.WaitFor(() => player.CanTap("menuToggle"), "the menu");
        await player.Back();
        await player.WaitFor(() => player.CanTap("btnSkip"), "the open menu");
        await player.Back();
        await player.WaitFor(() => !player.CanTap("btnSkip"), "the closed menu");
    }

    /// <summary>
    /// FO leaves the picture white and no FI follows, so TALK itself has to lift the cover. The
    /// colour must stay white while the opacity falls, or another colour would flash up.
    /// </summary>
    [Fact]
    public async Task A_line_lifts_a_fade_in_the_colour_that_lies_there()
    {
        await using var player = await Story.Play($"FI |ALL|1\nFO |ALL|2|white\nTALK name=3 ||||{First}");
        await player.WaitFor(static () => Story.Host.CommonUI.FadeAll is { Opacity: > 0 and < 1, IsChanging: true }
            && Reader.Line == First, "the fade to lift");
        Assert.Equal(Color.White, Story.Host.CommonUI.FadeAll.Colour);
    }

    /// <summary>
    /// Each wait of five seconds is nearly twice the 2.6 a line lasts in auto, so First can only
    /// still stand if its time is held. Once the windows are back, auto has to go on to Second
    /// without a tap.
    /// </summary>
    [Fact]
    public async Task Auto_stands_still_behind_the_backlog_and_while_the_windows_are_away()
    {
        await using var player = await Story.Play(TwoLines);
        await player.TapInMenu("btnAuto");
        await player.TapInMenu("btnLog");
        await player.Wait(5);
        await player.Back();
        await player.TapInMenu("btnHide");
        await player.Wait(5);
        await player.TapPicture();
        Assert.Equal(First, Reader.Line);
        await player.WaitFor(static () => Reader.Line == Second, "the next line");
    }

    /// <summary>
    /// JUMP targets=0 leads back to itself, which adds a story that runs in circles without waiting
    /// for the player. The SET_PARAM behind the rows betrays a skip that still carries out what it
    /// passes: $late$ would then hold 1.
    /// </summary>
    [Fact]
    public async Task A_skip_ends_the_story_at_any_moment_and_leaves_nothing_for_the_next()
    {
        await using var player = await Story.Play("NOP");
        foreach (var rows in moments.Append("JUMP targets=0"))
        {
            await player.WaitForEnd();
            Story.Begin($"{rows}\nSET_PARAM |FLASH|$late$|1");
            await player.Frames(5);
            await player.SkipScenario();
            await player.WaitForEnd();
            Loading.Instance.Hide();
            // A tap after the end must not bring anything of the skipped story back.
            await player.TapPicture();
            await player.Wait(0.5);
            Assert.Empty(player.Texts());
            Assert.Equal(("", 0, false), (Story.Host.FlashVariable.Get("$late$"), Story.Host.CommonUI.LogManager.Count, Story.Host.IsPause));
        }
    }

    /// <summary>
    /// AUTO |0 lets the rows rush by until the last WAIT and fills the backlog beyond one view. The
    /// expression i % 8 + 1 keeps speakers within 1 to 8: row 1 gets 2, row 8 gets 1.
    /// </summary>
    [Fact]
    public async Task The_backlog_opens_at_its_end_and_plays_voices_again()
    {
        var lines = string.Concat(Enumerable.Range(1, 12).Select(static i => $"TALK name={i % 8 + 1} ||Smile||{i}ばんめ\n"));
        await using var player = await Story.Play($"""
            TEXTMODE |AUTO|0
            {lines}
            SUBTITLE ||||字幕
            TALK name=9 ||||いない人
            TALK name=案内役 ||||読みのある名前
            TALK name=1 disp_name=？？？ voice=Voice_01/laugh ||Joy||声のある行
            SET_PARAM |FLASH|$enable_voice$|False
            TALK name=$主人公$ voice=Voice_01/laugh ||||声のない行
            WAIT |TAP
            """, static account => account.User.Name = "<b>葵</b>");
        await player.WaitFor(static () => Script.IsWaiting(WaitKind.ByClick), "all lines");
        await player.TapInMenu("btnLog");
        await player.Wait(0.5);
        // Names are changed on their way into the backlog: 9 becomes No Data, 案内役 its reading, and
        // the tags in the player's name get wide brackets, so they appear as text instead of
        // acting as markup.
        Assert.Superset(new HashSet<string> { "字幕", "No Data", "あんないやく", "＜b＞葵＜/b＞", "声のない行" }, player.Texts().ToHashSet());
        // The first line is in the log but out of view, which shows that the list opens at its
        // end.
        Assert.DoesNotContain("1ばんめ", player.Texts());

        var voices = SoundManager.Instance.VoicePlayer;
        await player.Tap("btnVoice");
        await player.WaitFor(voices.IsPlaying, "the voice");
        await player.Picture("scenario/backlog");
        Assert.Empty(Legibility.Faults());
        await player.Tap("btnCloseLog");
        await player.Frames(2);
        Assert.False(voices.IsPlaying());
    }

    /// <summary>
    /// The ruby text takes the place of 漢字 and the full stop becomes three dots, so index 0 gives
    /// か. Five characters at 0.06 seconds make 0.3.
    /// </summary>
    [Fact]
    public async Task Mouths_get_the_reading_of_a_line()
    {
        await using var player = await Story.Play("TALK ||||<ruby=かんじ>漢字</ruby>です。");
        await player.WaitFor(static () => Reader.Line is not null, "the line");
        Assert.Equal(("かんじです...", 'か'), (Reveal.RubiedText, Reveal.GetRubiedText(0)));
        Assert.Equal(5 * 0.06, Reveal.EscapementerSecond, 3);
    }

    [Fact]
    public async Task The_tour_shows_every_kind_of_text()
    {
        await using var player = await Story.Play(90010);
        // The last line names the answer taken, so it is right only if the story went through its
        // choice with the first answer and on to the end.
        Assert.Equal("日誌への答えは、1番でした。", (await player.ReadToEnd("scenario/talk-tour"))[^1]);
    }
}
