namespace Nerith.Motion;

/// <summary>Moves the face of a figure whose body follows the animator controller of a scene.</summary>
public sealed class HomeAnimatorController : SimpleAnimatorController
{
    public override void Initialize(Animator target, FacialControllerSimple.BaseAnimationClips? clips = null) =>
        AddFace(target, clips);

    /// <summary>Ignores clips for the body, which the scene's controller moves.</summary>
    protected override void Show(int layer, AnimationClip? clip, float seconds)
    {
        if (layer != LAYER_BODY && clip is not null)
            TargetAnimator.Node.Get<FigureFace>()?.Express(clip.Expression, layer == LAYER_EYE ? FacePart.Eyes : FacePart.Mouth);
    }
}
