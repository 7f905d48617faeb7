using Nerith.Auralis;
using static Nerith.General.FacialDefine;

namespace Nerith.Motion;

/// <summary>
/// Stands between a visited heroine's animator and the game. The controller decides how she reacts and which line she says;
/// this draws the reaction, speaks the line, and moves her lips.
/// </summary>
public sealed class CommunicateAnimatorController : Component, IUpdate
{
    const float FixedTransitionDuration = 0.05f;

    /// <summary>The levels from which a heroine has more reactions.</summary>
    const int HeroineLVMiddleThreshold = 4, HeroineLVHighThreshold = 8;

    /// <summary>
    /// How fast the weight with which the heroine looks at the player changes, for each second. A difference below
    /// <c>LookStep</c> is made up at once.
    /// </summary>
    const float LookRate = 1, LookStep = 0.0005f;

    readonly SerialDisposable speech = new();
    AnimatorController? overrideController;
    AutoMouthState current;

    /// <summary>The animator's parameters. Some are used only inside its controller, such as <c>WaitTimer</c>.</summary>
    public enum Parameters
    {
        AutoMouth, BlinkTimer, BlinkAction, Heroine, HeroineLV, Reaction, ReactionLowNum, ReactionMiddleNum, ReactionHighNum,
        Reacting, LongWait, LookAtBlend, InteractMode, VoiceID, VoiceKind, WaitTimer
    }

    public enum Layer { BaseLayer, F_Head_UP, F_Head_Down }

    /// <summary>The two states of the mouth, which take turns so that each shape fades into the next.</summary>
    public enum AutoMouthState { Auto1, Auto2 }

    public int HeroineID { get; set; }

    /// <summary>Called with every line when the heroine begins it.</summary>
    public Action<string>? Spoken { get; set; }

    public bool AutoMouth { get => Get(Parameters.AutoMouth) != 0; set => Set(Parameters.AutoMouth, value ? 1 : 0); }

    public bool Reacting { get => Get(Parameters.Reacting) != 0; set => Set(Parameters.Reacting, value ? 1 : 0); }

    public int VoiceID { get => (int)Get(Parameters.VoiceID); set => Set(Parameters.VoiceID, value); }

    public SoundKinds SoundKind { get => (SoundKinds)Get(Parameters.VoiceKind); set => Set(Parameters.VoiceKind, (int)value); }

    public int Reaction { get => (int)Get(Parameters.Reaction); set => Set(Parameters.Reaction, value); }

    public int Heroine { get => (int)Get(Parameters.Heroine); set => Set(Parameters.Heroine, value); }

    public int HeroineLV { get => (int)Get(Parameters.HeroineLV); set => Set(Parameters.HeroineLV, value); }

    /// <summary>How many reactions the heroine has at her level.</summary>
    public int ReactionNum { get => (int)Get(ReactionCount); set => Set(ReactionCount, value); }

    public float LookAtBlend { get => Get(Parameters.LookAtBlend, otherwise: 1); set => Set(Parameters.LookAtBlend, value); }

    /// <summary>How far the heroine's head follows what she looks at.</summary>
    public float PropertiesLookAtWeight { get => figure?.HeadShare ?? 1; set => figure?.HeadShare = value; }

    Animator? animator { get => field.Alive(); set; }

    Figures.LiveFigure? figure => animator?.Node.Above<Figures.LiveFigure>();

    bool isActive => animator is not null && overrideController is not null;

    Parameters ReactionCount => HeroineLV switch
    {
        < HeroineLVMiddleThreshold => Parameters.ReactionLowNum,
        < HeroineLVHighThreshold => Parameters.ReactionMiddleNum,
        _ => Parameters.ReactionHighNum
    };

    public void SetAnimator(Animator target)
    {
        if (target != animator)
            RemoveAnimator();
        animator = target;
    }

    public void SetAnimatorController(AnimatorController controller)
    {
        if (animator is not { } led)
            return;
        overrideController = controller.Override();
        overrideController["idle"] = figure?.IdleClip(Figures.IdlePlace.Visit);
        led.Controller = overrideController;
        Heroine = HeroineID;
        HeroineLV = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(HeroineID)?.Level ?? 1;
    }

    public void RemoveAnimator()
    {
        speech.Disposable = null;
        animator = null;
        overrideController = null;
    }

    /// <summary>Starts one of the heroine's reactions at random, unless one is running already.</summary>
    public void Touch() => Reaction = Chance.Game.Range(1, Math.Max(ReactionNum, 1) + 1);

    public void Update()
    {
        if (!isActive)
            return;
        if (!AutoMouth && VoiceID > 0)
            Speak();
        var missing = LookAtBlend - PropertiesLookAtWeight;
        if (missing == 0)
            return;
        var share = MathF.Abs(missing) <= LookStep ? 1 : MathF.Min(LookRate * Time.Delta / MathF.Abs(missing), 1);
        PropertiesLookAtWeight += missing * share;
    }

    protected override void OnDestroy() => speech.Dispose();

    void Speak()
    {
        if (SoundUtility.GetKindSounds(SoundKind)?.FirstOrDefault(row => row.Id == VoiceID) is not { } line)
        {
            VoiceID = 0;
            return;
        }
        SoundManager.Instance.VoicePlayer.Stop();
        var sound = SoundUtility.PlayVoice(line);
        AutoMouth = true;
        Spoken?.Invoke(line.Name);
        speech.Disposable = new AutoMouthObservable(new(animator, (int)Layer.F_Head_Down, line.Name, sound))
            .Subscribe(ExecuteAutoMouth, _ => CompleteAutoMouth());
    }

    void ExecuteAutoMouth(eFacialTags shape) => Run(FacialManager.Instance.LoadAnimationClip(HeroineID, shape, ChangeAutoMouth));

    void ChangeAutoMouth(AnimationClip? clip)
    {
        if (clip is null || !isActive)
            return;
        var state = $"{SetState()}";
        overrideController![state] = clip;
        animator!.CrossFade(state, FixedTransitionDuration, (int)Layer.F_Head_Down);
    }

    AutoMouthState SetState() => current = current == AutoMouthState.Auto1 ? AutoMouthState.Auto2 : AutoMouthState.Auto1;

    /// <summary>Ends the line, after which the animator may choose another.</summary>
    void CompleteAutoMouth()
    {
        AutoMouth = false;
        VoiceID = 0;
    }

    float Get(Parameters parameter, float otherwise = 0) => animator?.GetFloat($"{parameter}") ?? otherwise;

    void Set(Parameters parameter, float value) => animator?.SetFloat($"{parameter}", value);
}
