namespace Nerith.Engine;

/// <summary>A ray in the space of an interface element.</summary>
readonly record struct LocalRay(Vector3 Origin, Vector3 Direction)
{
    /// <summary>The same ray in the space of a child.</summary>
    public LocalRay Into(Transform child)
    {
        var scale = child.LocalScale;
        // A scale of 0 along the depth must not make the element untouchable.
        if (scale.Z == 0)
            scale.Z = 1;
        var origin = Origin - child.LocalPosition;
        var direction = Direction;
        if (!child.LocalRotation.IsIdentity)
        {
            var back = Quaternion.Conjugate(child.LocalRotation);
            origin = Vector3.Transform(origin, back);
            direction = Vector3.Transform(direction, back);
        }
        return new LocalRay(origin / scale, direction / scale);
    }

    /// <summary>
    /// Where the ray meets the element's plane; null when it runs along the plane, or when the element has no extent.
    /// </summary>
    public Vector2? Point
    {
        get
        {
            var point = Origin - Direction * (Origin.Z / Direction.Z);
            return float.IsFinite(point.X) && float.IsFinite(point.Y) ? new Vector2(point.X, point.Y) : null;
        }
    }
}
