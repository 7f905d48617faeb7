namespace Nerith.Engine;

/// <summary>
/// A moment on a track. When playback passes it, the components of the track's object and of the director are told.
/// </summary>
[AuthoredRecord]
public abstract class TrackMarker
{
    /// <summary>Seconds from the beginning of the timeline.</summary>
    [Authored] public double Time { get; set; }
}

/// <summary>A component that is told of the markers that playback passes.</summary>
public interface IMarkerReceiver
{
    void OnMarker(TrackMarker marker);
}
