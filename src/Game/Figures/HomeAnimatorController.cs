namespace Nerith.Motion;

/// <summary>Gives lips, blinks and faces to a figure whose body a scene's own controller goes on leading.</summary>
public sealed class HomeAnimatorController : SimpleAnimatorController
{
    public override void Initialize(Animator target, FacialControllerSimple.BaseAnimationClips? clips = null) =>
        AddFace(target, clips);

    /// <summary>Clips for the body are passed over: the scene's controller says what she does.</summary>
    protected override void Show(int layer, AnimationClip? clip, float seconds)
    {
        if (layer != LAYER_BODY && clip is not null)
            TargetAnimator.Node.Get<FigureFace>()?.Express(clip.Expression, layer == LAYER_EYE ? FacePart.Eyes : FacePart.Mouth);
    }
}
