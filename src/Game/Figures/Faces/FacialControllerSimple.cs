using Nerith.Scenario;

namespace Nerith.Motion;

/// <summary>
/// The face of a figure that a <see cref="SimpleAnimatorController"/> moves. Until it is given clips, it only has her
/// blink and speak, and does not change her expression.
/// </summary>
public sealed class FacialControllerSimple : FacialControllerBase
{
    /// <summary>The ids that stand for the clips of <see cref="SetFace"/>.</summary>
    public const int EYE_MOTION_ID = 55, MOUTH_MOTION_ID = 56;

    SimpleAnimatorController? controller;
    BaseAnimationClips? baseClips;
    AnimationClip? eyeClip;

    public AnimationClip? MouthClip { get; private set; }

    public override TextEscapementer? TextEscapementer => controller?.TextEscapementer?.Invoke();

    protected override bool IsUpdate => controller is not null;

    // The automatic mouth finds out by itself whether there is anything to say.
    protected override bool IsKuchiMakase => KuchiMakase is not null;

    public void Initialize(Animator target, SimpleAnimatorController owner, BaseAnimationClips? clips = null)
    {
        Animator = target;
        controller = owner;
        baseClips = clips;
        SetFace(clips?.ExpressionDefault, clips?.ExpressionDefault);
    }

    /// <summary>Changes the clips of eyes and mouth. Null leaves them as they are.</summary>
    public void SetFace(AnimationClip? eye, AnimationClip? mouth)
    {
        if (eye is not null && eye != eyeClip)
        {
            eyeClip = eye;
            Eye = EYE_MOTION_ID;
        }
        if (mouth is not null && mouth != MouthClip)
        {
            MouthClip = mouth;
            Mouth = MOUTH_MOTION_ID;
        }
    }

    public override void Say(int mouthId)
    {
        if (baseClips?.VowelOf(mouthId) is { } clip)
            Face?.Express(clip.Expression, FacePart.Mouth);
        else
            base.Say(mouthId);
    }

    protected override void Show(int facialId, AnimatorLayer layer)
    {
        var clip = facialId switch
        {
            EYE_MOTION_ID => eyeClip,
            MOUTH_MOTION_ID => MouthClip,
            EYE_ID_CLOSEEye_DOWN => baseClips?.CloseEyeDown,
            _ => baseClips?.ExpressionDefault
        };
        if (clip is not null)
            controller!.Play((int)layer, clip);
    }

    /// <summary>An animator that was switched off starts from its first states, which have other clips.</summary>
    protected override void OnEnable()
    {
        if (eyeClip is not null)
            Eye = EYE_MOTION_ID;
        if (MouthClip is not null)
            Mouth = MOUTH_MOTION_ID;
    }

    /// <summary>A character's own clips for calm, speech and closed eyes. Those left out are the figure's usual ones.</summary>
    public sealed record BaseAnimationClips(
        AnimationClip? ExpressionDefault = null, AnimationClip? A = null, AnimationClip? I = null, AnimationClip? U = null,
        AnimationClip? E = null, AnimationClip? O = null, AnimationClip? CloseEyeDown = null)
    {
        public AnimationClip? VowelOf(int mouthId) => mouthId switch
        {
            MOUTH_ID_A => A,
            MOUTH_ID_I => I,
            MOUTH_ID_U => U,
            MOUTH_ID_E => E,
            MOUTH_ID_O => O,
            _ => null
        };
    }
}
