namespace Nerith.Engine;

/// <summary>
/// Moves the node as if its sources were its parent, such as a weapon in a hand or a plate over a head.
/// </summary>
public sealed class ParentConstraint : Constraint
{
    /// <summary>The node's place in its source's space.</summary>
    [Authored] public Vector3 Offset { get; set; }

    /// <summary>The node's angles in its source's space, in degrees.</summary>
    [Authored] public Vector3 AngleOffset { get; set; }

    private protected override Pose TargetPose(Transform target) =>
        new(target.ToWorld(Offset), target.Rotation * Angles.ToRotation(AngleOffset), Vector3.One);

    private protected override Pose Follow(Pose own, Pose target) => own with
    {
        Position = ToParent(target.Position),
        Rotation = ToParent(target.Rotation)
    };
}

/// <summary>Places the node where its sources are.</summary>
public sealed class PositionConstraint : Constraint
{
    /// <summary>An offset in the world, in metres.</summary>
    [Authored] public Vector3 Offset { get; set; }

    private protected override Pose Follow(Pose own, Pose target) =>
        own with { Position = ToParent(target.Position + Offset) };
}

/// <summary>Turns the node as its sources are turned.</summary>
public sealed class RotationConstraint : Constraint
{
    /// <summary>Angles that are added to the source's, in degrees.</summary>
    [Authored] public Vector3 Offset { get; set; }

    private protected override Pose Follow(Pose own, Pose target) => own with
    {
        Rotation = ToParent(target.Rotation * Angles.ToRotation(Offset))
    };
}

/// <summary>Gives the node the size of its sources.</summary>
public sealed class ScaleConstraint : Constraint
{
    /// <summary>The factor by which the sources' size is multiplied.</summary>
    [Authored] public Vector3 Factor { get; set; } = Vector3.One;

    private protected override Pose Follow(Pose own, Pose target) =>
        own with { Scale = Vector3.Divide(target.Scale * Factor, Transform.Parent?.Scale ?? Vector3.One) };
}
