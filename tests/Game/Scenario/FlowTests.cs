/*
 * Checks the order in which a script's rows run: branches, loops, calls, weighted choices, waits
 * and cues, and what becomes of faulty rows. Begin resets the variables $t$ and $n$ and turns each
 * one-letter row into a SET_PARAM that appends its letter to $t$. Trace runs the rows to their end
 * and returns the letters, so that "abz" shows the route taken. The last two tests need no running
 * story and call the executor's waits and the comparison directly.
 */
using System.Text.RegularExpressions;
using Nerith.ADV;

namespace Nerith.Game.Tests;

/// <summary>
/// Scripts without a stage. Rows are set apart by ";", and a row that is one small letter leaves that letter as its
/// trace.
/// </summary>
public class FlowTests
{
    /// <summary>
    /// Targets are row numbers counted from 0. With n = 2 the IF fails and leads to row 2, where 2
    /// &lt; 4 holds and b runs. The ELSEIF in row 4 would hold as well, but the chain is decided
    /// and goes on to ENDIF, which gives "bz".
    /// </summary>
    const string Chain = "IF targets=2 |$n$|==|1; a; ELSEIF targets=4 |$n$|<|4; b; ELSEIF targets=6 |$n$|<|9; c; ELSE targets=8; d; ENDIF; z";

    /// <summary>
    /// N is the starting value of $n$. The loop, for example, begins at 0, adds 1 after each a and
    /// jumps back while $n$ is below 3, hence "aaaz". In the nested calls c runs first, END |TAG
    /// returns to b, and EXIT returns to a. The RAND cases put all the weight on one branch, so
    /// their outcome does not depend on chance.
    /// </summary>
    static readonly (string Case, int N, string Rows, string Trace)[] sound =
    [
        ("the first branch", 1, Chain, "az"),
        ("a middle branch, and no later one that holds too", 2, Chain, "bz"),
        ("the last comparison", 5, Chain, "cz"),
        ("else", 10, Chain, "dz"),
        ("no branch", 0, "IF targets=2 |$n$|==|1; a; ENDIF; z", "z"),
        ("a block in a branch leaves the outer one decided", 1,
            "IF targets=5 |$n$|==|1; IF targets=3 |1|==|1; a; ENDIF; b; ELSEIF targets=7 |1|==|2; c; ELSE targets=9; d; ENDIF; z", "abz"),
        ("a loop", 0, "a; ADD_PARAM |FLASH|$n$|1; JUMP targets=0 ||$n$|<|3; z", "aaaz"),
        ("a call in a branch", 1,
            "IF targets=3 |$n$|==|1; CALL targets=7; a; ELSE targets=5; b; ENDIF; SCENARIO |END; c; END |TAG", "ca"),
        ("calls in calls, and EXIT as a return", 0, "CALL targets=3; a; SCENARIO |EXIT; CALL targets=6; b; SCENARIO |EXIT; c; END |TAG", "cba"),
        ("a call whose condition fails", 0, "CALL targets=3 ||$n$|!=|0; a; SCENARIO |END; b", "a"),
        ("END TAG without a call", 0, "END |TAG; a", "a"),
        ("all weight on the first", 0, "RAND targets=2,4 |100; a; RAND targets=4 |; b; END |RAND; z", "az"),
        ("all weight in the middle", 0, "RAND targets=2,4,6 |0; a; RAND targets=6 |7.9; b; RAND targets=6 |0; c; END |RAND; z", "bz"),
        ("the last takes what is left", 0, "RAND targets=2,4 |0; a; RAND targets=4 |; b; END |RAND; z", "bz"),
        ("a row that is switched off", 0, "JUMP targets=2 |NON; a; z", "az"),
        ("a choice without a text", 0, "SEL targets=1,3 ||||; ACT targets=3; a; END |SEL; z", "z"),
        ("a cancelled choice", 0, "SEL targets=1,2 |CANCEL|||x; a; z", "az"),
        ("the server's variables", 0, "SET_PARAM |SERVER|$t$|x; ADD_PARAM |SERVER|$t$|1; SET_PARAM |FLASH|t|x; z", "z"),
        ("sums are of whole numbers only", 3, "ADD_PARAM |FLASH|$n$|2; ADD_PARAM |FLASH|$n$|x; SET_PARAM |FLASH|$t$|$n$!", "5!"),
        ("a jump out of the script", 0, "a; JUMP targets=99; b", "a"),
        ("a wait below zero", 0, "WAIT |-5; a", "a")
    ];

