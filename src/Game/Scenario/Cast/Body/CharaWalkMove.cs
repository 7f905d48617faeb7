using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>
/// Turns a character towards a place, walks her there, and turns her to her final direction. <see cref="Halt"/> a running
/// walk before a new one begins.
/// </summary>
public sealed class CharaWalkMove
{
    public const string WALK_MOTION = "歩く", RUN_MOTION = "走る";

    /// <summary>Speed in metres per second from which she runs, and seconds that each turn takes.</summary>
    public const float RUN_THRESHOLD = 1.4f, ROTATE_SEC = 0.25f;

    /// <summary>Speed in metres per second at a scale of 1, and the scale above which she runs.</summary>
    const float UsualSpeed = 1.3f, RunScale = 3;

    readonly EasingSlot rotate = new();
    Route? route;
    float time;

    /// <summary>Speed in metres per second in this frame; null while she is not walking.</summary>
    public float? GroundSpeed { get; private set; }

    public static string GetWalkPose(float distance, float seconds) =>
        seconds <= 0.01f || distance / seconds >= RUN_THRESHOLD ? RUN_MOTION : WALK_MOTION;

    public static string GetWalkPose(float speedScale) => speedScale > RunScale ? RUN_MOTION : WALK_MOTION;

    /// <summary>Starts a walk of a fixed duration, which includes the turns before and after it.</summary>
    public void Set(Transform transform, Vector3 destination, Quaternion rotation, float durationSec, Action? onArrive,
        Action? onEnd)
    {
        var rest = MathF.Max(durationSec - ROTATE_SEC, 0);
        var seconds = MathF.Max(rest - ROTATE_SEC, 0);
        Face(transform, destination, EasingPattern.SineInOut, MathF.Min(durationSec, ROTATE_SEC));
        Walk(transform, destination, seconds, now => Eased(EasingPattern.SineInOut, now / seconds), () =>
        {
            onArrive?.Invoke();
            LookAtTargetDirection(transform, rotation, EasingPattern.SineInOut, MathF.Min(rest, ROTATE_SEC), onEnd);
        }, onEnd);
    }

    /// <summary>Starts a walk of a fixed speed, with the given seconds to speed up and to slow down.</summary>
    public void Set(Transform transform, Vector3 destination, Quaternion rotation, float speedScale, float startSec,
        float finishSec, Action? onArrive, Action? onEnd)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speedScale);
        var settings = EventMacroSettings.Instance;
        var distance = Vector3.Distance(transform.LocalPosition, destination);
        var speed = speedScale * UsualSpeed;

        // While she speeds up or slows down, her average speed is half. On a short way, both phases are shortened.
        var fit = distance == 0 ? 0 : MathF.Min(1, distance / (speed / 2 * (startSec + finishSec)));
        var start = startSec * fit;
        var finish = finishSec * fit;
        var middle = MathF.Max(0, distance / speed - (start + finish) / 2);
        // The covered shares of the way when she has sped up, and when she begins to slow down.
        var atSpeed = speed / 2 * start / distance;
        var slowing = 1 - speed / 2 * finish / distance;
        var seconds = start + middle + finish;

        Face(transform, destination, settings.WALK_DETAIL_ROTATE_START, MathF.Min(seconds, ROTATE_SEC));
        Walk(transform, destination, seconds, Share, () =>
        {
            onArrive?.Invoke();
            LookAtTargetDirection(transform, rotation, settings.WALK_DETAIL_ROTATE_FINISH, ROTATE_SEC, onEnd);
        }, onEnd);

        float Share(float now)
        {
            if (now < start)
                return atSpeed * Eased(settings.WALK_DETAIL_START, now / start) * now / start;
            if (now < start + middle)
                return float.Lerp(atSpeed, slowing, Eased(settings.WALK_DETAIL, (now - start) / middle));
            var late = (now - start - middle) / finish;
            return float.Lerp(slowing, 1, float.Lerp(Eased(settings.WALK_DETAIL_FINISH, late), 1, late));
        }
    }

    public void LookAtTargetDirection(Transform transform, Quaternion rotation, EasingPattern pattern, float durationSec,
        Action? onEnd)
    {
        var start = transform.LocalRotation;
        rotate.Start(pattern, MathF.Max(durationSec, 0), Turn, onEnd);

        void Turn(float rate) =>
            transform.LocalRotation = rate >= 1 ? rotation : Quaternion.Slerp(start, rotation, MathF.Max(rate, 0));
    }

    /// <summary>
    /// Ends a walk where she is now. She doesn't arrive, but whoever waits for the end goes on. False if she was not walking.
    /// </summary>
    public bool Halt()
    {
        var halted = route;
        route = null;
        GroundSpeed = null;
        rotate.Interrupt();
        halted?.OnHalt?.Invoke();
        return halted is not null;
    }

    public void Update()
    {
        rotate.Update(Time.Delta);
        Advance(Time.Delta);
    }

    static float Eased(EasingPattern pattern, float share) => RawEasing.GetEasingFunc(pattern)(share, 1, 0, 1);

    // The turn is horizontal even on a slope. If there is no way to go, her direction stays.
    void Face(Transform transform, Vector3 destination, EasingPattern pattern, float durationSec)
    {
        var ahead = (destination - transform.LocalPosition) with { Y = 0 };
        var rotation = ahead.LengthSquared() < 1e-6f ? transform.LocalRotation : Angles.Look(ahead, Vector3.UnitY);
        LookAtTargetDirection(transform, rotation, pattern, durationSec, null);
    }

    void Walk(Transform transform, Vector3 destination, float seconds, Func<float, float> share, Action onArrive,
        Action? onHalt)
    {
        route = new(transform, transform.LocalPosition, destination, seconds, share, onArrive, onHalt);
        time = 0;
        Advance(0);
    }

    void Advance(float seconds)
    {
        if (route is not { } walked)
            return;
        time += seconds;
        if (time < walked.Seconds)
        {
            var position = Vector3.Lerp(walked.From, walked.To, walked.Share(time));
            GroundSpeed = seconds > 0 ? Vector3.Distance(position, walked.Walker.LocalPosition) / seconds : 0;
            walked.Walker.LocalPosition = position;
            return;
        }
        walked.Walker.LocalPosition = walked.To;
        route = null;
        GroundSpeed = null;
        walked.OnArrive();
    }

    /// <param name="Share">The covered share of the way after a number of seconds.</param>
    sealed record Route(Transform Walker, Vector3 From, Vector3 To, float Seconds, Func<float, float> Share, Action OnArrive,
        Action? OnHalt);
}
