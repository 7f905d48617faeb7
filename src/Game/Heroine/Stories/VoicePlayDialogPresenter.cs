using Nerith.UI;

namespace Nerith.General;

/// <summary>Lets the player hear a line that has just been won, as often as wanted.</summary>
public sealed class VoicePlayDialogPresenter : DialogPresenter
{
    iSound? soundPlay;

    VoiceElement Element => ((VoicePlayDialogView)BaseView).Element;

    public Observable<DialogResponse> OnAwake(int soundId)
    {
        Element.SetElement(MasterData.GetMRewardVoice(soundId), released: true);
        Element.ClickElement = (line, _) => Play(line);
        return Observer;
    }

    public void ConfirmOnClick() => Answer(DialogResponse.Confirm, () => soundPlay?.Stop(SoundUtility.FADE));

    public override void ClickDialogButton(DialogResponse response) => ConfirmOnClick();

    void Play(MSoundData? line)
    {
        soundPlay?.Stop();
        var element = Element;
        var sound = SoundUtility.PlayVoice(line);
        soundPlay = sound;
        element.SetAnimation(sound is not null);
        sound?.OnStop += () =>
        {
            if (soundPlay != sound)
                return;
            soundPlay = null;
            element.SetAnimation(false);
        };
    }
}

public sealed class VoicePlayDialogView : DialogView
{
    [Authored] public VoiceElement Element { get; } = null!;
}
