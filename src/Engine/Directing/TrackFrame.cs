namespace Nerith.Engine;

/// <summary>
/// What brings a track to a moment. An evaluation only shows it (a jump, a first picture before the start); otherwise the
/// timeline plays, and this many seconds of it have passed since the last frame.
/// </summary>
public readonly record struct TrackFrame(bool IsEvaluation, double Delta);
