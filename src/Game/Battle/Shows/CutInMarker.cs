namespace Nerith.Battle;

/// <summary>The moment of a finishing skill's timeline at which the heroine's picture cuts across the screen.</summary>
public sealed class CutInMarker : TrackMarker;

/// <summary>Plays the cut-in that a marker in a skill's timeline asks for.</summary>
public sealed class CutInMarkerReceiver : Component, IMarkerReceiver
{
    /// <summary>The routine that plays the cut-in. It stops when the timeline does.</summary>
    public Func<IEnumerator<Wait>>? CutIn { private get; set; }

    public void OnMarker(TrackMarker marker)
    {
        if (marker is CutInMarker && CutIn is not null)
            Run(CutIn());
    }

    protected override void OnCreate() => Node.Get<Director>()?.Stopped += _ => StopRoutines();
}
