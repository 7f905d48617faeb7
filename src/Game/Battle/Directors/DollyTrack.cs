namespace Nerith.Battle;

/// <summary>
/// Films the transform to which it is bound; each clip is one shot. Places are in the subject's space (x to its right, z in front
/// of it) and made for a heroine's size. For a larger body they are scaled up.
/// </summary>
public sealed class DollyTrack : Track<DollyClip, Transform>
{
    [Authored] public Exposed<VirtualCamera> Camera { get; set; } = new("lens");

    protected override void Process(Transform subject, TrackFrame frame)
    {
        if (Camera.In(Director) is not { } camera)
            return;
        foreach (var clip in Clips)
            if (clip.IsActive)
                clip.Film(subject, camera);
    }
}

/// <summary>One shot: where the camera stands and looks, and where it moves.</summary>
public sealed class DollyClip : TrackClip
{
    /// <summary>Where the camera stands when the shot begins. Without <see cref="To"/> it stays there.</summary>
    [Authored] public Vector3 From { get; set; }

    [Authored] public Vector3? To { get; set; }

    /// <summary>The point in the middle of the picture.</summary>
    [Authored] public Vector3 Look { get; set; }

    [Authored] public Vector3? LookTo { get; set; }

    /// <summary>
    /// Whether all positions are relative to the subject's head instead of its feet, so that a close shot keeps the face.
    /// </summary>
    [Authored] public bool IsClose { get; set; }

    /// <summary>The vertical field of view in degrees.</summary>
    [Authored] public float Lens { get; set; } = 30;

    [Authored] public float Roll { get; set; }

    /// <summary>How far to the right of the middle the subject is seen, as a share of the picture's width.</summary>
    [Authored] public float Aside { get; set; }

    [Authored] public Curve Pace { get; set; } = Curve.Straight;

    internal void Film(Transform subject, VirtualCamera camera)
    {
        const float widescreen = 16 / 9f;
        var share = Pace.At(Progress);
        var body = subject.Node.Get<BattleCharacter>();
        var origin = IsClose && body?.Locator.THead is { } head ? head.Position : subject.Position;
        var size = body?.Size ?? subject.LocalScale.X;
        var seen = ToWorld(Vector3.Lerp(Look, LookTo ?? Look, share));
        camera.Transform.Position = ToWorld(Around(From, To ?? From, share));
        camera.Transform.LookAt(seen);
        camera.RaiseTo(body?.LowestEye() ?? 0, seen);
        // Where the stage leaves no room for a step back, the camera stays and its lens opens.
        var near = CameraRoom.ShareWithin(seen, camera.Transform.Position);
        camera.Transform.Position = Vector3.Lerp(seen, camera.Transform.Position, near);
        var half = MathF.Tan(float.DegreesToRadians(Lens / 2)) / near;
        var turn = MathF.Atan(2 * Aside * widescreen * half);
        camera.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -turn) * camera.Transform.Rotation;
        // A window that is taller than wide screens shows more above and below, not less at the sides.
        camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(half * Nerith.UI.CanvasEx.ScaleWidthRatio));
        camera.Roll = Roll;

        Vector3 ToWorld(Vector3 local) => origin + Vector3.Transform(local * size, subject.Rotation);
    }

    /// <summary>A point on the arc around the subject, so that the camera never passes through it.</summary>
    static Vector3 Around(Vector3 from, Vector3 to, float share)
    {
        var start = MathF.Atan2(from.X, from.Z);
        var end = MathF.Atan2(to.X, to.Z);
        var (sin, cos) = MathF.SinCos(start + MathF.IEEERemainder(end - start, MathF.Tau) * share);
        var distance = float.Lerp(float.Hypot(from.X, from.Z), float.Hypot(to.X, to.Z), share);
        return new(sin * distance, float.Lerp(from.Y, to.Y, share), cos * distance);
    }
}