    /// <summary>
    /// Each entry pairs a faulty row with a part of the message it must log. The z behind it shows
    /// that the script went on.
    /// </summary>
    static readonly (string Rows, string Error)[] faulty =
    [
        ("DANCE; z", "キー「DANCE」が見つかりません"),
        ("IF targets=1 |1|~|2; z", "invalid operator : 1 ~ 2"),
        ("IF targets=0 |1|==|2; z", "is passed over"),
        ("ELSE; z", "is passed over"),
        ("RAND targets=1,2 |0; NOP |0; z", "重みの合計が0"),
        ("RAND targets=1,2 |many; NOP; z", "FormatException"),
        ("EXEC |next; z", "FormatException"),
        ("SEL ||||はい; z", "needs its targets"),
        ("TELOP |1,x|||text; z", "FormatException"),
        ("DIALOG |Prefabs/Nowhere|||text; z", "is not a template")
    ];

    [Fact]
    public async Task Blocks_jumps_and_calls_lead_to_the_right_rows()
    {
        // One running story serves all cases, as Begin resets the variables for each.
        await using var player = await Story.Play("NOP");
        // The name of the case goes into both tuples only so that a failure tells which case it
        // was.
        foreach (var (name, n, rows, trace) in sound)
            Assert.Equal((name, trace), (name, await Trace(player, rows, n)));
    }

    [Fact]
    public async Task A_faulty_row_is_logged_once_and_skipped()
    {
        await using var player = await Story.Play("NOP");
        foreach (var (rows, error) in faulty)
        {
            Assert.Equal((rows, "z"), (rows, await Trace(player, rows)));
            Assert.Contains(error, Assert.Single(Logged.TakeErrors()));
        }
    }

    /// <summary>
    /// WAIT |60 lasts one second. Half a second, a pause of three and another 0.4 count as 0.9, so
    /// c must not have come; 0.25 later it must. Auto mode does not answer WAIT |TAP, but WAIT
    /// |TAP|30 also ends by itself after half a second, which lies between the last two checks.
    /// </summary>
    [Fact]
    public async Task Waits_count_sixty_frames_a_second_and_stand_still_in_a_pause()
    {
        await using var player = await Story.Play("NOP");
        await Begin(player, "a; WAIT |0; b; WAIT |60; c; WAIT |TAP; d; WAIT |TAP|30; e");
        await player.WaitFor(static () => Traced != "", "the first row");
        Assert.Equal("ab", Traced);
        await player.Wait(0.5);
        Story.Host.Pause(true);
        await player.Wait(3);
        Story.Host.Pause(false);
        await player.Wait(0.4);
        Assert.Equal("ab", Traced);
        await player.Wait(0.25);
        Assert.Equal("abc", Traced);

        await player.TapInMenu("btnAuto");
        await player.Wait(5);
        Assert.Equal("abc", Traced);
        await player.TapPicture();
        await player.Wait(0.3);
        Assert.Equal("abcd", Traced);
        await player.Wait(0.4);
        Assert.Equal("abcde", Traced);
    }

    /// <summary>
    /// The cue decides the order, not the place in the script: 30 brings b before the c of 60. The
    /// cue of 6000 is far beyond the time the line stays open, so d comes when the tap closes it,
    /// but still ahead of the e that follows.
    /// </summary>
    [Fact]
    public async Task What_has_a_cue_happens_while_the_line_is_read_and_at_the_latest_when_it_closes()
    {
        await using var player = await Story.Play("NOP");
        await Begin(player, "a; SET_PARAM cue=60 |FLASH|$t$|$t$c; SET_PARAM cue=6000 |FLASH|$t$|$t$d; SET_PARAM cue=30 |FLASH|$t$|$t$b; TALK ||||待つ; e");
        await player.WaitForLine();
        await player.WaitFor(static () => Traced == "abc", "two cues");
        await player.Wait(0.5);
        Assert.Equal("abc", Traced);
        await player.TapPicture();
        await player.WaitForEnd();
        Assert.Equal("abcde", Traced);
    }

