using Nerith.Auralis;

namespace Nerith.ADV;

public sealed partial class ADVCmds
{
    public void ActAddTalker(IEnumerable<string> cids) { }

    public void ActTalk(EventTextUIArgument line, ScenarioRow row)
    {
        Uncover();
        var read = Hold(WaitKind.ByTalk);
        CommonUI.Presenter.TalkMessage(line, PlayVoice(line)).Subscribe(_ =>
        {
            SoundManager.Instance.VoicePlayer.Stop();
            read();
        });
    }
}
