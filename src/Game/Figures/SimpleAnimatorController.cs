using Nerith.Figures;
using Nerith.Scenario;

namespace Nerith.Motion;

/// <summary>
/// Plays any clip on a figure's body, eyes or mouth, without a state for each: a layer has two, and the new clip goes
/// into the one that is not playing. Put it on the node of the figure's animator. It also changes her face and has her
/// speak.
/// </summary>
public class SimpleAnimatorController : Component, IUpdate
{
    public const int LAYER_BODY = 0, LAYER_EYE = 1, LAYER_MOUTH = 2;

    const string SharedAddress = "Assets/AssetBundle/Graphics/Motions/SimpleAnimatorController.controller";
    const string BaseState = "ClipBase", BaseSlot = "BaseLayerClipBase";
    const string UsesBase = "use_clip_base", RepeatsBase = "repeat_clip_base";

    static readonly string[] states = ["Clip0", "Clip1"];

    static readonly string[][] slots =
        [["BaseLayerClip0", "BaseLayerClip1"], ["F_Head_UPClip0", "F_Head_UPClip1"], ["F_Head_DownClip0", "F_Head_DownClip1"]];

    const float GripSeconds = 0.3f;

    /// <summary>Seconds that hips need for a metre: nobody sits down, kneels or gets up as fast as a hand is raised.</summary>
    const float HipSeconds = 2.4f;

    /// <summary>The layers of the arms; their clips are named after them.</summary>
    static readonly string[] armLayers = ["HeldLeft", "HeldRight"];

    readonly int[] stateIndex = new int[slots.Length];

    /// <summary>What the left and the right arm hold.</summary>
    readonly HeldThing?[] held = new HeldThing?[armLayers.Length];

    /// <summary>The share by which what an arm holds decides how it moves.</summary>
    readonly float[] grips = new float[armLayers.Length];

    /// <summary>For a layer that plays a clip once, the seconds in which it returns to the one before.</summary>
    readonly float?[] returns = new float?[slots.Length];

    StillArms? stillArms;
    StillLegs? stillLegs;
    FacialControllerSimple facialController = null!;
    EventMacroAutoMouth autoMouth = null!;
    AnimatorController? simpleController;
    AnimationClip? nextBase;

    /// <summary>Whether the body has taken a pose without being seen on its way.</summary>
    bool isAtOnce;

    /// <summary>The controller to give back to the figure's animator after another one has been used.</summary>
    public AnimatorController? AnimatorOverride { get; private set; }

    /// <summary>Returns the text that is being revealed while this figure speaks, otherwise null.</summary>
    public Func<TextEscapementer?>? TextEscapementer { get; set; }

    public bool IsBlink => facialController.Blink;

    public bool IsAutoMouth => autoMouth.IsTalking;

    /// <summary>The clip that the body plays or fades into.</summary>
    public AnimationClip? BodyClip =>
        TargetAnimator.ClipOf(IsPlayingBody ? slots[LAYER_BODY][stateIndex[LAYER_BODY]] : BaseSlot);

    /// <summary>Whether the body still plays the clip that it was given last.</summary>
    public bool IsPlayingBody => Playing(LAYER_BODY).Name == states[stateIndex[LAYER_BODY]];

    protected Animator TargetAnimator { get; private set; } = null!;

    /// <summary>Loads the shared states. Only models that are not a <see cref="LiveFigure"/> need this first.</summary>
    public IEnumerator<Wait> LoadAnimatorController()
    {
        if (Node.Above<LiveFigure>() is null && simpleController is null)
            yield return Wait.For(ResourceLoader.LoadFor<AnimatorController>(this, SharedAddress)
                .Do(loaded => simpleController = loaded));
    }

    /// <summary>Takes over an animator, whose figure stands idle from now on.</summary>
    public virtual void Initialize(Animator target, FacialControllerSimple.BaseAnimationClips? clips = null)
    {
        var shared = simpleController ?? target.Node.Above<LiveFigure>()?.SharedController
            ?? throw new InvalidOperationException(
                $"{target} does not belong to a figure; run {nameof(LoadAnimatorController)} first.");
        target.Controller = AnimatorOverride = shared.Override();
        stillArms = new(target);
        stillLegs = new(target);
        AddFace(target, clips);
    }

    public void Play(int layer, AnimationClip? clip) => CrossFade(layer, clip, 0);

    /// <summary>
    /// Fades into a clip, or without one back to the clip before. A body that has far to go takes longer than it is
    /// given.
    /// </summary>
    public void CrossFade(int layer, AnimationClip? clip, float seconds)
    {
        if (layer >= slots.Length)
            return;
        if (layer == LAYER_BODY && seconds > 0 && clip is not null)
            seconds = Math.Max(seconds, WayTo(clip) * HipSeconds);
        returns[layer] = null;
        stateIndex[layer] ^= 1;
        isAtOnce |= layer == LAYER_BODY && seconds == 0;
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
        if (clip is not null && AnimatorOverride is not null)
            nextBase = clip;
        Rebase();
    }

    /// <summary>Jumps to a moment of the base clip, given as a share of its length.</summary>
    public void PlayBase(float normalizedTime) => TargetAnimator.Play(BaseState, LAYER_BODY, normalizedTime);

    /// <summary>Keeps the body in the last pose of the clip that it plays now.</summary>
    public void HoldBody() => TargetAnimator.SetBool(UsesBase, false);

