namespace Nerith.Engine;

/// <summary>
/// Chooses the virtual camera that is seen, whatever their priorities are. Overlapping clips blend; where a clip eases
/// in or out, it blends with what would be seen without the timeline.
/// </summary>
public sealed class CameraTrack : Track<CameraClip, CameraBrain>
{
    /// <summary>The name by which the game finds the camera track of a timeline.</summary>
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
        // Each camera is blended over those before it, and must leave them the share that their weights give them.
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

/// <summary>Looks through a virtual camera. A derived clip may also move it.</summary>
public class CameraClip : TrackClip
{
    [Authored] public Exposed<VirtualCamera> Camera { get; set; }
}
