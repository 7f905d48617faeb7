namespace Nerith.SkillSystem;

/// <summary>
/// A track that moves, turns or scales a node. After a clip the node stays as it is, of two clips at once the later one
/// counts, and when the timeline ends the node is put back.
/// </summary>
public abstract class TransformTrack<TClip> : Track<TClip, Transform> where TClip : TrackClip;

/// <summary>Resizes a node.</summary>
public sealed class TransformScaleTrack : TransformTrack<TransformScaleClip>
{
    protected override void Attach(Transform node)
    {
        Borrow(() => node.LocalScale, scale => node.LocalScale = scale);
        foreach (var clip in Clips)
            clip.CalcDistance();
    }
}

/// <summary>Scales the node by the distance between two anchors at the beginning of the timeline.</summary>
public sealed class TransformScaleClip : TrackClip
{
    float scale = 1;

    [Authored] public Exposed<Transform>? From { get; set; }
    [Authored] public Exposed<Transform>? To { get; set; }

    /// <summary>The distance in metres at which the scale is 1.</summary>
    [Authored] public float BaseDistance { get; set; } = 10;

    internal void CalcDistance() => scale = From?.In(Director) is { } from && To?.In(Director) is { } to
        ? Vector3.Distance(from.Position, to.Position) / BaseDistance
        : 1;

    protected override void Process(TrackFrame frame) => Target<Transform>()?.LocalScale = new Vector3(scale);
}

/// <summary>Turns a node towards a point.</summary>
public sealed class TransformLookAtTrack : TransformTrack<TransformLookAtClip>
{
    protected override void Attach(Transform node) => Borrow(() => node.LocalRotation, rotation => node.LocalRotation = rotation);
}

/// <summary>Turns the node towards an anchor, or into the direction in which another one faces.</summary>
public sealed class TransformLookAtClip : TrackClip
{
    [Authored] public Exposed<Transform>? LookAt { get; set; }
    [Authored] public Exposed<Transform>? LookForward { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (Target<Transform>() is not { } node)
            return;
        if (LookAt?.In(Director) is { } seen)
            node.LookAt(seen.Position);
        else if (LookForward?.In(Director) is { } model)
            node.LookAt(node.Position + model.Forward);
    }
}
