/*
 * Carries out script commands that pose, walk, turn and move characters by handing them to
 * CharacterModel under the character's key. Durations given in frames become seconds first, and
 * named places are resolved through Locator. Where a command can hold up the script, Hold supplies
 * a callback that is passed along as the end callback. Only ActMotion defers its work, through a
 * reservation that ActMotionStop cancels.
 */
using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// Commands for poses, walks and turns.
public sealed partial class ADVCmds
{
    public void ActMotionCharacter(string key, Acting acting, Action? onEnd = null) =>
        Run(CharacterModel.Motion(key, acting), onEnd);

    /// <summary>
    /// Shows a character and, after a delay, gives her a pose and a face. <see cref="ActMotionStop"/> cancels what is
    /// still delayed.
    /// </summary>
    public void ActMotion(string key, Acting acting, int delayFrames, bool waits)
    {
        // Leaves before Hold, so a character who isn't attached opens no wait.
        if (!CharacterModel.IsAttached(key))
            return;
        CharacterModel.Show(key, true);
        // Taken before the delay, so the wait covers both the delay and the motion.
        var done = Hold(WaitKind.ByAnimation, waits);
        if (delayFrames <= 0)
        {
            ActMotionCharacter(key, acting, done);
            return;
        }
        var timer = WaitSecond(ConvertFrameToSec(delayFrames)).Subscribe(_ =>
        {
            // The reservation goes without dispose: disposing it would call done before the motion
            // has even begun.
            CharacterModel.DeleteReserveMotion(key);
            ActMotionCharacter(key, acting, done);
        }).AddTo(this);
        // Disposing the pair stops the timer and calls done, so a cancelled motion still ends its
        // wait.
        CharacterModel.ReserveMotion(key, Disposable.Combine(timer, Disposable.Create(done)));
    }

    public void ActMotionStop(string key) => CharacterModel.DeleteReserveMotion(key, dispose: true);

    public void ActBaseMotion(string key, string pose) =>
        Run(CharacterModel.BaseMotion(key, pose), Hold(WaitKind.ByAnimation));

    /// <summary>
    /// The caller's onEnd, which may be null, runs before the callback from Hold.
    /// </summary>
    public void ActWalkMoveCharacter(string key, Vector3 position, Quaternion rotation, Acting acting, float seconds,
        Action? onEnd = null) =>
        Run(CharacterModel.WalkMove(key, position, rotation, acting, seconds, onEnd + Hold(WaitKind.ByAnimation, waits: false)));

    public void ActWalkDetail(string key, string position, string rotation, float speed, int startFrames, int finishFrames,
        string pose)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speed);
        var (point, turn) = Locator.GetPositionAndRotate(position, rotation);
        // While catching up, she gets there in 0 seconds; speed and both frame counts then have no
        // effect, though a speed of zero or less still throws.
        if (IsCatchingUp)
            ActWalkMoveCharacter(key, point, turn, new Acting(pose), seconds: 0);
        else
            Run(CharacterModel.WalkMoveDetail(key, point, turn, speed, ConvertFrameToSec(startFrames),
                ConvertFrameToSec(finishFrames), pose));
    }

    /// <summary>Turns a character on the spot by degrees to her right.</summary>
    public void ActTurnAbout(string key, int frames, int angle, bool isRight)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(frames);
        // Hold is evaluated only inside this branch, so no wait begins without a turn to end it.
        if (CharacterModel.IsAttached(key))
            Run(CharacterModel.TurnAbout(key, ConvertFrameToSec(frames), angle, isRight, Hold(WaitKind.ByAnimation)));
    }

    public void ActMoveCharacter(string key, int frames, string position, string rotation, bool waits)
    {
        var (point, turn) = Locator.GetPositionAndRotate(position, rotation);
        // Sine easing starts and ends the move slowly.
        CharacterModel.Move(key, EasingPattern.SineInOut, ConvertFrameToSec(frames), point, turn,
            Hold(WaitKind.ByAnimation, waits));
    }
}
