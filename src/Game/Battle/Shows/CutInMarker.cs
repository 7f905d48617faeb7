namespace Nerith.Battle;

/// <summary>The moment of a finishing show at which her picture cuts across the screen.</summary>
public sealed class CutInMarker : TrackMarker;

public sealed class CutInMarkerReceiver : Component, IMarkerReceiver
{
    /// <summary>Plays the cut-in. It is broken off with the timeline.</summary>
    public Func<IEnumerator<Wait>>? CutIn { private get; set; }

    public void OnMarker(TrackMarker marker)
    {
        if (marker is CutInMarker && CutIn is not null)
            Run(CutIn());
    }

    protected override void OnCreate() => Node.Get<Director>()?.Stopped += _ => StopRoutines();
}
