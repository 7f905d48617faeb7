using Nerith.Timeline;

namespace Nerith.SkillSystem;

/// <summary>Moves a node between points.</summary>
public sealed class TransformMoveTrack : TransformTrack<TransformMoveClip>
{
    protected override void Attach(Transform node) => Borrow(() => node.LocalPosition, position => node.LocalPosition = position);
}

/// <summary>Moves a node from one point to another. Both points are read in every frame, because their anchors may move.</summary>
public sealed class TransformMoveClip : TweenClip
{
    [Authored] public MovePoint From { get; set; } = new();

    /// <summary>The end of the path. Without it, the node stays at the first point.</summary>
    [Authored] public MovePoint To { get; set; } = new();

    /// <summary>The axes of the world along which the node moves.</summary>
    [Authored] public Axes Axes { get; set; } = Axes.All;

    protected override void Process(TrackFrame frame) => Move(Progress);

    /// <summary>Moves the node to the end of the path, because the last frame within a clip comes before its end.</summary>
    protected override void Exit()
    {
        if (Progress >= 1)
            Move(1);
    }

    void Move(float share)
    {
        if (Target<Transform>() is not { } node || From.CalcPosition(Director) is not { } from)
            return;
        if (To.CalcPosition(Director) is not { } to)
        {
            node.Position = from;
            return;
        }
        var moved = Vector3.Lerp(from, to, Math.Clamp(EvaluateCurrentCurve(share), 0, 1));
        var own = node.Position;
        node.Position = new(Along(Axes.X).X, Along(Axes.Y).Y, Along(Axes.Z).Z);

        Vector3 Along(Axes axis) => (Axes & axis) != 0 ? moved : own;
    }
}

/// <summary>A point on the line from one anchor towards another; without the second, the first itself.</summary>
[AuthoredRecord]
public sealed class MovePoint
{
    [Authored] public Exposed<Transform>? Begin { get; set; }
    [Authored] public Exposed<Transform>? End { get; set; }
    [Authored] public DistanceType DistanceType { get; set; }
    [Authored] public float Distance { get; set; } = 0.5f;

    public Vector3? CalcPosition(Director? director)
    {
        if (Begin?.In(director)?.Position is not { } begin)
            return null;
        if (End?.In(director)?.Position is not { } end || end == begin)
            return begin;
        return begin + (DistanceType == DistanceType.Meter ? Vector3.Normalize(end - begin) : end - begin) * Distance;
    }
}

/// <summary>How a distance is given: as a share of the line, or in metres.</summary>
public enum DistanceType { Ratio, Meter }
