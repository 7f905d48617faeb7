namespace Nerith.Timeline;

/// <summary>
/// Shakes the camera during its clips, more slowly if the timeline is slowed down. Overlapping clips are added by their
/// weights.
/// </summary>
public sealed class CameraEpicenterTrack : Track<CameraEpicenterClip, ImpulseSource>
{
    protected override void Attach(ImpulseSource source) =>
        Borrow(() => (source.Amplitude, source.Frequency), before => (source.Amplitude, source.Frequency) = before);

    protected override void Process(ImpulseSource source, TrackFrame frame)
    {
        if (!Clips.Any(static clip => clip.Weight > 0))
            return;
        source.Amplitude = Clips.Sum(static clip => clip.Weight * clip.AmplitudeGain);
        source.Frequency = Clips.Sum(static clip => clip.Weight * clip.FrequencyGain) * (float)Director!.Speed;
        source.Generate();
    }
}

public sealed class CameraEpicenterClip : TrackClip
{
    [Authored] public float AmplitudeGain { get; set; } = 1;
    [Authored] public float FrequencyGain { get; set; } = 1;
}
