namespace Nerith.SkillSystem;

/// <summary>
/// Records the path of a blade while a clip is active, and gives it to an effect that draws the trail. The track is bound to
/// the bone that holds the weapon.
/// </summary>
public sealed class TrailTrack : Track<TrailClip, Transform>
{
    /// <summary>
    /// Edges of the trail between two frames. A strike takes only two or three frames, and its trail must still be an arc.
    /// </summary>
    const int EdgesInFrame = 8;

    /// <summary>Seconds of the path that are remembered. No effect shows more.</summary>
    const double Memory = 0.4;

    readonly List<(double Time, Vector3 Grip, Quaternion Turn)> held = [];

    /// <summary>The effect that draws the trail. Its node must be at the world's origin.</summary>
    [Authored] public Exposed<ParticleEffect> Effect { get; set; }

    /// <summary>The lower end of the blade in the bone's space.</summary>
    [Authored] public Vector3 Root { get; set; }

    [Authored] public Vector3 Tip { get; set; }

    protected override void Attach(Transform bone) => held.Clear();

    protected override void Process(Transform bone, TrackFrame frame)
    {
        if (Effect.In(Director) is not { } effect)
            return;
        var now = Director!.Time;
        if (held is not [.., var last] || now > last.Time)
            held.Add((now, bone.Position, bone.Rotation));
        while (held[0].Time < now - Memory)
            held.RemoveAt(0);
        effect.Sweep.Clear();
        if (Clips.LastOrDefault(clip => clip.Start <= now) is not { } stroke)
            return;
        for (var i = 0; i < held.Count - 1; i++)
            for (var edge = 1f; edge <= EdgesInFrame; edge++)
            {
                var (time, grip, turn) = Between(i, edge / EdgesInFrame);
                if (time >= stroke.Start && time <= stroke.End)
                    effect.Sweep.Add(new(grip + Vector3.Transform(Root, turn), grip + Vector3.Transform(Tip, turn), (float)(now - time)));
            }
    }

    protected override void End() => Effect.In(Director)?.Sweep.Clear();

    (double Time, Vector3 Grip, Quaternion Turn) Between(int index, float t)
    {
        var (from, to) = (held[index], held[index + 1]);
        // A Catmull-Rom spline through the grips of four frames.
        Vector3 a = held[Math.Max(index - 1, 0)].Grip, b = from.Grip;
        Vector3 c = to.Grip, d = held[Math.Min(index + 2, held.Count - 1)].Grip;
        var grip = b + t * ((c - a) / 2 + t * (a - b * 2.5f + c * 2 - d / 2 + t * ((b - c) * 1.5f + (d - a) / 2)));
        return (double.Lerp(from.Time, to.Time, t), grip, Quaternion.Slerp(from.Turn, to.Turn, t));
    }
}

/// <summary>A time in which a blade leaves a trail.</summary>
public sealed class TrailClip : TrackClip;
