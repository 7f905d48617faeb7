namespace Nerith.Scenario.Timeline;

/// <summary>The ways through a scene: where its branches begin, where they lead, and where it ends.</summary>
public sealed class LabelTrack : Track<LabelClip>;

/// <summary>Its start is an end, else a jump, else a label with the clip's name.</summary>
public sealed class LabelClip : TrackClip
{
    [Authored] public string DestinatedLabel { get; set; } = "";
    [Authored] public bool IsEnd { get; set; }
}
