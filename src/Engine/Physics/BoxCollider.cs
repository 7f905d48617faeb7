namespace Nerith.Engine;

/// <summary>A box that rays can hit. It moves, turns and scales with its node, which may be a bone.</summary>
public sealed class BoxCollider : Component
{
    internal static readonly List<BoxCollider> Active = [];

    /// <summary>The centre of the box in the node's space.</summary>
    [Authored] public Vector3 Center { get; set; }

    [Authored] public Vector3 Extent { get; set; } = Vector3.One;

    /// <summary>The distance at which a ray enters the box; null if it misses the box or starts inside.</summary>
    public float? Hit(Ray ray)
    {
        if (!Matrix4x4.Invert(Transform.World, out var inward))
            return null;
        // The direction is not normalised, so that distances stay those of the world.
        var distance = Enter(Vector3.Transform(ray.Origin, inward) - Center,
            Vector3.TransformNormal(ray.Direction, inward));
        return distance >= 0 ? distance : null;
    }

    /// <summary>
    /// The number of steps after which a line enters a box of this extent around the origin; negative if the box lies
    /// behind.
    /// </summary>
    float? Enter(Vector3 from, Vector3 step)
    {
        var enter = float.NegativeInfinity;
        var leave = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            var half = Extent[axis] / 2;
            if (step[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > half)
                    return null;
                continue;
            }
            var near = (-half - from[axis]) / step[axis];
            var far = (half - from[axis]) / step[axis];
            enter = MathF.Max(enter, MathF.Min(near, far));
            leave = MathF.Min(leave, MathF.Max(near, far));
        }
        return enter <= leave ? enter : null;
    }

    private protected override void Switch(bool on)
    {
        if (on)
            Active.Add(this);
        else
            Active.Remove(this);
    }
}
