using Nerith.Auralis;
using Nerith.Scenario;
using static Nerith.Motion.FacialControllerBase.AnimatorLayer;

namespace Nerith.Motion;

/// <summary>An automatic mouth: it forms the vowels of a text while that is revealed, or while its voice is heard.</summary>
public class KuchiMakaseBase : Component
{
    /// <summary>Seconds from one vowel to the next.</summary>
    public const float AnimationFlame = 0.084f;

    const float VoicedWeight = 0.70710677f, UnspokenWeight = 0.5f;

    /// <summary>Stands for a mouth that closes.</summary>
    const char FullStop = '。';

    float time;
    int spoken;

    public static bool IsVoicePlaying => SoundManager.Instance.VoicePlayer.IsPlaying();

    /// <summary>The mouth id that was formed last.</summary>
    protected int LastVowel { get; private set; }

    /// <summary>Moves the mouth for this frame. False if there is nothing to say, so that the expression may show.</summary>
    public virtual bool Update_(FacialControllerBase controller)
    {
        if (controller.MouthFreeze || controller.TextEscapementer is not { } text)
        {
            controller.UpdateMouth();
            controller.SetLayerWeight(ANIMATION_LAYER_MOUTH, controller.MouthFreeze ? controller.Loudness : UnspokenWeight);
            return true;
        }
        var isVoiced = IsVoicePlaying;
        if (!isVoiced && !text.IsWorking)
        {
            spoken = LastVowel = 0;
            return false;
        }
        controller.SetLayerWeight(ANIMATION_LAYER_MOUTH, isVoiced ? VoicedWeight : controller.Loudness);
        time += Time.Delta;
        if (time >= AnimationFlame && Shape(controller, isVoiced ? NextRead(text.RubiedText) : text.LastChar))
            time = 0;
        return true;
    }

    public virtual void ResetChat() { }

    /// <summary>Speaks a text that is not shown. True while there is more of it.</summary>
    public virtual bool UpdateChat(FacialControllerBase controller, string text, bool repeat) => false;

    /// <summary>Forms the vowel of a character, and tells whether that has changed the mouth.</summary>
    protected bool Shape(FacialControllerBase controller, char character) =>
        Shape(controller, ScenarioUtility.GetMouthID(character, Unread(character)));

    protected bool Shape(FacialControllerBase controller, int mouthId)
    {
        var isNew = mouthId != LastVowel;
        LastVowel = mouthId;
        controller.Say(mouthId);
        return isNew;
    }

    /// <summary>
    /// The mouth id for a character without a known reading: any vowel, but always the same for letters, a closed mouth for
    /// signs.
    /// </summary>
    static int Unread(char character) => char.IsLetterOrDigit(character)
        ? FacialControllerBase.MOUTH_ID_A + character % 5
        : FacialControllerBase.MOUTH_ID_EXPRESSION_DEFAULT;

    // A voice may last longer than its reading does at this pace.
    char NextRead(string? reading) => string.IsNullOrEmpty(reading) ? FullStop : reading[spoken++ % reading.Length];
}
