/*
 * Checks what becomes of rows with a cue, which are due while a line is shown, when the line is
 * closed or its speaker is called away first. OnStage opens an empty 3D scenario, and each test
 * then begins its own rows on it: a cued deed, a line and, in the first two tests, a next row and
 * a second line. There ReadOn closes the first line long before cue 600, and after a short wait
 * the tests look at where the story and the figure have got to.
 */
using System.Numerics;
using Nerith.ADV;

namespace Nerith.Game.Tests;

/// <summary>What was to happen beside a line, for a player who closes it before.</summary>
public sealed class HurriedReadingTests
{
    const string Things = "Assets/AssetBundle/Scenario/EventMacro/Prefab", Picture = "Assets/AssetBundle/UI/BG/Main_001.png",
        Other = "Assets/AssetBundle/UI/BG/Main_002.png";

    /// <summary>
    /// What was still to happen when the line was closed, and what the next row does with the same figure, thing or
    /// picture.
    /// </summary>
    static readonly (string Deed, string Next)[] cutOff =
    [
        ("TURN_ABOUT name=1 cue=600 | 54 | 90 | true", "MOVE_CHARA_A | 1 | 0 | 1,0,1 | 0,-90,0"),
        ("TURN_ABOUT name=1 cue=600 | 54 | 90 | true", "MEMOUT name=1"),
        ("MOVE_CHARA cue=600 | 1 | 60 | 0,0,1", "MOVE_CHARA_A | 1 | 40 | 1,0,1"),
        ("LOOK_AT name=1 cue=600 | POS | | 60 | position=-3,0,0", "CHARA_WALK name=1 position=1,0,0 | | | | 60"),
        ("LOOK_AT name=1 cue=600 | CHARA | 3", "SET_BONES name=1 | 中央 | 中央 | 中央 | 20"),
        ("LOOK_AT name=1 cue=600 | CHARA | 3", "MEMOUT name=1"),
        ("STAY name=1 cue=600 position=-1,0,0 | | | | 60", "MOVE_CHARA_A | 1 | 0 | 1,0,1"),
        ("STAY name=1 cue=600 eye=左 | | | |", "MEMOUT name=1"),
        ("CHARA_WALK_DETAIL name=1 cue=600 position=-1,0,0 | 0,0,0 | 0.8 | 20,20 |", "TURN_ABOUT name=1 | 54 | 90 | true"),
        ("CHARA_MOTION name=1 cue=600 | fold | | | 60", "CHARA_MOTION_STOP name=1"),
        ("CHARA_TIME_SCALE name=1 cue=600 | 2 | 60", "MEMOUT name=1"),
        ("MOVE_CAMERA cue=600 | | 60 | 1,2,3", "MOVE_CAMERA_A | | 0 | 0,1,3 | 0,180,0"),
        ("SET_CONTRAST cue=600 | 60 | 50", "SET_CONTRAST | 20 | 100"),
        ("STILL cue=600 | MOVE | 60 | 0,0,50", "DEL_STILL"),
        ("MOVE_PREFAB name=gem cue=600 position=1,0,0 | | 60", "DEL_PREFAB name=gem"),
        ("TIME_SCALE cue=600 | 0.5 | 60", "TIME_SCALE | 1 | 0"),
        ($"SET_STILL cue=600 | {Other}\nDEL_STILL cue=700", "NOP"),
        ($"SET_PREFAB name=new cue=600 | {Things}/Lantern.prefab\nDEL_PREFAB name=new cue=700", "NOP"),
        ("SET_EFF name=light cue=600 | EV_0005_Petals\nDEL_EFF cue=700 | light", "NOP"),
        ("STAY name=5 cue=600 position=-1,0,0 | | | |\nMEMOUT name=5 cue=700", "NOP"),
        ("EQUIP cue=600 | WEP | 1 | 101\nMEMOUT name=1 cue=700", "NOP")
    ];

    static CharacterModel Cast => Story.Host.CharacterModel;

