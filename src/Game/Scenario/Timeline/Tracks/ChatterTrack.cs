namespace Nerith.Scenario.Timeline;

/// <summary>Moves a character's lips to words that nobody reads, for as long as a clip lasts.</summary>
public sealed class ChatterTrack : FaceTrack<ChatterClip>;

public sealed class ChatterClip : TrackClip
{
    /// <summary>Without it she babbles.</summary>
    [Authored] public string Chat { get; set; } = "";

    [Authored] public bool Repeat { get; set; }

    protected override void Enter()
    {
        if (Track is ChatterTrack { Target: { } animator, Controller: { } face })
            face.SetChat(Chat, Repeat, animator);
    }

    protected override void Exit() => (Track as ChatterTrack)?.Controller?.ResetChat();
}
