using Nerith.Home;
using static Nerith.General.SoundDefine;

namespace Nerith.Motion;

/// <summary>
/// When its state begins, the heroine says a line of the home: with her voice, her lips, and in the message window.
/// </summary>
public sealed class HomeSimplePlayVoice : StateBehaviour
{
    const string LipsyncKey = "IsLipSyncing";

    public enum VoiceTag
    {
        NONE = -1,
        HOME_TOUCH_1, HOME_TOUCH_2, HOME_TOUCH_3, HOME_TOUCH_4, HOME_TOUCH_5, HOME_TOUCH_6,
        HOME_NEGLECT_1, HOME_NEGLECT_2, HOME_NEGLECT_3
    }

    [Authored] public VoiceTag Tag { get; set; } = VoiceTag.NONE;

    /// <summary>The tag of the sound rows; null for <see cref="VoiceTag.NONE"/>.</summary>
    public static eSoundTags? GetTags(VoiceTag tag) => tag switch
    {
        >= VoiceTag.HOME_TOUCH_1 and <= VoiceTag.HOME_TOUCH_6 => eSoundTags.HOME_TOUCH_1 + (tag - VoiceTag.HOME_TOUCH_1),
        >= VoiceTag.HOME_NEGLECT_1 and <= VoiceTag.HOME_NEGLECT_3 => eSoundTags.HOME_NEGLECT_1 + (tag - VoiceTag.HOME_NEGLECT_1),
        _ => null
    };

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        var controller = animator.Node.Above<CharacterController>();
        if (controller?.Figure?.HeroineId is not { } heroineId || GetTags(Tag) is not { } tag)
            return;
        // Some lines are for those who have read the main story to its end.
        var title = HomeStageManager.HasReadTheStory() ? GameDefine.ID_TITLE_STORY_END : 0;
        var line = SoundUtility.RandomSoundData(SoundKinds.Home, tag, heroineId, title);
        if (line is null)
            return;
        Auralis.SoundManager.Instance.VoicePlayer.Stop();
        SoundUtility.PlayVoice(line);
        controller.SetLipSyncText(line.Name);
        if (!HomeManager.IsInstance)
            return;
        animator.SetBool(LipsyncKey, true);
        HomeManager.Instance.SetHomeVoice(heroineId, line.Name, EventMacroAutoMouth.AnimationTime(line.Name),
            () => animator.SetBool(LipsyncKey, false));
    }
}
