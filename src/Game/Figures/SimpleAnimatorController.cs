using Nerith.Figures;

namespace Nerith.Motion;

/// <summary>
/// Plays any clip on a figure's body, eyes or mouth, without a state for each: a layer has two, and the new clip goes into the one
/// that is not playing. It stands on the node of the figure's animator.
/// </summary>
public sealed class SimpleAnimatorController : Component, IUpdate
{
    public const int LAYER_BODY = 0, LAYER_EYE = 1, LAYER_MOUTH = 2;

    const string BaseState = "ClipBase", BaseSlot = "BaseLayerClipBase", UsesBase = "use_clip_base", RepeatsBase = "repeat_clip_base";

    static readonly string[] states = ["Clip0", "Clip1"];

    static readonly string[][] slots =
        [["BaseLayerClip0", "BaseLayerClip1"], ["F_Head_UPClip0", "F_Head_UPClip1"], ["F_Head_DownClip0", "F_Head_DownClip1"]];

    readonly int[] stateIndex = new int[slots.Length];

    /// <summary>For a layer that plays a clip once, the seconds in which it returns to the one before.</summary>
    readonly float?[] returns = new float?[slots.Length];

    Animator animator = null!;
    FigureFace face = null!;
    Routine? rebasing;

    /// <summary>What her animator must be given back after another controller has led her.</summary>
    public AnimatorController? AnimatorOverride { get; private set; }

    public bool IsBlink => face.Blinks;

    /// <summary>Whether the body still plays the clip that it was given last.</summary>
    public bool IsPlayingBody => Playing(LAYER_BODY).Name == states[stateIndex[LAYER_BODY]];

    /// <summary>Takes over the animator of a <see cref="LiveFigure"/>, who stands idle from now on.</summary>
    public void Initialize(Animator target)
    {
        animator = target;
        face = target.Node.Get<FigureFace>()!;
        target.Controller = AnimatorOverride = target.Node.Above<LiveFigure>()!.SharedController.Override();
    }

    public void Play(int layer, AnimationClip? clip) => CrossFade(layer, clip, 0);

    /// <summary>Without a clip it goes back to the one before.</summary>
    public void CrossFade(int layer, AnimationClip? clip, float seconds)
    {
        if (layer >= slots.Length)
            return;
        returns[layer] = null;
        stateIndex[layer] ^= 1;
        Show(layer, clip, seconds);
    }

    /// <summary>Plays a clip once and returns to the one before, also when it cuts another such clip short.</summary>
    public void CrossFadeOnce(int layer, AnimationClip? clip, float seconds, float returnSeconds)
    {
        if (layer >= slots.Length)
            return;
        if (returns[layer] is null)
            stateIndex[layer] ^= 1;
        returns[layer] = returnSeconds;
        Show(layer, clip, seconds);
        if (layer == LAYER_BODY)
            HoldBody();
    }

    /// <summary>Sets the clip that follows every clip of the body that does not loop.</summary>
    public void SetBodyBaseAnim(AnimationClip? clip)
    {
        if (clip is null)
            return;
        rebasing?.Stop();
        rebasing = Run(Rebase(clip));
    }

    /// <summary>Cuts to a moment of the base clip.</summary>
    public void PlayBase(float normalizedTime) => animator.Play(BaseState, LAYER_BODY, normalizedTime);

    /// <summary>Keeps the body in the last pose of the clip that it plays now.</summary>
    public void HoldBody() => animator.SetBool(UsesBase, false);

    /// <summary>Without a clip of its own the mouth takes that of the eyes.</summary>
    public void SetFace(AnimationClip? eye, AnimationClip? mouth)
    {
        SetEye(eye);
        if ((mouth ?? eye) is { } clip)
            Play(LAYER_MOUTH, clip);
    }

    public void SetEye(AnimationClip? eye)
    {
        if (eye is not null)
            Play(LAYER_EYE, eye);
    }

    /// <summary>Moves her mouth as if she spoke a text.</summary>
    public void SetText(string text) => NotBuilt.Yet("the mouth that follows a text");

    public void StopAutoMouth() => NotBuilt.Yet("the mouth that follows a text");

    public void SetBlink(bool blinks) => face.Blinks = blinks;

    public void Speed(float factor) => animator.Speed = factor;

    public void Update()
    {
        for (var layer = 0; layer < returns.Length; layer++)
            if (returns[layer] is { } seconds && Playing(layer).NormalizedTime >= 1 - seconds)
                CrossFade(layer, null, seconds);
    }

    StateInfo Playing(int layer) => animator.Next(layer) ?? animator.Current(layer);

    void Show(int layer, AnimationClip? clip, float seconds)
    {
        var slot = slots[layer][stateIndex[layer]];
        if (clip is not null)
            AnimatorOverride![slot] = clip;
        if (layer == LAYER_BODY)
            animator.SetBool(UsesBase, animator.ClipOf(slot) is { Loops: false });
        var isEmpty = layer == LAYER_BODY && animator.ClipOf(slot) is null;
        animator.CrossFade(isEmpty ? BaseState : states[stateIndex[layer]], seconds, layer);
    }

    IEnumerator<Wait> Rebase(AnimationClip clip)
    {
        // While she fades out of the old one, a change of it would be seen as a jerk.
        while (animator.Current().Name == BaseState && animator.Next() is not null)
            yield return Wait.Frame;
        AnimatorOverride![BaseSlot] = clip;
        animator.SetBool(RepeatsBase, animator.Resolve(clip) is { Loops: false });
    }
}
