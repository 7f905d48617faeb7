namespace Nerith.Battle;

/// <summary>
/// Films what it is bound to: each clip is one shot, and the next one cuts. Places are in the subject's space (x to her
/// right, z before her) and fit a heroine; they grow with a larger body.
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

public sealed class DollyClip : TrackClip
{
    /// <summary>Where the camera stands at the beginning, and at the end; without an end it stays.</summary>
    [Authored] public Vector3 From { get; set; }

    [Authored] public Vector3? To { get; set; }

    /// <summary>What is in the middle of the picture.</summary>
    [Authored] public Vector3 Look { get; set; }

    [Authored] public Vector3? LookTo { get; set; }

    /// <summary>
    /// Whether all places count from the subject's head in place of her feet, so that a close shot keeps her face.
    /// </summary>
    [Authored] public bool IsClose { get; set; }

    /// <summary>Degrees from the lower to the upper edge.</summary>
    [Authored] public float Lens { get; set; } = 30;

    [Authored] public float Roll { get; set; }

    /// <summary>How far right of the middle the subject ends up, as a share of the picture's width.</summary>
    [Authored] public float Aside { get; set; }

    [Authored] public Curve Pace { get; set; } = Curve.Straight;

    internal void Film(Transform subject, VirtualCamera camera)
    {
        const float widescreen = 16 / 9f;
        var share = Pace.At(Progress);
        var body = subject.Node.Get<BattleCharacter>();
        var origin = IsClose && body?.Locator.THead is { } head ? head.Position : subject.Position;
        var size = body?.Size ?? subject.LocalScale.X;
        var seen = Place(Vector3.Lerp(Look, LookTo ?? Look, share));
        camera.Transform.Position = Place(Around(From, To ?? From, share));
        camera.Transform.LookAt(seen);
        camera.RaiseTo(body?.LowestEye() ?? 0, seen);
        // At the end of the camera's room its lens opens in place of a step back.
        var near = CameraRoom.ShareWithin(seen, camera.Transform.Position);
        camera.Transform.Position = Vector3.Lerp(seen, camera.Transform.Position, near);
        var half = MathF.Tan(float.DegreesToRadians(Lens / 2)) / near;
        var turn = MathF.Atan(2 * Aside * widescreen * half);
        camera.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -turn) * camera.Transform.Rotation;
        // A window that is taller than wide screens shows more above and below, not less at the sides.
        camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(half * Nerith.UI.CanvasEx.ScaleWidthRatio));
        camera.Roll = Roll;

        Vector3 Place(Vector3 local) => origin + Vector3.Transform(local * size, subject.Rotation);
    }

    /// <summary>The way leads around the subject, never through her.</summary>
    static Vector3 Around(Vector3 from, Vector3 to, float share)
    {
        var (start, end) = (MathF.Atan2(from.X, from.Z), MathF.Atan2(to.X, to.Z));
        var (sin, cos) = MathF.SinCos(start + MathF.IEEERemainder(end - start, MathF.Tau) * share);
        var distance = float.Lerp(float.Hypot(from.X, from.Z), float.Hypot(to.X, to.Z), share);
        return new(sin * distance, float.Lerp(from.Y, to.Y, share), cos * distance);
    }
}
