namespace Nerith.Engine;

/// <summary>A line of sight in the space of an interface element.</summary>
readonly record struct Sight(Vector3 From, Vector3 Along)
{
    /// <summary>The same line in the space of an element below.</summary>
    public Sight Into(Transform child)
    {
        var scale = child.LocalScale;
        // An element that is flat along its own depth still has a front.
        if (scale.Z == 0)
            scale.Z = 1;
        var (from, along) = (From - child.LocalPosition, Along);
        if (!child.LocalRotation.IsIdentity)
        {
            var back = Quaternion.Conjugate(child.LocalRotation);
            from = Vector3.Transform(from, back);
            along = Vector3.Transform(along, back);
        }
        return new Sight(from / scale, along / scale);
    }

    /// <summary>Where the line meets the element's plane; none when it runs beside it, or the element has no extent.</summary>
    public Vector2? Point
    {
        get
        {
            var point = From - Along * (From.Z / Along.Z);
            return float.IsFinite(point.X) && float.IsFinite(point.Y) ? new Vector2(point.X, point.Y) : null;
        }
    }
}
