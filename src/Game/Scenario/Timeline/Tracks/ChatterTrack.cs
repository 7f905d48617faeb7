namespace Nerith.Scenario.Timeline;

/// <summary>Moves a character's mouth during a clip, as if she talked, without showing a text.</summary>
public sealed class ChatterTrack : FaceTrack<ChatterClip>;

public sealed class ChatterClip : TrackClip
{
    /// <summary>The spoken text. If it is empty, the movements are random.</summary>
    [Authored] public string Chat { get; set; } = "";

    [Authored] public bool Repeat { get; set; }

    Animator? shownOn;

    protected override void Enter() => (Track as ChatterTrack)?.CheckBinding();

    /// <summary>
    /// Starts the chat once for each model that the character has during the clip. The first model may appear late.
    /// </summary>
    protected override void Process(TrackFrame frame)
    {
        if (frame.IsEvaluation || Track is not ChatterTrack { Target: { } animator, Controller: { } face }
            || animator == shownOn)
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
