namespace Nerith.Engine;

/// <summary>
/// Tells a track how its timeline came to the present moment. With <c>IsEvaluation</c>, the track shows this moment but
/// triggers nothing, as after a jump or before the start. Otherwise, <c>Delta</c> seconds have been played since the
/// last frame.
/// </summary>
public readonly record struct TrackFrame(bool IsEvaluation, double Delta);
