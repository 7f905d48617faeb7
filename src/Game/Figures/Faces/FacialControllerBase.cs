using Nerith.Scenario;
using static Nerith.Motion.FacialControllerBase.AnimatorLayer;

namespace Nerith.Motion;

/// <summary>
/// Decides in every frame what a figure's <see cref="FigureFace"/> shows. Her eyes change with a blink, she blinks now
/// and then while nobody talks, and an automatic mouth moves her lips while she talks. Faces are ids of the facial status
/// table.
/// </summary>
public abstract class FacialControllerBase : Component, IUpdate
{
    public enum AnimatorLayer { ANIMATION_LAYER_BODY, ANIMATION_LAYER_EYE, ANIMATION_LAYER_MOUTH }

    public const int MOUTH_ID_A = 2, MOUTH_ID_I = 3, MOUTH_ID_U = 4, MOUTH_ID_E = 5, MOUTH_ID_O = 6;

    public const int MOUTH_ID_EXPRESSION_DEFAULT = 54, MOUTH_ID_EXPRESSION_SMILE = 55, MOUTH_ID_EXPRESSION_ANGER = 56,
        MOUTH_ID_EXPRESSION_SHOUTING = 64, MOUTH_ID_EXPRESSION_RALLY = 72, MOUTH_ID_EXPRESSION_JOY = 74;

    public const int EYE_ID_CLOSEEye_DOWN = 76;

    // The game's own random numbers must not depend on who is in the picture.
    readonly Chance chance = new(Random.Shared.Next());
    bool isUpdateEye, wasHandled;
    float blinkSpan;

    public Animator? Animator
    {
        get => field.Alive();
        set
        {
            Face?.Blinks = true;
            field = value;
            Face = value?.Node.Get<FigureFace>();
        }
    }

    [Authored] public KuchiMakaseBase? KuchiMakase { get; set; }

    /// <summary>The figure's name as talk texts give it for the speaker.</summary>
    public string CharacterName { get; set; } = "";

    /// <summary>What the names of the figure's facial states begin with.</summary>
    public string Prefix => ScenarioUtility.GetPcPrefix(CharacterName) ?? CharacterName;

    public int Eye
    {
        get;
        set
        {
            field = value;
            isUpdateEye = true;
        }
    } = MOUTH_ID_EXPRESSION_DEFAULT;

    public int Mouth
    {
        get;
        set
        {
            field = value;
            IsUpdateMouth = true;
        }
    } = MOUTH_ID_EXPRESSION_DEFAULT;

    /// <summary>Whether <see cref="Mouth"/> has yet to be shown.</summary>
    public bool IsUpdateMouth { get; set; }

    /// <summary>Keeps the lips still even while the figure talks.</summary>
    public bool MouthFreeze { get; set; }

    /// <summary>How far the mouth opens for speech, from 0 to 1.</summary>
    public float Loudness { get; set; } = 1;

    public bool Blink { get; set; } = true;

    /// <summary>Lets the figure blink even while somebody talks.</summary>
    public bool Emotional { get; set; }

    /// <summary>Seconds between blinks, and the share by which they vary.</summary>
    public float Span { get; set; } = 5;
    public float RandamRateOfSpan { get; set; } = 0.1f;

    public float SpanMin => Span * (1 - RandamRateOfSpan);
    public float SpanMax => Span * (1 + RandamRateOfSpan);

    /// <summary>The text that is being revealed, if the figure may be its speaker.</summary>
    public abstract TextEscapementer? TextEscapementer { get; }

    /// <summary>The figure's face; null for a model without one, such as a monster.</summary>
    protected FigureFace? Face { get => field.Alive(); private set; }

    protected abstract bool IsUpdate { get; }

    protected virtual bool IsKuchiMakase =>
        KuchiMakase is not null && TextEscapementer?.AmISpeamking(CharacterName) == true;

    protected virtual bool IsKuchiMakaseChat => false;

    public void SetBlinkSpan() => blinkSpan = chance.Range(SpanMin, SpanMax);

    /// <summary>
    /// Sets how far the mouth opens for a vowel. The other layers have no weight, so a call for them does nothing.
    /// </summary>
    public void SetLayerWeight(AnimatorLayer layer, float weight)
    {
        if (layer == ANIMATION_LAYER_MOUTH)
            Face?.Loudness = weight;
    }

    /// <summary>Shows a facial state on eyes or mouth. The face goes softly from one to the next by itself.</summary>
    public void PlayInFixedTime(string stateName, AnimatorLayer layer)
    {
        if (FaceClips.Find(stateName) is { } clip)
            Face?.Express(clip.Expression, layer == ANIMATION_LAYER_EYE ? FacePart.Eyes : FacePart.Mouth);
    }

    /// <summary>Forms a vowel over the expression; any other id closes the lips.</summary>
    public virtual void Say(int mouthId) =>
        Face?.Says = mouthId is >= MOUTH_ID_A and <= MOUTH_ID_O ? Vowel.A + (mouthId - MOUTH_ID_A) : Vowel.N;

    /// <summary>Ends speech, and shows <see cref="Mouth"/>.</summary>
    public void UpdateMouth()
    {
        IsUpdateMouth = false;
        Face?.Says = Vowel.Closed;
        SetLayerWeight(ANIMATION_LAYER_MOUTH, 1);
        Show(Mouth, ANIMATION_LAYER_MOUTH);
    }

    public void Update()
    {
        if (Animator is not { Node.ActiveInHierarchy: true } || Face is not { } face)
            return;
        face.Blinks = !IsUpdate;
        if (!IsUpdate)
            return;
        var isTalk = TextEscapementer is { IsWorking: true } || KuchiMakaseBase.IsVoicePlaying;
        UpdateBlink(Blink && (Emotional || !isTalk));
        if (isUpdateEye)
            UpdateEye();
        var isHandled = IsKuchiMakase ? UpdateKuchiMakase() : IsKuchiMakaseChat && UpdateKuchiMakaseChat();
        // The automatic mouth may have ended with open lips.
        if (!isHandled && (IsUpdateMouth || wasHandled))
            UpdateMouth();
        wasHandled = isHandled;
    }

    protected virtual void Show(int facialId, AnimatorLayer layer) =>
        PlayInFixedTime(ScenarioUtility.GetFacialStatus(Prefix, facialId), layer);

    /// <summary>Moves the mouth automatically. False if it has nothing to say, so that the expression may show.</summary>
    protected virtual bool UpdateKuchiMakase() => KuchiMakase!.Update_(this);

    protected virtual bool UpdateKuchiMakaseChat() => false;

    protected override void OnStart()
    {
        KuchiMakase ??= Node.Get<KuchiMakaseBase>();
        // Figures that appear together must not blink together.
        blinkSpan = chance.Range(SpanMin / 4, SpanMax);
    }

    protected override void OnDisable() => Face?.Blinks = true;

    // The time also passes while the figure may not blink, so that it blinks as soon as the talk is over.
    void UpdateBlink(bool isAllowed)
    {
        blinkSpan -= Time.Delta * Animator!.Speed;
        if (blinkSpan > 0 || !isAllowed)
            return;
        Face!.BlinkNow();
        SetBlinkSpan();
    }

    void UpdateEye()
    {
        isUpdateEye = false;
        if (Blink)
            Face!.BlinkNow();
        Show(Eye, ANIMATION_LAYER_EYE);
        SetBlinkSpan();
    }
}