    /// <summary>
    /// Ends the figure's speech and changes its expression. Without a clip for the mouth, the clip for the eyes changes both.
    /// </summary>
    public void SetFace(AnimationClip? eye, AnimationClip? mouth)
    {
        StopAutoMouth();
        facialController.SetFace(eye, mouth ?? eye);
    }

    public void SetEye(AnimationClip? eye) => facialController.SetFace(eye, null);

    /// <summary>Moves the mouth as if the figure spoke a text.</summary>
    public void SetText(string? text) => autoMouth.SetText(text);

    /// <summary>Has the mouth move for as long as a voice plays.</summary>
    public void SetSound(iSound? voice) => autoMouth.SetVoice(voice);

    public void StopAutoMouth() => autoMouth.Stop();

    public void SetBlink(bool blinks) => facialController.Blink = blinks;

    public void Speed(float factor) => TargetAnimator.Speed = factor;

    /// <summary>
    /// Keeps an arm in the pose that a thing needs, whatever the body does, until <see cref="LetGo"/>. Motions that are made for
    /// the thing move this arm themselves.
    /// </summary>
    public void Hold(HeldThing thing)
    {
        if (!TargetAnimator.OwnClips!.TryGetValue(thing.Pose, out var pose))
            throw new ArgumentException($"{TargetAnimator} has no clip \"{thing.Pose}\" to hold {thing.Node} in.");
        for (var arm = 0; arm < held.Length; arm++)
            if (thing.Takes(arm))
            {
                held[arm] = thing;
                AnimatorOverride![$"{armLayers[arm]}Clip"] = pose;
                SetGrip(arm, GripOf(arm));
            }
    }

    /// <summary>Lets the arms that hold a thing move with the body again.</summary>
    public void LetGo(HeldThing thing)
    {
        for (var arm = 0; arm < held.Length; arm++)
            if (held[arm] == thing)
                held[arm] = null;
    }

    public void Update()
    {
        Rebase();
        for (var layer = 0; layer < returns.Length; layer++)
            if (returns[layer] is { } seconds && Playing(layer).NormalizedTime >= 1 - seconds)
                CrossFade(layer, null, seconds);
        KeepStill();
        var step = Time.Delta / GripSeconds;
        for (var arm = 0; arm < held.Length; arm++)
            if (grips[arm] != GripOf(arm))
                SetGrip(arm, Math.Clamp(GripOf(arm), grips[arm] - step, grips[arm] + step));
    }

    /// <summary>Connects the figure's face and mouth, which it shares with other controllers of the same figure.</summary>
    protected void AddFace(Animator target, FacialControllerSimple.BaseAnimationClips? clips)
    {
        TargetAnimator = target;
        autoMouth = target.Node.GetOrAdd<EventMacroAutoMouth>();
        facialController = target.Node.GetOrAdd<FacialControllerSimple>();
        facialController.KuchiMakase = autoMouth;
        facialController.Initialize(target, this, clips);
    }

    protected virtual void Show(int layer, AnimationClip? clip, float seconds)
    {
        var slot = slots[layer][stateIndex[layer]];
        if (clip is not null)
            AnimatorOverride![slot] = clip;
        if (layer == LAYER_BODY)
            TargetAnimator.SetBool(UsesBase, TargetAnimator.ClipOf(slot) is { Loops: false });
        var isEmpty = layer == LAYER_BODY && TargetAnimator.ClipOf(slot) is null;
        TargetAnimator.CrossFade(isEmpty ? BaseState : states[stateIndex[layer]], seconds, layer);
    }

    /// <summary>Keeps those limbs in the figure's posture that what she does leaves alone.</summary>
    void KeepStill()
    {
        if (stillArms is null || stillLegs is null)
            return;
        var posture = TargetAnimator.ClipOf(BaseSlot);
        var acted = IsPlayingBody ? BodyClip : null;
        var isSettled = stillLegs.Update(acted, posture, isAtOnce);
        isAtOnce = false;
        // While the body returns to its posture, the arms wait there.
        if (IsPlayingBody || TargetAnimator.Next() is null)
            stillArms.Update(acted, posture, acted?.Moment(Playing(LAYER_BODY).NormalizedTime * acted.Length) ?? 0, isSettled);
    }

    /// <summary>Metres that the hips travel from what the body plays to another clip, each as it begins.</summary>
    float WayTo(AnimationClip clip)
    {
        const string Hips = "SK_Hips";
        return BodyClip?.PlaceOf(Hips) is { } from && TargetAnimator.Resolve(clip)?.PlaceOf(Hips) is { } to
            ? Vector3.Distance(from, to)
            : 0;
    }

    float GripOf(int arm) => held[arm] is { } thing && !thing.IsUsedIn(BodyClip) ? 1 : 0;

    void SetGrip(int arm, float share)
    {
        grips[arm] = share;
        TargetAnimator.SetLayerWeight(TargetAnimator.LayerIndex(armLayers[arm]), share);
    }

    StateInfo Playing(int layer) => TargetAnimator.Next(layer) ?? TargetAnimator.Current(layer);

    void Rebase()
    {
        // While the figure fades out of the old clip, exchanging it would be seen as a jerk.
        if (nextBase is null || TargetAnimator.Current().Name == BaseState && TargetAnimator.Next() is not null)
            return;
        AnimatorOverride![BaseSlot] = nextBase;
        TargetAnimator.SetBool(RepeatsBase, TargetAnimator.Resolve(nextBase) is { Loops: false });
        nextBase = null;
    }
}
