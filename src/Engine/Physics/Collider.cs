using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>A simple body that rays can hit. It moves, turns and scales with its node, which may be a bone.</summary>
public abstract class Collider : Component
{
    internal static readonly List<Collider> Active = [];

    /// <summary>The centre of the body in the node's space.</summary>
    [Authored] public Vector3 Center { get; set; }

    /// <summary>The distance at which a ray enters the body; null if it misses the body or starts inside.</summary>
    public float? Hit(Ray ray)
    {
        if (!Matrix4x4.Invert(Transform.World, out var inward))
            return null;
        // The direction is not normalised, so that distances stay those of the world.
        var distance = Enter(Vector3.Transform(ray.Origin, inward) - Center, Vector3.TransformNormal(ray.Direction, inward));
        return distance >= 0 ? distance : null;
    }

    /// <summary>
    /// The number of steps after which a line enters the body, whose centre is the origin; negative if the body lies
    /// behind.
    /// </summary>
    private protected abstract float? Enter(Vector3 from, Vector3 step);

    private protected static float? EnterBall(Vector3 from, Vector3 step, float radius)
    {
        float a = step.LengthSquared(), b = Vector3.Dot(from, step), room = b * b - a * (from.LengthSquared() - radius * radius);
        return room < 0 || a == 0 ? null : (-b - MathF.Sqrt(room)) / a;
    }

    private protected override void Switch(bool on)
    {
        if (on)
            Active.Add(this);
        else
            Active.Remove(this);
    }
}

public sealed class SphereCollider : Collider
{
    [Authored, DefaultValue(0.5f)] public float Radius { get; set; } = 0.5f;

    private protected override float? Enter(Vector3 from, Vector3 step) => EnterBall(from, step, Radius);
}

public sealed class BoxCollider : Collider
{
    [Authored] public Vector3 Extent { get; set; } = Vector3.One;

    private protected override float? Enter(Vector3 from, Vector3 step)
    {
        float enter = float.NegativeInfinity, leave = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            var half = Extent[axis] / 2;
            if (step[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > half)
                    return null;
                continue;
            }
            float near = (-half - from[axis]) / step[axis], far = (half - from[axis]) / step[axis];
            enter = MathF.Max(enter, MathF.Min(near, far));
            leave = MathF.Min(leave, MathF.Max(near, far));
        }
        return enter <= leave ? enter : null;
    }
}

/// <summary>A rod with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored, DefaultValue(0.5f)] public float Radius { get; set; } = 0.5f;

    /// <summary>The length from end to end.</summary>
    [Authored, DefaultValue(2f)] public float Height { get; set; } = 2;

    /// <summary>The direction of the rod, of length 1.</summary>
    [Authored] public Vector3 Axis { get; set; } = Vector3.UnitY;

    private protected override float? Enter(Vector3 from, Vector3 step)
    {
        var half = MathF.Max(Height / 2 - Radius, 0);
        float height = Vector3.Dot(from, Axis), climb = Vector3.Dot(step, Axis);
        if (EnterBall(from - Axis * height, step - Axis * climb, Radius) is { } side && MathF.Abs(height + climb * side) <= half)
            return side;
        var upper = EnterBall(from - Axis * half, step, Radius);
        var lower = EnterBall(from + Axis * half, step, Radius);
        return upper is null || lower < upper ? lower : upper;
    }
}
