namespace Nerith.Scenario.Timeline;

/// <summary>The scene pauses at the start of each clip until the player has read the text.</summary>
public sealed class ScenarioPauseTrack : Track<ScenarioPauseClip>;

public sealed class ScenarioPauseClip : TrackClip;
