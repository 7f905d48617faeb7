/*
 * Looks up a director's tracks and clips by name to bind, mute or return them, while a
 * TimelineUtility holds the effects loaded for the timeline. PrepareResources creates that utility
 * once and has to be stepped until it finishes. Dispose, which destruction also calls, releases
 * it, and preparing again then loads anew. Empty names match nothing, and null values leave
 * existing bindings and references as they are.
 */
namespace Nerith.Timeline;

/// <summary>
/// Base class of presentations that bind the tracks of their timeline by name. Order of use: prepare, bind, play,
/// dispose.
/// </summary>
public abstract class ResolvReferenceBase : Component, IDisposable
{
    TimelineUtility? utility;

    [Authored] protected Director Director { get; private set; } = null!;

    /// <summary>Waits until the timeline's effects are loaded.</summary>
    public IEnumerator<Wait> PrepareResources()
    {
        utility ??= new TimelineUtility(Director);
        // The field is read again each frame, so a Dispose during the wait ends the loop, although
        // the cancelled loading no longer reports readiness.
        while (utility is { IsReady: false })
            yield return Wait.Frame;
    }

    public Track? GetTrack(string trackName) => GetTracks(trackName).FirstOrDefault();

    public IEnumerable<Track> GetTracks(string trackName) =>
        Director.Asset?.Outputs.Where(track => trackName != "" && track.Name == trackName) ?? [];

    /// <summary>
    /// Searches just the first track of that name; a matching clip of another type makes the cast
    /// throw.
    /// </summary>
    public TClip? GetClip<TClip>(string trackName, string clipName) where TClip : TrackClip =>
        (TClip?)GetTrack(trackName)?.Clips.FirstOrDefault(clip => clipName != "" && clip.Name == clipName);

    public void ResolveExposedReference(string name, IDestroyable? value)
    {
        if (name != "" && value is not null)
            Director.SetReference(name, value);
    }

    public void ResolveReferenceTrack(string trackName, IDestroyable? value) => Bind(GetTracks(trackName).Take(1), value);

    public void ResolveReferenceTracks(string trackName, IDestroyable? value) => Bind(GetTracks(trackName), value);

    public void ResolveTrackMuted(string trackName, bool isMuted) => GetTrack(trackName)?.IsMuted = isMuted;

    public void Dispose()
    {
        utility?.Dispose();
        utility = null;
    }

    protected override void OnDestroy() => Dispose();

    static void Bind(IEnumerable<Track> tracks, IDestroyable? value)
    {
        foreach (var track in tracks)
            track.Bound = value ?? track.Bound;
    }
}
