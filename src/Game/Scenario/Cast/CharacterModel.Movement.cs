using Nerith.Ebbet;
using Nerith.Figures;

namespace Nerith.ADV;

// Moving, walking and turning.
public sealed partial class CharacterModel
{
    const string RightTurnMotion = "1561", LeftTurnMotion = "1562";

    /// <summary>The most degrees, and the frames, of the slow end of a turn on the spot, for which nobody waits.</summary>
    const int TurnTail = 30, TurnTailFrames = 18;

    readonly List<CharaModelInfo> stepped = [];

    public void Update()
    {
        // The end of a walk or a turn may continue the script, which may add or remove characters.
        stepped.Clear();
        stepped.AddRange(ModelInfo.Values);
        foreach (var info in stepped)
        {
            if (!info.Model.IsAlive)
                continue;
            info.Move.Update();
            info.WalkMove.Update();
            info.Gaze.Update(ModelInfo);
            LeanWithArms(info);
            info.Neck.Update();
            info.Head.Update();
            info.Head.LetHairFall(info.Neck);
            info.Spine.Update();
            info.EyeLine.Update();
            info.MotionSpeed.Update();
            if (info is { WalkMove.GroundSpeed: { } speed, Figure: { } figure, SimpleAnimatorController: { } controller })
                controller.Speed(figure.Pace(controller.BodyClip, speed));
        }
    }

    /// <summary>Slides and turns a character without steps. If she is walking, that ends.</summary>
    public void Move(string cid, EasingPattern pattern, float durationSec, Vector3 position, Quaternion rotation,
        Action? onEnd = null) =>
        With(cid, onEnd, info =>
        {
            info.Orders++;
            Slide(info, pattern, durationSec, position, rotation, onEnd);
        });

    public void MotionSpeed(string cid, float toSpeed, float durationSec, EasingPattern pattern, float endSpeed,
        Action? onEnd = null) =>
        With(cid, onEnd, info => info.MotionSpeed.Set(info, toSpeed, durationSec, pattern, endSpeed, onEnd));

    /// <summary>
    /// Turns a character on the spot by degrees to her right, with steps that take as long as the turn. If she is still turning, the
    /// degrees count from where that leads.
    /// </summary>
    public IEnumerator<Wait> TurnAbout(string cid, float durationSec, int degrees, bool isRight, Action? onEnd = null)
    {
        if (Find(cid) is not { } info)
        {
            onEnd?.Invoke();
            yield break;
        }
        var steps = isRight ? RightTurnMotion : LeftTurnMotion;
        var tail = Math.Clamp(degrees / 3, -TurnTail, TurnTail);
        var start = info.Turn is { } last && last.Order == info.Orders ? last.Direction : GetRotation(cid).Y;
        var end = start + degrees;
        var order = ++info.Orders;
        info.Turn = (order, end);
        yield return Wait.For(LoadMotions(cid, steps));
        if (Find(cid) != info || info.Orders != order)
        {
            onEnd?.Invoke();
            yield break;
        }
        var stepping = durationSec - TRANSITION_DURATION;
        var speed = stepping > 0.02f ? 0.2f / stepping : 10;
        // The cross-fade is slowed together with the clip. Without a shorter duration it would outlast the steps.
        SetBodyMotion(info, steps, TRANSITION_DURATION * MathF.Min(speed, 1) / 2);
        info.SimpleAnimatorController?.Speed(speed);
        TurnTo(end - tail, EasingPattern.Linear, durationSec, () =>
        {
            info.SimpleAnimatorController?.Speed(info.MotionSpeed.Speed);
            if (info.Orders == order)
                TurnTo(end, EasingPattern.SineOut, Utility.ConvertFrameToSec(TurnTailFrames), null);
            onEnd?.Invoke();
        });

        void TurnTo(float direction, EasingPattern pattern, float seconds, Action? onTurned) => Slide(info, pattern, seconds,
            GetPosition(cid), Angles.ToRotation(GetRotation(cid) with { Y = direction }), onTurned);
    }

    /// <summary>
    /// Walks a character to a place, or lets her run if time is short. On arrival she takes a pose, or her idle motion if
    /// none is given.
    /// </summary>
    public IEnumerator<Wait> WalkMove(
        string cid, Vector3 position, Quaternion rotation, Acting acting, float durationSec, Action? onEnd = null)
    {
        var gait = CharaWalkMove.GetWalkPose(Vector3.Distance(position, GetPosition(cid)), durationSec);
        var order = Order(cid);
        yield return Wait.For(LoadMotions(cid, gait, acting.Pose));
        With(cid, onEnd, info =>
        {
            if (info.Orders != order)
            {
                onEnd?.Invoke();
                return;
            }
            Halt(info);
            if (durationSec > 0)
                SetMotion(info, acting with { Pose = gait });
            info.WalkMove.Set(info.Position.Transform, position, rotation, durationSec, () => Arrive(info, acting), () =>
            {
                if (durationSec <= 0)
                    info.Settle();
                onEnd?.Invoke();
            });
        });
    }

    /// <summary>
    /// Walks a character to a place at a fixed speed, with the given seconds to speed up and to slow down.
    /// </summary>
    public IEnumerator<Wait> WalkMoveDetail(string cid, Vector3 position, Quaternion rotation, float speedScale,
        float startSec, float finishSec, string pose, Action? onEnd = null)
    {
        var gait = CharaWalkMove.GetWalkPose(speedScale);
        var order = Order(cid);
        yield return Wait.For(LoadMotions(cid, gait, pose));
        With(cid, onEnd, info =>
        {
            if (info.Orders != order)
            {
                onEnd?.Invoke();
                return;
            }
            Halt(info);
            SetBodyMotion(info, gait, Utility.DEFALT_ANIM_FADE_TIME);
            info.WalkMove.Set(info.Position.Transform, position, rotation, speedScale, startSec, finishSec,
                () => Arrive(info, new Acting(pose)), onEnd);
        });
    }

    /// <summary>Ends whatever moves a character before a walk begins, which would else be led astray by it.</summary>
    static void Halt(CharaModelInfo info)
    {
        info.Move.Interrupt();
        info.WalkMove.Halt();
    }

    void Slide(CharaModelInfo info, EasingPattern pattern, float durationSec, Vector3 position, Quaternion rotation, Action? onEnd)
    {
        if (info.WalkMove.Halt())
            Arrive(info, new Acting(""));
        info.Move.Set(info.Position.Transform, pattern, durationSec, position, rotation, () =>
        {
            if (durationSec <= Utility.ConvertFrameToSec(1))
                info.Settle();
            onEnd?.Invoke();
        });
    }

    int? Order(string cid) => Find(cid) is { } info ? ++info.Orders : null;

    IEnumerator<Wait> LoadMotions(string cid, params string[] motions)
    {
        foreach (var motion in motions)
            if (Find(cid) is { } info)
                yield return Wait.For(LoadMotion(info, motion));
    }

    void Arrive(CharaModelInfo info, Acting acting)
    {
        info.SimpleAnimatorController?.Speed(info.MotionSpeed.Speed);
        var isWalking = info.SimpleAnimatorController?.BodyClip?.Name is "walk" or "run";
        Routine.Start(Motion(info.Name, acting.Pose == "" && isWalking ? acting with { Pose = info.BaseMotion } : acting));
    }

    void With(string cid, Action? onAbsent, Action<CharaModelInfo> act)
    {
        if (Find(cid) is { } info)
            act(info);
        else
            onAbsent?.Invoke();
    }
}
