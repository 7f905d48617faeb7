using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Turns the node from its own pose towards its sources, by the shortest way and up to a limit, such as a neck, a head
/// or eyes.
/// </summary>
public sealed class AimConstraint : Constraint
{
    /// <summary>The direction in the node's own space that is to point at the sources.</summary>
    [Authored] public Vector3 Forward { get; set; } = Vector3.UnitZ;

    /// <summary>The largest turn in degrees.</summary>
    [Authored, DefaultValue(180f)] public float Limit { get; set; } = 180;

    private protected override Pose Follow(Pose own, Pose target)
    {
        var turn =
            Angles.Between(Vector3.Transform(Forward, own.Rotation), ToParent(target.Position) - own.Position, Limit);
        return own with { Rotation = turn * own.Rotation };
    }
}

/// <summary>Adds the local rotation of the sources to the node's own.</summary>
public sealed class OffsetConstraint : Constraint
{
    private protected override Pose TargetPose(Transform target) => target.LocalPose;

    private protected override Pose Follow(Pose own, Pose target) => own with { Rotation = target.Rotation * own.Rotation };
}
