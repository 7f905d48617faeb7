namespace Nerith.Engine;

/// <summary>
/// Decides what is seen, whatever the priorities say. Overlapping clips blend; where a clip eases in or out, it blends
/// with what would be seen without the timeline.
/// </summary>
public sealed class CameraTrack : Track<CameraClip, CameraBrain>
{
    /// <summary>By which the game finds the camera work of a timeline.</summary>
    public const string DefaultName = "Camera Track";

    public CameraTrack() => Name = DefaultName;

    protected override void Attach(CameraBrain brain) => Borrow(() => brain.Actual, before =>
    {
        brain.Dismiss(this);
        brain.Actual = before;
    });

    protected override void Process(CameraBrain brain, TrackFrame frame)
    {
        base.Process(brain, frame);
        // Each camera is laid over those before it, and must leave as much of them as the later ones expect.
        var later = 0f;
        for (var i = 0; i < Clips.Count; i++)
            later += Clips[i].Weight;
        for (var i = 0; i < Clips.Count; i++)
        {
            later -= Clips[i].Weight;
            if (Clips[i].Weight > 0 && Clips[i].Camera.In(Director) is { } camera)
                brain.Direct(this, camera, MathF.Min(Clips[i].Weight / MathF.Max(1 - later, 1e-4f), 1));
        }
    }
}

/// <summary>Looks through a camera. A kind of it may also move that camera.</summary>
public class CameraClip : TrackClip
{
    [Authored] public Exposed<VirtualCamera> Camera { get; set; }
}