    /// <summary>
    /// No row here fades in. The line after the first FO and the tap awaited after the second must
    /// both remain within the player's reach, or ReadToEnd could not finish.
    /// </summary>
    [Fact]
    public async Task A_script_that_forgets_to_fade_in_can_still_be_read()
    {
        await using var player = await Story.Play("LOADING |0|Tips\nFO |ALL|5\nWAIT |1\nTALK ||||見える\nFO |ALL|5||false\nWAIT |TAP");
        Assert.Equal(["見える"], await player.ReadToEnd());
    }

    /// <summary>
    /// The captions serve as the trace: in their own words they tell of a sum, a random branch, a
    /// return from a call, a return from another script and a move into the middle of one.
    /// </summary>
    [Fact]
    public async Task The_tour_calls_one_script_and_goes_over_to_another()
    {
        await using var player = await Story.Play(90001);
        Assert.Equal(["一に二を足して、3。", "残りの目が出た。", "呼ばれて、戻る。", "別の台本から、戻る。", "別の台本の途中へ移って、終わる。"],
            await player.ReadToEnd());
    }

    /// <summary>
    /// Waits for camera, fader and animation end together with any of the waits tried here. Ending
    /// the talk or the camera leaves the others open, whereas a click ends everything.
    /// </summary>
    [Theory]
    [InlineData(WaitKind.ByTalk, "ByWait,ByClick,ByLoad,")]
    [InlineData(WaitKind.ByCamera, "ByTalk,ByWait,ByClick,ByLoad,")]
    [InlineData(WaitKind.ByClick, "")]
    public void The_end_of_a_wait_ends_those_for_movement_too(WaitKind ended, string left)
    {
        // Starting and ending waits makes no use of the host, so none is given.
        var executor = new ScenarioExecutor(null!);
        foreach (var kind in (WaitKind[])[WaitKind.ByTalk, WaitKind.ByWait, WaitKind.ByCamera, WaitKind.ByFader, WaitKind.ByAnimation,
            WaitKind.ByClick, WaitKind.ByLoad])
            executor.StartWait(kind);
        executor.EndWait(ended);
        Assert.Equal(left, executor.WaitingLog);
    }

    /// <summary>
    /// Null in the last column stands for an exception. As numbers 10 is greater than 9, but 9a is
    /// no number, so "10" and "9a" are compared as text and "1" sorts before "9". C asks whether
    /// the left text contains the right one and is refused for two numbers; a single = is no
    /// operator.
    /// </summary>
    [Theory]
    [InlineData("", "==", "", true)]
    [InlineData("3", "!=", "", true)]
    [InlineData("", "<", "1", null)]
    [InlineData("1.5", ">", "1.25", true)]
    [InlineData("2.0", "==", "2", true)]
    [InlineData("10", ">", "9", true)]
    [InlineData("10", ">", "9a", false)]
    [InlineData("4", "<=", "4", true)]
    [InlineData("3", ">=", "4", false)]
    [InlineData("abcdef", "C", "cd", true)]
    [InlineData("12", "C", "1", null)]
    [InlineData("a", "=", "a", null)]
    public void Values_are_compared_as_numbers_if_both_are_numbers(string left, string comparison, string right, bool? holds)
    {
        if (holds is null)
            Assert.Throws<InvalidOperationException>(() => Condition.Compare(left, comparison, right));
        else
            Assert.Equal(holds, Condition.Compare(left, comparison, right));
    }

    static string Traced => Story.Host.FlashVariable.Get("$t$");

    static async Task Begin(TestPlayer player, string rows, int n = 0)
    {
        // The variables may be reset only when the previous rows have ended, or those could still
        // write to the trace.
        await player.WaitForEnd();
        Story.Host.FlashVariable.Set("$t$", "");
        Story.Host.FlashVariable.Set("$n$", $"{n}");
        // Rows are split at a semicolon followed by a space, so both are needed between them. The
        // row z becomes "SET_PARAM |FLASH|$t$|$t$z", the old trace with a z behind it.
        Story.Begin(string.Join('\n', rows.Split("; ").Select(static row =>
            Regex.IsMatch(row, "^[a-z]$") ? $"SET_PARAM |FLASH|$t$|$t${row}" : row)));
    }

    static async Task<string> Trace(TestPlayer player, string rows, int n = 0)
    {
        await Begin(player, rows, n);
        await player.WaitForEnd();
        return Traced;
    }
}
