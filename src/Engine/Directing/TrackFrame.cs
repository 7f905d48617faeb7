namespace Nerith.Engine;

/// <summary>
/// Says how a timeline has reached the present moment. An evaluation only shows it, as after a jump or before the
/// start. Otherwise the timeline plays, and this many of its seconds have passed since the last frame.
/// </summary>
public readonly record struct TrackFrame(bool IsEvaluation, double Delta);