    /// <summary>
    /// Goes through the pairs in one session and collects those that hang, so that a single run
    /// names them all. Where the next row is NOP, the deed itself holds two cued rows, at 600 and
    /// 700, and the second undoes the first; both are still due when the line is closed.
    /// </summary>
    [Fact]
    public async Task Whatever_the_next_row_cuts_off_the_story_goes_on()
    {
        await using var player = await OnStage();
        var stuck = new List<string>();
        foreach (var (deed, next) in cutOff)
        {
            await player.WaitForEnd();
            // She turns once before, so that the next time her steps are loaded and she begins at once.
            Story.Begin($"""
                STAY name=1 position=0,0,0 | | | |
                STAY name=3 position=1,0,0 | | | |
                TURN_ABOUT name=1 | 4 | 20 | true
                SET_STILL | {Picture}
                SET_PREFAB name=gem position=0,1,0 | {Things}/Memory.prefab
                {deed}
                TALK name=3 | | | | はやく
                {next}
                TALK name=3 | | | | つづき
                """);
            await player.ReadOn();
            await player.Wait(4);
            // By now the next row should be done and the second line showing. Anything else means
            // that the story still waits for something that was cut off.
            if (Reader.Line != "つづき")
            {
                stuck.Add($"{deed} / {next}: {Story.Host.ScenarioExecutor.WaitingLog}");
                // Frees the hanging story. Otherwise ReadToEnd below could not finish it, and the
                // remaining pairs would go untested.
                Story.Host.ScenarioExecutor.ResetWait();
            }
            await player.ReadToEnd();
        }
        // Comparing the joined text instead of a count makes the failure print each stuck pair
        // with what it was waiting for.
        Assert.Equal("", string.Join("\n", stuck));
    }

    /// <summary>
    /// The turn by 90 is cut off before it starts and must still count in full. In the last case
    /// the next row turns by another 45, so she ends at 90 + 45 = 135 and not at 45. The first two
    /// rows name a facing of their own, -90, which replaces the turn.
    /// </summary>
    [Theory]
    [InlineData("MOVE_CHARA_A | 1 | 0 | 1,0,1 | 0,-90,0", 1, 1, -90)]
    [InlineData("CHARA_WALK_DETAIL name=1 position=1,0,1 | 0,-90,0 | 0.8 | 20,20 |", 1, 1, -90)]
    [InlineData("TURN_ABOUT name=1 | 54 | 45 | true", 0, 0, 135)]
    public async Task Who_was_to_turn_ends_up_as_if_she_had_turned_before_the_next_row(string next, float x, float z, float facing)
    {
        await using var player = await OnStage();
        await player.WaitForEnd();
        Story.Begin($"""
            STAY name=1 position=0,0,0 | | | |
            TURN_ABOUT name=1 cue=600 | 54 | 90 | true
            TALK name=3 | | | | はやく
            {next}
            TALK name=3 | | | | つづき
            """);
        await player.ReadOn();
        await player.Wait(4);
        // The remainder brings an angle into the range from -180 to 180, so that 270 is compared
        // as -90 while 135 stays. The speed must be 1 again, so that the turn leaves no changed
        // tempo behind.
        Assert.Equal((new Vector3(x, 0, z), facing, 1), (Cast.GetPosition("chara001"),
            MathF.Round(MathF.IEEERemainder(Cast.GetRotation("chara001").Y, 360)), Cast.Find("chara001")!.Animator!.Speed));
    }

    /// <summary>
    /// The cues are small here, so that the deed falls due while the line is being said, and it
    /// touches the same speaker that the TALK row poses or places.
    /// </summary>
    [Theory]
    [InlineData("eye=左", "SET_HEAD name=1 cue=6 | 右 | 30")]
    [InlineData("eye=3", "SET_SPINE name=1 cue=25 | 中央 | 60")]
    [InlineData("eye=左", "MEMOUT name=1 cue=6")]
    [InlineData("position=R1", "MOVE_CHARA_A cue=20 | 1 | 0 | 0,0,1")]
    public async Task A_line_is_said_even_if_its_speaker_is_called_away_before(string speaker, string deed)
    {
        await using var player = await OnStage();
        await player.WaitForEnd();
        Story.Begin($"""
            STAY name=1 position=0,0,0 | | | |
            STAY name=3 position=1,0,0 | | | |
            {deed}
            TALK name=1 {speaker} | | | | きいて
            """);
        // WaitForLine returns only when the text has stopped appearing, so a line that hangs
        // halfway does not pass.
        Assert.Equal("きいて", await player.WaitForLine());
    }

    /// <summary>
    /// The figures are left to the tests, which bring in the ones they need.
    /// </summary>
    static Arrival OnStage() => Story.Play("SCENARIO | START | | 3D\nSCENARIO | END");
}
