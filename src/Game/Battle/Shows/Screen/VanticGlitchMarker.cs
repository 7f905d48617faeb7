namespace Nerith.Battle;

/// <summary>From here on the picture breaks up, or is whole again.</summary>
public sealed class VanticGlitchMarker : TrackMarker
{
    [Authored] public bool IsEnable { get; set; }
}

/// <summary>Hands glitch markers to the camera. A timeline that stops between two of them leaves no glitch behind.</summary>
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
