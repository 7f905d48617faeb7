namespace Nerith.Scenario.Timeline;

/// <summary>At the start of each clip the scene waits for its reader.</summary>
public sealed class ScenarioPauseTrack : Track<ScenarioPauseClip>;

public sealed class ScenarioPauseClip : TrackClip;
