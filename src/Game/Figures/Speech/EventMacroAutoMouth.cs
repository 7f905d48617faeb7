using Nerith.ADV;
using Nerith.Scenario;
using static Nerith.General.FacialDefine;
using static Nerith.Motion.FacialControllerBase;

namespace Nerith.Motion;

/// <summary>
/// Goes through the vowels of a text at an even pace: as long as its voice is heard, or as its length suggests.
/// </summary>
public sealed class EventMacroAutoMouth : KuchiMakaseBase
{
    static readonly int[] anyVowels =
        [MOUTH_ID_A, MOUTH_ID_I, MOUTH_ID_U, MOUTH_ID_E, MOUTH_ID_O, MOUTH_ID_EXPRESSION_DEFAULT];

    List<int> order = [];
    int orderID;
    float animatingTime, shapeTime;
    iSound? sound;
    bool isRestored = true, outlastsVoice;

    public bool IsTalking => animatingTime > 0 || sound is not null || outlastsVoice;

    /// <summary>The seconds for which a text without a voice is spoken.</summary>
    public static float AnimationTime(string text) => EventMacroSettings.Instance.AUTO_MOUTH_MINMAM
        + EventMacroSettings.Instance.AUTO_MOUTH_SPEED * ScenarioUtility.stringLengthWithoutTag(text);

    /// <summary>The mouth ids of a text's kana; all vowels in turn for a text that has none.</summary>
    public static List<int> MouthOrder(string text)
    {
        var ids = ScenarioUtility.TagRemover(text).Select(character => ScenarioUtility.GetMouthID(character, 0))
            .Where(id => id > 0).ToList();
        return ids is [] or [MOUTH_ID_EXPRESSION_DEFAULT] ? [.. ids, .. anyVowels] : ids;
    }

    public static List<eFacialTags> MouthOrderFacial(string text) => MouthOrder(text).ConvertAll(Convert);

    public static eFacialTags Convert(int mouthId) =>
        mouthId is >= MOUTH_ID_A and <= MOUTH_ID_O ? eFacialTags.MouseA + (mouthId - MOUTH_ID_A) : eFacialTags.Default;

    /// <summary>
    /// How far the mouth is open when a share of a vowel's time has passed: it swells, stays, and falls quickly.
    /// </summary>
    public static float SmoothRate(float rate)
    {
        var passed = Math.Clamp(rate, 0, 1);
        var openness = passed switch
        {
            < 0.6f => MathF.Sin(passed / 0.6f * MathF.PI / 2),
            > 0.8f => MathF.Cos((passed - 0.8f) / 0.2f * MathF.PI / 2),
            _ => 1
        };
        return float.Lerp(0.3f, 1, openness);
    }

    public void SetText(string? text)
    {
        if (text is null)
            return;
        animatingTime = AnimationTime(text);
        CreateMotionOrder(text);
    }

    public void SetVoice(iSound? voice)
    {
        if (voice is null)
            return;
        sound = voice;
        // The end of an earlier voice is reported a frame late, and must not end the next one.
        voice.OnStop += () =>
        {
            if (sound == voice)
            {
                sound = null;
                animatingTime = 0;
                outlastsVoice = true;
            }
        };
    }

    public void Stop()
    {
        animatingTime = shapeTime = 0;
        sound = null;
        outlastsVoice = false;
        order = [];
        orderID = 0;
    }

    public override bool Update_(FacialControllerBase controller)
    {
        // A voice may be just a laugh before the words, so the mouth goes on while text is being revealed.
        outlastsVoice &= controller.TextEscapementer is { IsWorking: true };
        var speaks = IsTalking && !controller.MouthFreeze;
        if (speaks)
            Speak(controller);
        else if (!isRestored || controller.IsUpdateMouth)
            controller.UpdateMouth();
        isRestored = !speaks;
        return true;
    }

    void CreateMotionOrder(string text)
    {
        order = MouthOrder(text);
        orderID = 0;
    }

    void Speak(FacialControllerBase controller)
    {
        // The new expression shows between the vowels.
        if (controller.IsUpdateMouth)
        {
            controller.UpdateMouth();
            shapeTime = 0;
        }
        // A figure that is paused, such as behind the backlog, stops in mid-word.
        var seconds = controller.Animator!.Speed > 0 ? Time.Delta : 0;
        if (sound is null)
            animatingTime -= seconds;
        var pace = EventMacroSettings.Instance.AUTO_MOUTH_TALK_SPEED;
        shapeTime -= seconds;
        if (shapeTime < 0)
        {
            shapeTime = pace;
            IReadOnlyList<int> vowels = order.Count > 0 ? order : anyVowels;
            controller.Say(vowels[orderID++ % vowels.Count]);
        }
        controller.Loudness = SmoothRate(1 - shapeTime / pace);
        controller.SetLayerWeight(FacialControllerBase.AnimatorLayer.ANIMATION_LAYER_MOUTH, controller.Loudness);
    }
}
