/*
 * Ties one spoken line to an animator state. Entering draws a random sound row by tag and by the
 * animator's heroine and character integers, plays it and hands its text to the dress room's
 * manager above the animator. While the state lasts, a timer decides when the lip-sync flag falls.
 * Leaving drops the flag in any case, but does not stop the voice.
 */
using Nerith.Auralis;
using Nerith.Motion;
using static Nerith.General.SoundDefine;

namespace Nerith.DressRoom;

/// <summary>When its state begins, the heroine says a line about her costume.</summary>
public sealed class DressRoomPlayVoice : StateBehaviour
{
    const string LipsyncKey = "IsLipSyncing";

    /// <summary>
    /// Seconds since the state began, and the point on that same clock at which the mouth stops.
    /// </summary>
    float lipDeltaTime, lipAnimationTime;

    public enum VoiceTag { NONE = -1, COMMON_VOICE, COSTUME_UNIQUE_VOICE }

    [Authored] public VoiceTag Tag { get; set; } = VoiceTag.NONE;

    /// <summary>The tag of the sound rows; null for <see cref="VoiceTag.NONE"/>.</summary>
    public static eSoundTags? GetTags(VoiceTag tag) => tag switch
    {
        VoiceTag.COMMON_VOICE => eSoundTags.CHANGE_OF_CLOTHES,
        VoiceTag.COSTUME_UNIQUE_VOICE => eSoundTags.CHANGE_OF_CLOTHES_UNIQUE,
        _ => null
    };

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        lipDeltaTime = 0;
        if (GetTags(Tag) is not { } tag)
            return;
        var sound = SoundUtility.RandomSoundData(SoundKinds.Dressroom, tag, animator.GetInt("HeroineId"),
            animator.GetInt("CharacterId"));
        if (sound is null)
            return;
        var line = MasterData.GetMDressroomVoice(sound.Id)!;
        SoundManager.Instance.VoicePlayer.Stop();
        SoundUtility.PlayVoice(sound);
        animator.SetBool(LipsyncKey, true);
        lipAnimationTime = EventMacroAutoMouth.AnimationTime(line.Text);
        animator.Node.Above<DressRoomCharacterManager>()?.ShowTextBoxAction(line);
    }

    protected override void OnUpdate(Animator animator, StateInfo state, int layer)
    {
        lipDeltaTime += Time.Delta;
        // Until the voice is due to start the player may still be silent, and asking it now would
        // shut the mouth too early.
        if (lipDeltaTime < SoundUtility.VoiceStartSeconds)
            return;
        if (lipDeltaTime >= lipAnimationTime || !SoundManager.Instance.VoicePlayer.IsPlaying())
            animator.SetBool(LipsyncKey, false);
    }

    protected override void OnExit(Animator animator, StateInfo state, int layer) => animator.SetBool(LipsyncKey, false);
}
