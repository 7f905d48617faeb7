using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A place from which the real camera may look. While its node is active and none has a higher priority, a
/// <see cref="CameraBrain"/> brings the camera here. It stands where its node stands, or follows another.
/// </summary>
public sealed class VirtualCamera : Component
{
    static readonly List<VirtualCamera> active = [];
    int placedIn = -2;

    /// <summary>The camera with the highest priority is seen; of several, the one that was switched on last.</summary>
    [Authored, DefaultValue(10)] public int Priority { get; set; } = 10;

    /// <summary>The transform that the camera follows.</summary>
    [Authored] public Transform? Follow { get; set; }

    /// <summary>The camera's place relative to what it follows.</summary>
    [Authored] public Vector3 Offset { get; set; }

    /// <summary>Whether the offset turns with what the camera follows.</summary>
    [Authored, DefaultValue(true)] public bool TurnsAlong { get; set; } = true;

    /// <summary>Seconds that the camera takes to catch up.</summary>
    [Authored, DefaultValue(0f)] public float FollowDamping { get; set; }

    /// <summary>The transform at which the camera looks.</summary>
    [Authored] public Transform? LookAt { get; set; }

    /// <summary>An offset in the world from what the camera looks at, such as up to a face.</summary>
    [Authored] public Vector3 LookOffset { get; set; }

    [Authored, DefaultValue(0f)] public float LookDamping { get; set; }

    /// <summary>A path along which the camera moves instead.</summary>
    [Authored] public CameraPath? Path { get; set; }

    /// <summary>The camera's place on the path, from 0 to 1.</summary>
    [Authored, DefaultValue(0f)] public float PathShare { get; set; }

    [Authored, DefaultValue(60f)] public float FieldOfView { get; set; } = 60;

    [Authored, DefaultValue(0.3f)] public float Near { get; set; } = 0.3f;

    [Authored, DefaultValue(1000f)] public float Far { get; set; } = 1000;

    /// <summary>Half the height that an orthographic camera sees.</summary>
    [Authored, DefaultValue(5f)] public float Size { get; set; } = 5;

    /// <summary>Degrees of tilt to the side.</summary>
    [Authored, DefaultValue(0f)] public float Roll { get; set; }

    public Lens Lens
    {
        get => new(FieldOfView, Near, Far, Size, Roll);
        set => (FieldOfView, Near, Far, Size, Roll) = value;
    }

    /// <summary>The virtual camera that is to be seen now, if any.</summary>
    internal static VirtualCamera? Chosen
    {
        get
        {
            VirtualCamera? best = null;
            foreach (var camera in active)
                if (best is null || camera.Priority >= best.Priority)
                    best = camera;
            return best;
        }
    }

    internal CameraShot Shot => new(Transform.Position, Transform.Rotation, Lens);

    /// <summary>
    /// Moves the camera to where it should be in this frame. If it was not used in the last frame, it gets there at
    /// once.
    /// </summary>
    internal void Place(float seconds)
    {
        if (placedIn == Time.Frame)
            return;
        var isFresh = placedIn < Time.Frame - 1;
        placedIn = Time.Frame;
        if (Path.Alive() is { } path)
            Transform.Position = path.At(PathShare);
        else if (Follow.Alive() is { } followed)
        {
            var position = followed.Position + (TurnsAlong ? Vector3.Transform(Offset, followed.Rotation) : Offset);
            Transform.Position = Vector3.Lerp(Transform.Position, position, Share(seconds, FollowDamping, isFresh));
        }
        if (LookAt.Alive() is { } seen)
            Transform.Rotation = Quaternion.Slerp(Transform.Rotation,
                Angles.Look(seen.Position + LookOffset - Transform.Position, Vector3.UnitY),
                Share(seconds, LookDamping, isFresh));
    }

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);

    /// <summary>
    /// How much of the distance to its target a damped value covers in this frame. After the damping's time, less than
    /// 1 % of the distance remains.
    /// </summary>
    static float Share(float seconds, float damping, bool isFresh) =>
        isFresh || damping <= 0 ? 1 : 1 - MathF.Exp(-5 * seconds / damping);
}
