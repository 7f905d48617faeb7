using Nerith.Auralis;
using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// A line of talk. The speaker first walks, then turns her head, then takes her pose; after that the window opens.
public sealed partial class ADVCmds
{
    const float WalkToLineSeconds = 1;

    public void ActAddTalker(IEnumerable<string> cids) => CharacterModel.AddTalker(cids);

    /// <param name="eye">Where the speaker looks: a direction word or another character.</param>
    /// <param name="position">
    /// A named place to which the speaker walks and the camera cuts, a focus word, or "DEF" for the default view.
    /// </param>
    public void ActTalk(EventTextUIArgument line, string eye, string position, Acting acting)
    {
        var cid = line.OriginalTalker;
        var script = ScenarioExecutor;
        var read = Hold(WaitKind.ByTalk);
        CharacterModel.AddTalker(cid);
        CharacterModel.ReadyTalking(() => CommonUI.Presenter.TextEscapementer);
        if (IsDefault(position))
            ActCameraDefault();
        else
            ActCameraPoint(position);

        if (line.IsOnlyHeard || !CharacterModel.IsAttached(cid))
        {
            Speak();
            return;
        }
        CharacterModel.Show(cid, true);
        if (IsCameraForcusChara(position))
            ActCameraLookAtChara(cid, position, 0, EasingPattern.Linear, Act);
        else if (Locator.IsDefined(position) && Locator.GetPoint(position) is { } point && point.HasCharaInfo())
            ActWalkMoveCharacter(cid, point.Position, Angles.ToRotation(point.Rotation), acting, WalkToLineSeconds, Act);
        else
            Act();

        void Act() => ActLook(cid, eye, () => ActMotionCharacter(cid, acting, Speak));

        void Speak()
        {
            // The story may have been skipped meanwhile.
            if (script.CurrentStatus != ScenarioExecutor.Status.Running)
                return;
            if (IsCatchingUp)
                PassOver(line, read);
            else
                PopUpTalk(line, read);
        }
    }

    void PopUpTalk(EventTextUIArgument line, Action read)
    {
        Uncover();
        var voice = PlayVoice(line);
        CharacterModel.SetText(line.Message);
        CharacterModel.SetVoice(line.OriginalTalker, voice);
        CommonUI.Presenter.TalkMessage(line, voice).Subscribe(_ =>
        {
            CharacterModel.StopAutoMouth();
            SoundManager.Instance.VoicePlayer.Stop();
            read();
        });
    }
}
