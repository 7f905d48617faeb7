namespace Nerith.Timeline;

/// <summary>
/// A shot that says whom it shows and how much of them, and finds the camera's place from their bodies. It keeps its own
/// time, so that it goes on drifting while the story waits for the reader.
/// </summary>
public sealed class StoryShotClip : CameraClip
{
    /// <summary>Metres from the middle of a face to above the hair, and to beside the shoulders.</summary>
    const float Crown = 0.19f, Shoulder = 0.2f;

    /// <summary>Seconds in which the camera catches up with a head; it must not nod along.</summary>
    const float Lag = 0.9f;

    const float LowestEye = 0.25f;

    readonly List<Vector3> points = [];
    float shown;

    [Authored] public List<Subject> Subjects { get; set; } = [];
    [Authored] public ShotView From { get; set; } = new();
    [Authored] public ShotView To { get; set; } = new();

    /// <summary>How long the way from one view to the other takes, and how it spends that time.</summary>
    [Authored] public float Seconds { get; set; } = 8;
    [Authored] public Curve Pace { get; set; } = Curve.Straight;

    protected override void Enter() => shown = 0;

    protected override void Process(TrackFrame frame)
    {
        if (Camera.In(Director) is not { } camera)
            return;
        Gather(catchesUp: shown == 0 ? 1 : 1 - MathF.Exp(-Engine.Time.Delta / Lag));
        if (points.Count == 0)
            return;
        var view = ShotView.Mix(From, To, Pace.At(MathF.Min(shown / Seconds, 1)));
        var shot = new Framing(view.Yaw, view.Pitch, view.Lens, Target<Camera>()?.Aspect ?? 16 / 9f)
            .Fit(points, view.Window(side: 1, ceiling: float.MaxValue));
        camera.Transform.Position = shot.Position with { Y = MathF.Max(shot.Position.Y, LowestEye) };
        camera.Transform.Rotation = shot.Rotation;
        camera.FieldOfView = view.Lens;
        camera.Roll = view.Roll;
        if (!frame.IsEvaluation)
            shown += Engine.Time.Delta;
    }

    void Gather(float catchesUp)
    {
        points.Clear();
        foreach (var subject in Subjects)
        {
            if (subject.Who.In(Director) is not { } node)
                continue;
            subject.Head = Vector3.Lerp(subject.Head, node.FaceOrSelf().Position - node.Transform.Position, catchesUp);
            var feet = subject.Feet ?? node.Transform.Position;
            var face = feet + subject.Head;
            var low = face with { Y = MathF.Max(face.Y - subject.Reach, subject.Head.Y > 0 ? feet.Y : float.MinValue) };
            points.Add(face + Vector3.UnitY * Crown * subject.Size);
            foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
                points.Add(Vector3.Lerp(face, low, 0.5f) + side * Shoulder * subject.Size);
            points.Add(low);
            // Who goes on all fours is as long behind her feet as before them.
            if (low.Y == feet.Y)
                points.Add(feet - subject.Head with { Y = 0 } * 1.4f);
        }
    }

    /// <summary>Somebody or something in the picture.</summary>
    [AuthoredRecord]
    public sealed class Subject
    {
        [Authored] public Exposed<Scenode> Who { get; set; }

        /// <summary>Metres below her face that are shown, at most down to her feet.</summary>
        [Authored] public float Reach { get; set; } = 0.6f;

        /// <summary>How broad she is, against a heroine.</summary>
        [Authored] public float Size { get; set; } = 1;

        /// <summary>Where the shot expects her, so that she may walk into it or out of it; without it, it goes along.</summary>
        [Authored] public Vector3? Feet { get; set; }

        /// <summary>From her feet to her face, as the camera has caught up with it.</summary>
        internal Vector3 Head { get; set; }
    }
}
