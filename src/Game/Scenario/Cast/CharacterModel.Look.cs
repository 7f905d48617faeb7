using Nerith.Ebbet;

namespace Nerith.ADV;

// Turning characters towards something.
public sealed partial class CharacterModel
{
    /// <summary>Degrees up to which only head and neck turn. Beyond, the spine turns too.</summary>
    const float NeckReach = 70;

    /// <summary>
    /// Degrees up to which she looks into a camera without her spine, and by which that can turn then.
    /// </summary>
    const float EasyTurn = 56, FurthestTwist = 44;

    /// <summary>
    /// Seconds per degree of a look, and the share of the time by which each bone starts before the next.
    /// </summary>
    const float LookPace = 0.6f / 90, Stagger = 0.2f;

    /// <summary>Minimum seconds of a look. A faster one would look like a twitch.</summary>
    const float QuickestLook = 0.4f;

    public Transform? GetHeadTransform(string cid) =>
        Find(cid) is { } info ? info.Rig?.SK_Head.Transform ?? info.Face : null;

    public void Neck(string cid, EasingPattern pattern, float durationSec, Vector3 angles, Action? onEnd = null) =>
        With(cid, onEnd, info => Turn(info, info.Neck, pattern, durationSec, angles, onEnd));

    public void Head(string cid, EasingPattern pattern, float durationSec, Vector3 angles, Action? onEnd = null) =>
        With(cid, onEnd, info => Turn(info, info.Head, pattern, durationSec, angles, onEnd));

    public void Spine(string cid, EasingPattern pattern, float durationSec, Vector3 angles, Action? onEnd = null) =>
        With(cid, onEnd, info => Turn(info, info.Spine, pattern, durationSec, angles, onEnd));

    /// <summary>Moves the point at which the neck of her model aims.</summary>
    public void Neck(string cid, string direction, EasingPattern pattern, float durationSec, Action? onEnd = null)
    {
        if (Find(cid) is { Rig: { } rig } info)
            info.Neck.Set(rig.LookAtTarget, pattern, durationSec, direction, onEnd);
        else
            onEnd?.Invoke();
    }

    public void EyeLine(string cid, string direction, EasingPattern pattern, float durationSec, Action? onEnd = null) =>
        With(cid, onEnd, info =>
            info.EyeLine.Set(info.Rig?.Offset_F_L_EYE, info.Rig?.Offset_F_R_EYE, pattern, durationSec, direction, onEnd));

    /// <summary>Turns a character's whole body towards a target.</summary>
    public void LookAt(string cid, EasingPattern pattern, float durationSec, Transform? target, Action? onEnd = null) =>
        With(cid, onEnd, info =>
        {
            var turn = target is null ? 0 : DegreesTo(info, target);
            Move(cid, pattern, durationSec, GetPosition(cid),
                Angles.ToRotation(GetRotation(cid) + new Vector3(0, turn, 0)), onEnd);
        });

    /// <summary>
    /// Turns a character's eyes to a target at once, followed by head, neck and spine, one after the other.
    /// </summary>
    public IEnumerator<Wait> LookAt(string cid, Scenode? target, Action? onEnd = null)
    {
        if (Find(cid) is not { } info || target is null || target == info.Model)
        {
            onEnd?.Invoke();
            yield break;
        }
        var turn = DegreesTo(info, target.Transform);
        var angle = MathF.Abs(turn);
        var spine = MathF.CopySign(angle <= NeckReach ? 0 : MathF.Max(angle / 2, angle - NeckReach), turn);
        var head = (turn - spine) / 2;

        // The duration depends on how far her face still has to turn from its current direction.
        var turned = MathF.Abs(turn + info.Head.Angles.Y + info.Neck.Angles.X + info.Spine.Angles.X);
        var total = turned < 1 ? 0 : MathF.Max(turned * LookPace, QuickestLook);
        var span = total * Stagger;
        var seconds = total * (1 - 2 * Stagger);

        info.Gaze.Target = target.FindBelow("Face")?.Transform ?? target.Transform;
        info.Head.Set(EasingPattern.SineInOut, seconds, info.Head.EndAngles with { Y = -head });
        if (span > 0)
            yield return Wait.Seconds(span);
        info.Neck.Set(EasingPattern.SineInOut, seconds, info.Neck.EndAngles with { X = -head });
        if (span > 0)
            yield return Wait.Seconds(span);
        if (Find(cid) != info)
        {
            onEnd?.Invoke();
            yield break;
        }
        info.Spine.Set(EasingPattern.SineInOut, seconds, info.Spine.EndAngles with { X = -spine }, onEnd);
    }

    /// <summary>
    /// Has a character look into a camera: her eyes do, and head, neck and at last her spine turn as far as they can. A tilt of her head
    /// stays.
    /// </summary>
    public void LookInto(string cid, Transform camera, EasingPattern pattern, float durationSec) => With(cid, null, info =>
    {
        var turn = DegreesTo(info, camera);
        var spine = Math.Clamp(MathF.Abs(turn) - EasyTurn, 0, FurthestTwist) * MathF.Sign(turn);
        var head = Math.Clamp(turn - spine, -NeckReach, NeckReach) / 2;
        // Her eyes do the rest, also up and down: how high her face is depends on a pose that she may just be taking.
        info.Head.Set(pattern, durationSec, info.Head.EndAngles with { Y = -head });
        info.Neck.Set(pattern, durationSec, info.Neck.EndAngles with { X = -head });
        info.Spine.Set(pattern, durationSec, info.Spine.EndAngles with { X = -spine });
        info.Gaze.Target = camera;
    });

    /// <summary>Has who speaks in profile turn a little to the camera, where that is now.</summary>
    public void FaceCamera(Transform camera)
    {
        foreach (var info in ModelInfo.Values)
            info.Profile.Update(camera);
    }

    /// <summary>Degrees from a character's direction to a target, from -180 to 180; positive to her right.</summary>
    static float DegreesTo(CharaModelInfo info, Transform target)
    {
        var direction = info.Position.Transform.ToLocal(target.Position);
        return float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
    }

    static void Turn(CharaModelInfo info, CharaBone bone, EasingPattern pattern, float durationSec, Vector3 angles,
        Action? onEnd)
    {
        info.Gaze.Target = null;
        bone.Set(pattern, durationSec, angles, onEnd);
    }
}
