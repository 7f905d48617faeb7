using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>The commands that move characters who are on the stage.</summary>
static class MotionCommands
{
    /// <summary>
    /// Lets a character walk or run to a place, turn to the angles in "eye" and take a pose. The script continues
    /// meanwhile.
    /// </summary>
    [Command("CHARA_WALK")]
    static void Walk(ADVCmds host, ScenarioRow row)
    {
        var (position, rotation) = host.Locator.GetPositionAndRotate(row.Position, row.Eye);
        host.ActWalkMoveCharacter(Current(host, row), position, rotation, Acting.Of(row), ConvertFrameToSec(row.Int(3)));
    }

    /// <summary>
    /// Lets a character walk to a place at a speed; above 3 she runs. "frames" are those in which she speeds up and slows
    /// down.
    /// </summary>
    [Command("CHARA_WALK_DETAIL")]
    static void WalkDetail(ADVCmds host, ScenarioRow row)
    {
        var frames = ParseVector(row.Param(2), 0, 0);
        host.ActWalkDetail(Current(host, row), row.Position, row.Param(0), row.Float(1, 1), (int)frames.X, (int)frames.Y,
            row.Param(3));
    }

    /// <summary>Gives a character a pose and a face, after a delay in frames.</summary>
    [Command("CHARA_MOTION", Twin = true)]
    static void Motion(ADVCmds host, ScenarioRow row) =>
        host.ActMotion(Current(host, row), Acting.Of(row), row.Int(3), row.Waits);

    /// <summary>Cancels a delayed pose.</summary>
    [Command("CHARA_MOTION_STOP")]
    static void StopMotion(ADVCmds host, ScenarioRow row) => host.ActMotionStop(row.Cid);

    /// <summary>Sets the pose to which a character returns after a gesture.</summary>
    [Command("SET_BASE_ANIM")]
    static void SetBase(ADVCmds host, ScenarioRow row) => host.ActBaseMotion(row.Cid, row.Pose);

    /// <summary>
    /// Turns a character on the spot by degrees to her right, with the steps of a right turn or of a left one.
    /// </summary>
    [Command("TURN_ABOUT")]
    static void TurnAbout(ADVCmds host, ScenarioRow row) =>
        host.ActTurnAbout(Current(host, row), row.Int(0), row.Int(1), IsTrue(row.Param(2)));

    /// <summary>Slides a character to a place without steps. 0 frames put her there at once.</summary>
    [Command("MOVE_CHARA", Twin = true)]
    static void Move(ADVCmds host, ScenarioRow row) =>
        host.ActMoveCharacter(GetCharacterCID(row.Param(0)), row.Int(1), row.Param(2), row.Param(3), row.Waits);

    /// <summary>Changes the speed of a character's motions.</summary>
    [Command("CHARA_TIME_SCALE", Twin = true)]
    static void TimeScale(ADVCmds host, ScenarioRow row) => host.CharacterModel.MotionSpeed(row.Cid, row.Float(0, 1),
        ConvertFrameToSec(row.Int(1)), StringToEnum(row.Param(2), EasingPattern.Linear), endSpeed: row.Float(0, 1),
        host.Hold(WaitKind.ByAnimation, row.Waits));

    /// <summary>Makes the row's character the current one, to whom later rows without a name refer.</summary>
    static string Current(ADVCmds host, ScenarioRow row) => host.ScenarioExecutor.CurrentCid = row.Cid;
}
