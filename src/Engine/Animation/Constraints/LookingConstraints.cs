using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Turns from the pose that it has by itself towards its sources, by the shortest way and not too far: a neck, a head, eyes.
/// </summary>
public sealed class AimConstraint : Constraint
{
    /// <summary>The direction, in its own space, that is to point at the sources.</summary>
    [Authored] public Vector3 Forward { get; set; } = Vector3.UnitZ;

    /// <summary>How many degrees it turns at most.</summary>
    [Authored, DefaultValue(180f)] public float Limit { get; set; } = 180;

    private protected override Pose Follow(Pose own, Pose wish)
    {
        var way = ToParent(wish.Position) - own.Position;
        if (way.LengthSquared() < 1e-8f)
            return own;
        var from = Vector3.Normalize(Vector3.Transform(Forward, own.Rotation));
        var to = Vector3.Normalize(way);
        var axis = Vector3.Cross(from, to);
        // Straight behind, every way is equally short.
        if (axis.LengthSquared() < 1e-10f)
            axis = Vector3.Transform(Vector3.UnitY, own.Rotation);
        var angle = MathF.Min(MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)), Limit * MathF.PI / 180);
        return own with { Rotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), angle) * own.Rotation };
    }
}

/// <summary>Faces its sources and stays upright: a camera, a sign.</summary>
public sealed class LookAtConstraint : Constraint
{
    /// <summary>Degrees of tilt to the side.</summary>
    [Authored, DefaultValue(0f)] public float Roll { get; set; }

    private protected override Pose Follow(Pose own, Pose wish)
    {
        var position = Transform.Parent?.ToWorld(own.Position) ?? own.Position;
        var look = Angles.Look(wish.Position - position, Vector3.UnitY);
        return own with { Rotation = ToParent(look * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Roll * MathF.PI / 180)) };
    }
}
