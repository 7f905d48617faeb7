namespace Nerith.Engine;

/// <summary>A moment on a track that is told to the components of what the track acts on, or of the director.</summary>
[AuthoredRecord]
public abstract class TrackMarker
{
    /// <summary>Seconds from the beginning of the timeline.</summary>
    [Authored] public double Time { get; set; }
}

/// <summary>A component that hears the markers that playback passes.</summary>
public interface IMarkerReceiver
{
    void OnMarker(TrackMarker marker);
}
