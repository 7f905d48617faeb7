using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>
/// Turns a character towards a place, takes her there, and turns her to face as she shall. A walk that another replaces
/// never tells of its end.
/// </summary>
public sealed class CharaWalkMove
{
    public const string WALK_MOTION = "歩く", RUN_MOTION = "走る";

    /// <summary>Metres a second from which she runs; seconds that each turn takes.</summary>
    public const float RUN_THRESHOLD = 1.4f, ROTATE_SEC = 0.25f;

    /// <summary>Metres a second at a speed scale of 1, and the scale above which she runs.</summary>
    const float UsualSpeed = 1.3f, RunScale = 3;

    readonly EasingSlot rotate = new();
    Way? way;
    float time;

    /// <summary>Metres a second in this frame; none while she is not on her way.</summary>
    public float? GroundSpeed { get; private set; }

    public static string GetWalkPose(float distance, float seconds) =>
        seconds <= 0.01f || distance / seconds >= RUN_THRESHOLD ? RUN_MOTION : WALK_MOTION;

    public static string GetWalkPose(float speedScale) => speedScale > RunScale ? RUN_MOTION : WALK_MOTION;

    /// <summary>A walk that gathers and loses speed evenly. The two turns are taken out of its time.</summary>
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
        });
    }

    /// <summary>A walk at a speed, with so many seconds to reach it and to come to rest.</summary>
    public void Set(Transform transform, Vector3 destination, Quaternion rotation, float speedScale, float startSec,
        float finishSec,
        Action? onArrive, Action? onEnd)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speedScale);
        var settings = EventMacroSettings.Instance;
        var distance = Vector3.Distance(transform.LocalPosition, destination);
        var speed = speedScale * UsualSpeed;

        // While she gathers or loses speed she goes half as fast. On a short way, both take less time.
        var fit = distance == 0 ? 0 : MathF.Min(1, distance / (speed / 2 * (startSec + finishSec)));
        var (start, finish) = (startSec * fit, finishSec * fit);
        var middle = MathF.Max(0, distance / speed - (start + finish) / 2);
        var (atSpeed, slowing) = (speed / 2 * start / distance, 1 - speed / 2 * finish / distance);
        var seconds = start + middle + finish;

        Face(transform, destination, settings.WALK_DETAIL_ROTATE_START, MathF.Min(seconds, ROTATE_SEC));
        Walk(transform, destination, seconds, Share, () =>
        {
            onArrive?.Invoke();
            LookAtTargetDirection(transform, rotation, settings.WALK_DETAIL_ROTATE_FINISH, ROTATE_SEC, onEnd);
        });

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
        rotate.Start(pattern, MathF.Max(durationSec, 0),
            rate => transform.LocalRotation = rate >= 1 ? rotation : Quaternion.Slerp(start, rotation, MathF.Max(rate, 0)), onEnd);
    }

    public void Update()
    {
        rotate.Update(Time.Delta);
        Advance(Time.Delta);
    }

    static float Eased(EasingPattern pattern, float share) => RawEasing.GetEasingFunc(pattern)(share, 1, 0, 1);

    // She stays upright on a slope, and keeps her direction where there is no way to go.
    void Face(Transform transform, Vector3 destination, EasingPattern pattern, float durationSec)
    {
        var ahead = (destination - transform.LocalPosition) with { Y = 0 };
        var rotation = ahead.LengthSquared() < 1e-6f ? transform.LocalRotation : Angles.Look(ahead, Vector3.UnitY);
        LookAtTargetDirection(transform, rotation, pattern, durationSec, null);
    }

    void Walk(Transform transform, Vector3 destination, float seconds, Func<float, float> share, Action onArrive)
    {
        way = new(transform, transform.LocalPosition, destination, seconds, share, onArrive);
        time = 0;
        Advance(0);
    }

    void Advance(float seconds)
    {
        if (way is not { } walked)
            return;
        time += seconds;
        if (time < walked.Seconds)
        {
            var place = Vector3.Lerp(walked.From, walked.To, walked.Share(time));
            GroundSpeed = seconds > 0 ? Vector3.Distance(place, walked.Walker.LocalPosition) / seconds : 0;
            walked.Walker.LocalPosition = place;
            return;
        }
        walked.Walker.LocalPosition = walked.To;
        way = null;
        GroundSpeed = null;
        walked.OnArrive();
    }

    /// <param name="Share">How much of it lies behind her at a time.</param>
    sealed record Way(Transform Walker, Vector3 From, Vector3 To, float Seconds, Func<float, float> Share, Action OnArrive);
}
