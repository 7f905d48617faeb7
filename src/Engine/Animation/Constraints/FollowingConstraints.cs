namespace Nerith.Engine;

/// <summary>Moves as if its sources were its parent: a weapon in a hand, a plate over a head.</summary>
public sealed class ParentConstraint : Constraint
{
    /// <summary>Where it stands in its source's space.</summary>
    [Authored] public Vector3 Offset { get; set; }

    /// <summary>Degrees in its source's space.</summary>
    [Authored] public Vector3 AngleOffset { get; set; }

    private protected override Pose TargetPose(Transform target) =>
        new(target.ToWorld(Offset), target.Rotation * Angles.ToRotation(AngleOffset), Vector3.One);

    private protected override Pose Follow(Pose own, Pose target) => own with
    {
        Position = ToParent(target.Position),
        Rotation = ToParent(target.Rotation)
    };
}

/// <summary>Stands where its sources stand.</summary>
public sealed class PositionConstraint : Constraint
{
    /// <summary>Metres in the world.</summary>
    [Authored] public Vector3 Offset { get; set; }

    private protected override Pose Follow(Pose own, Pose target) => own with { Position = ToParent(target.Position + Offset) };
}

/// <summary>Is turned as its sources are.</summary>
public sealed class RotationConstraint : Constraint
{
    /// <summary>Degrees, turned after the source.</summary>
    [Authored] public Vector3 Offset { get; set; }

    private protected override Pose Follow(Pose own, Pose target) => own with
    {
        Rotation = ToParent(target.Rotation * Angles.ToRotation(Offset))
    };
}

/// <summary>Is as large as its sources are.</summary>
public sealed class ScaleConstraint : Constraint
{
    /// <summary>Multiplies the size of the sources.</summary>
    [Authored] public Vector3 Factor { get; set; } = Vector3.One;

    private protected override Pose Follow(Pose own, Pose target) =>
        own with { Scale = Vector3.Divide(target.Scale * Factor, Transform.Parent?.Scale ?? Vector3.One) };
}
