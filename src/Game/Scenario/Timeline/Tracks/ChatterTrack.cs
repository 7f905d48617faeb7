namespace Nerith.Scenario.Timeline;

/// <summary>Moves a character's lips to words that nobody reads, for as long as a clip lasts.</summary>
public sealed class ChatterTrack : FaceTrack<ChatterClip>;

public sealed class ChatterClip : TrackClip
{
    /// <summary>Without it she babbles.</summary>
    [Authored] public string Chat { get; set; } = "";

    [Authored] public bool Repeat { get; set; }

    Animator? shownOn;

    protected override void Enter() => (Track as ChatterTrack)?.CheckBinding();

    /// <summary>Once for each model that she has while the clip lasts; the first may come late.</summary>
    protected override void Process(TrackFrame frame)
    {
        if (frame.IsEvaluation || Track is not ChatterTrack { Target: { } animator, Controller: { } face } || animator == shownOn)
            return;
        shownOn = animator;
        face.SetChat(Chat, Repeat, animator);
    }

    protected override void Exit()
    {
        shownOn = null;
        (Track as ChatterTrack)?.Controller?.ResetChat();
    }
}
