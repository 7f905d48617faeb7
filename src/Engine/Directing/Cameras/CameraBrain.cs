using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Moves the camera on its node from one virtual camera to the next. Without an active virtual camera, the game places
/// the camera itself, and this component only adds shakes.
/// </summary>
public sealed class CameraBrain : Component
{
    static readonly StepList<CameraBrain> running = new();

    readonly List<(CameraTrack Track, VirtualCamera Camera, float Weight)> directed = [];
    VirtualCamera? current, former;
    CameraShot shown, frozen, free, written;
    CameraBlend? blend;
    float blended;

    /// <summary>
    /// The blends between cameras. The first that fits is used; without one, a blend takes half a second.
    /// </summary>
    [Authored] public List<CameraBlend> Blends { get; set; } = [];

    /// <summary>The virtual camera that is seen, or to which the view is moving.</summary>
    public VirtualCamera? Current => current.Alive();

    /// <summary>Blends a timeline's camera over this frame.</summary>
    internal void Direct(CameraTrack track, VirtualCamera camera, float weight)
    {
        if (IsActive)
            directed.Add((track, camera, weight));
    }

    /// <summary>Drops what a timeline wanted of this frame, because it has stopped.</summary>
    internal void Dismiss(CameraTrack track) => directed.RemoveAll(entry => entry.Track == track);

    internal static void StepAll()
    {
        ImpulseSource.StepAll();
        running.Run(static brain => brain.Step(Time.Delta));
    }

    protected override void OnEnable() => running.Add(this);

    protected override void OnDisable()
    {
        running.Remove(this);
        current = null;
        former = null;
        blend = null;
    }

    /// <summary>The position, rotation and lens of the real camera.</summary>
    internal CameraShot Actual
    {
        get => new(Transform.Position, Transform.Rotation,
            Node.Get<Camera>() is { } camera
                ? new Lens(camera.FieldOfView, camera.Near, camera.Far, camera.Size, 0)
                : default);
        set
        {
            Transform.Position = value.Position;
            Transform.Rotation = value.Lens.Roll == 0
                ? value.Rotation
                : value.Rotation * Angles.ToRotation(new(0, 0, value.Lens.Roll));
            if (Node.Get<Camera>() is { } camera)
            {
                camera.FieldOfView = value.Lens.FieldOfView;
                camera.Near = value.Lens.Near;
                camera.Far = value.Lens.Far;
                camera.Size = value.Lens.Size;
            }
        }
    }

    void Step(float seconds)
    {
        var actual = Actual;
        if (actual != written)
            free = actual;
        var chosen = VirtualCamera.Chosen;
        if (chosen != Current)
            Turn(chosen);
        shown = Current is null ? free : Show(seconds);
        foreach (var (_, camera, weight) in directed)
        {
            camera.Place(seconds);
            shown = CameraShot.Mix(shown, camera.Shot, weight);
        }
        directed.Clear();
        var shaken = ImpulseSource.Shake(shown);
        if (shaken != actual)
            Actual = shaken;
        written = Actual;
    }

    void Turn(VirtualCamera? to)
    {
        blend = Current is null || to is null ? null : Find(Current, to);
        // A blend that is interrupted continues from what is seen now.
        frozen = shown;
        former = blended > 0 ? null : Current;
        current = to;
        blended = 0;
    }

    CameraShot Show(float seconds)
    {
        current!.Place(seconds);
        if (blend is null)
            return current.Shot;
        blended += seconds;
        if (blended >= blend.Seconds)
        {
            blend = null;
            blended = 0;
            return current.Shot;
        }
        former.Alive()?.Place(seconds);
        return CameraShot.Mix(former.Alive()?.Shot ?? frozen, current.Shot, blend.Curve.At(blended / blend.Seconds));
    }

    CameraBlend Find(VirtualCamera from, VirtualCamera to) =>
        Blends.Find(entry => (entry.From.Length == 0 || entry.From == from.Node.Name)
                && (entry.To.Length == 0 || entry.To == to.Node.Name))
            ?? new CameraBlend();
}

/// <summary>How the camera moves from one virtual camera to another. An empty name stands for any.</summary>
[AuthoredRecord]
public sealed class CameraBlend
{
    [Authored] public string From { get; set; } = "";
    [Authored] public string To { get; set; } = "";

    /// <summary>How long the change from one virtual camera to the other takes; with 0 it is a cut.</summary>
    [Authored, DefaultValue(0.5f)] public float Seconds { get; set; } = 0.5f;

    [Authored] public Curve Curve { get; set; } = Curve.Smooth;
}
