namespace Nerith.Scenario.Timeline;

/// <summary>Marks the branches of a scene: labels, jumps to them, and ends.</summary>
public sealed class LabelTrack : Track<LabelClip>;

/// <summary>
/// Marks its start as an end, or as a jump if it has a destination, or else as a label with the clip's name.
/// </summary>
public sealed class LabelClip : TrackClip
{
    [Authored] public string DestinatedLabel { get; set; } = "";
    [Authored] public bool IsEnd { get; set; }
}
