namespace Nerith.Engine;

/// <summary>A line of sight in the space of an interface element.</summary>
readonly record struct LocalRay(Vector3 Origin, Vector3 Direction)
{
    /// <summary>The same line in the space of an element below.</summary>
    public LocalRay Into(Transform child)
    {
        var scale = child.LocalScale;
        // An element that is flat along its own depth still has a front.
        if (scale.Z == 0)
            scale.Z = 1;
        var (origin, direction) = (Origin - child.LocalPosition, Direction);
        if (!child.LocalRotation.IsIdentity)
        {
            var back = Quaternion.Conjugate(child.LocalRotation);
            origin = Vector3.Transform(origin, back);
            direction = Vector3.Transform(direction, back);
        }
        return new LocalRay(origin / scale, direction / scale);
    }

    /// <summary>Where the line meets the element's plane; none when it runs beside it, or the element has no extent.</summary>
    public Vector2? Point
    {
        get
        {
            var point = Origin - Direction * (Origin.Z / Direction.Z);
            return float.IsFinite(point.X) && float.IsFinite(point.Y) ? new Vector2(point.X, point.Y) : null;
        }
    }
}
