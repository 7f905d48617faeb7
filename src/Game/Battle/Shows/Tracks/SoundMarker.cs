namespace Nerith.SkillSystem;

/// <summary>The moment of a timeline at which a sound effect of the master data is played.</summary>
public sealed class SoundMarker : TrackMarker
{
    [Authored] public SoundDefine.eSoundIDs Sound { get; set; }
}

/// <summary>Plays the sounds that markers in a timeline name.</summary>
public sealed class SoundMarkerReceiver : Component, IMarkerReceiver
{
    public void OnMarker(TrackMarker marker)
    {
        if (marker is SoundMarker cue)
            SoundUtility.PlaySE(cue.Sound);
    }
}
