namespace Nerith.Battle;

/// <summary>The moment of a timeline at which the picture begins or ceases to glitch.</summary>
public sealed class VanticGlitchMarker : TrackMarker
{
    [Authored] public bool IsEnable { get; set; }
}

/// <summary>Switches the camera's glitch at the markers of a timeline, and off when the timeline stops.</summary>
public sealed class VanticGlitchMarkerReceiver : Component, IMarkerReceiver
{
    bool isGlitching;

    public StageResolutionCamera? StageResolutionCamera { private get; set; }

    public void OnMarker(TrackMarker marker)
    {
        if (marker is VanticGlitchMarker glitch)
            Switch(glitch.IsEnable);
    }

    protected override void OnCreate() => Node.Get<Director>()?.Stopped += _ =>
    {
        if (isGlitching)
            Switch(false);
    };

    void Switch(bool on)
    {
        isGlitching = on;
        StageResolutionCamera.Alive()?.ActivateVanticGlitch(on);
    }
}
