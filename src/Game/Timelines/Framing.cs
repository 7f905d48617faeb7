namespace Nerith.Timeline;

/// <summary>
/// A camera's pose and lens, and the geometry to find one for a subject. Positions in the picture go from 0 to 1, with y
/// pointing up.
/// </summary>
public readonly struct Framing(float yaw, float pitch, float fieldOfView, float aspect)
{
    public Vector3 Position { get; private init; }
    public float Pitch { get; } = pitch;
    public float FieldOfView { get; private init; } = fieldOfView;
    public Quaternion Rotation { get; } = Angles.ToRotation(new(pitch, yaw, 0));

    /// <summary>Width and height of the visible area at a distance of one metre.</summary>
    public Vector2 Span { get; private init; } =
        new Vector2(aspect, 1) * 2 * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);

    /// <summary>The bounding box of some points in the picture.</summary>
    public Rect Cover(IEnumerable<Vector3> points)
    {
        var least = new Vector2(float.MaxValue);
        var most = new Vector2(float.MinValue);
        foreach (var point in points)
        {
            var seen = Seen(point);
            var position = new Vector2(seen.X, seen.Y) / MathF.Max(seen.Z, 0.01f) / Span + new Vector2(0.5f);
            least = Vector2.Min(least, position);
            most = Vector2.Max(most, position);
        }
        return new(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }

    /// <summary>
    /// Moves the camera, without turning it, to the nearest position from which all points are within a part of the
    /// picture.
    /// </summary>
    public Framing Fit(IEnumerable<Vector3> points, Rect window)
    {
        // Each edge of the window defines a plane through the camera, which is moved until it touches the first point.
        var low = Slope(window.At(Vector2.Zero));
        var high = Slope(window.At(Vector2.One));
        var lowReach = new Vector2(float.MaxValue);
        var highReach = new Vector2(float.MinValue);
        foreach (var seen in points.Select(Seen))
        {
            lowReach = Vector2.Min(lowReach, new Vector2(seen.X, seen.Y) - low * seen.Z);
            highReach = Vector2.Max(highReach, new Vector2(seen.X, seen.Y) - high * seen.Z);
        }
        var depths = (lowReach - highReach) / (high - low);
        var ahead = MathF.Min(depths.X, depths.Y);
        var aside = (lowReach + highReach + (low + high) * ahead) / 2;
        return this with { Position = Position + Vector3.Transform(new Vector3(aside, ahead), Rotation) };
    }

    /// <summary>A copy with another field of view.</summary>
    public Framing Through(float fieldOfView) => this with
    {
        FieldOfView = fieldOfView,
        Span = Span * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2) / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2)
    };

    /// <summary>Distance of a point in front of the camera, along its direction.</summary>
    public float DepthOf(Vector3 point) => Seen(point).Z;

    Vector3 Seen(Vector3 point) => Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation));

    Vector2 Slope(Vector2 position) => (position - new Vector2(0.5f)) * Span;
}
