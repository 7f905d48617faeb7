namespace Nerith.Timeline;

/// <summary>
/// A shot that is defined by its subjects and how much of them is visible; the camera's position follows from their
/// bodies. It runs on its own time, so that it continues to drift while the story waits for the player.
/// </summary>
public sealed class StoryShotClip : CameraClip
{
    /// <summary>Metres from the middle of a face to above the hair, and to either side of the shoulders.</summary>
    const float Crown = 0.19f, Shoulder = 0.2f;

    /// <summary>Time constant in seconds with which the camera follows a head, so that it does not nod along.</summary>
    const float Lag = 0.9f;

    const float LowestEye = 0.25f;

    /// <summary>The millimetres of the lens that softens the background.</summary>
    const float LensLength = 50;

    readonly List<Vector3> points = [];
    Vector3 last;
    float shown;

    [Authored] public List<Subject> Subjects { get; set; } = [];
    [Authored] public ShotView From { get; set; } = new();
    [Authored] public ShotView To { get; set; } = new();

    /// <summary>Seconds from the first view to the second one.</summary>
    [Authored] public float Seconds { get; set; } = 8;
    [Authored] public Curve Pace { get; set; } = Curve.Straight;

    /// <summary>
    /// The f-number with which everything softens that is not as far away as the last subject, if the player's quality level
    /// includes it. At 0 all is sharp.
    /// </summary>
    [Authored] public float Aperture { get; set; }

    DepthOfField? Focus => Target<Camera>()?.Node.Get<StageResolutionCamera>()?.Volume_stage.Alive()?.Profile?.Get<DepthOfField>();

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
        if (Aperture > 0 && Focus is { } focus)
        {
            focus.IsOn = StageResolutionCamera.AffordsDepthOfField(GameQualitySettings.Instance.GetQualityLevel());
            Set(focus.FocusDistance, shot.DepthOf(last));
            Set(focus.Aperture, Aperture);
            Set(focus.FocalLength, LensLength);
        }
        if (!frame.IsEvaluation)
            shown += Engine.Time.Delta;
    }

    protected override void Exit()
    {
        if (Aperture > 0)
            Focus?.IsOn = false;
    }

    static void Set(Setting<float> setting, float value)
    {
        setting.IsSet = true;
        setting.Value = value;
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
            var face = last = feet + subject.Head;
            var low = face with { Y = MathF.Max(face.Y - subject.Reach, subject.Head.Y > 0 ? feet.Y : float.MinValue) };
            points.Add(face + Vector3.UnitY * Crown * subject.Size);
            foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
                points.Add(Vector3.Lerp(face, low, 0.5f) + side * Shoulder * subject.Size);
            points.Add(low);
            // The subject is on all fours, so the body extends as far behind the feet as in front of them.
            if (low.Y == feet.Y)
                points.Add(feet - subject.Head with { Y = 0 } * 1.4f);
        }
    }

    /// <summary>A character or an object in the picture.</summary>
    [AuthoredRecord]
    public sealed class Subject
    {
        [Authored] public Exposed<Scenode> Who { get; set; }

        /// <summary>Metres that are visible below the face, at most down to the feet.</summary>
        [Authored] public float Reach { get; set; } = 0.6f;

        /// <summary>Size relative to a heroine.</summary>
        [Authored] public float Size { get; set; } = 1;

        /// <summary>
        /// Fixed position of the feet, so that the subject can walk into the shot or out of it. If null, the camera
        /// follows.
        /// </summary>
        [Authored] public Vector3? Feet { get; set; }

        /// <summary>Smoothed vector from the feet to the face.</summary>
        internal Vector3 Head { get; set; }
    }
}
