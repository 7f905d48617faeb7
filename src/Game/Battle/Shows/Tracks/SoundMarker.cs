namespace Nerith.SkillSystem;

/// <summary>A sound of the master data, as loud as the player has set effects to be.</summary>
public sealed class SoundMarker : TrackMarker
{
    [Authored] public SoundDefine.eSoundIDs Sound { get; set; }
}

public sealed class SoundMarkerReceiver : Component, IMarkerReceiver
{
    public void OnMarker(TrackMarker marker)
    {
        if (marker is SoundMarker cue)
            SoundUtility.PlaySE(cue.Sound);
    }
}
