namespace Nerith.Timeline;

/// <summary>A camera's place and lens, and the geometry by which one is found. Pictures count from 0 to 1, y upwards.</summary>
public readonly struct Framing(float yaw, float pitch, float fieldOfView, float aspect)
{
    public Vector3 Position { get; private init; }
    public float Pitch { get; } = pitch;
    public float FieldOfView { get; private init; } = fieldOfView;
    public Quaternion Rotation { get; } = Angles.ToRotation(new(pitch, yaw, 0));

    /// <summary>What the picture spans at a distance of one metre.</summary>
    public Vector2 Span { get; private init; } = new Vector2(aspect, 1) * 2 * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);

    /// <summary>The part of the picture that the points take.</summary>
    public Rect Cover(IEnumerable<Vector3> points)
    {
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var point in points)
        {
            var seen = Seen(point);
            var place = new Vector2(seen.X, seen.Y) / MathF.Max(seen.Z, 0.01f) / Span + new Vector2(0.5f);
            least = Vector2.Min(least, place);
            most = Vector2.Max(most, place);
        }
        return new(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }

    /// <summary>Moves without turning, to the nearest place from which all points lie within the window.</summary>
    public Framing Fit(IEnumerable<Vector3> points, Rect window)
    {
        // Each edge of the window is a plane through the camera; it is pushed in until it touches a point.
        var (low, high) = (Slope(window.At(Vector2.Zero)), Slope(window.At(Vector2.One)));
        var (lowReach, highReach) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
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

    /// <summary>The same view through another lens.</summary>
    public Framing Through(float fieldOfView) => this with
    {
        FieldOfView = fieldOfView,
        Span = Span * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2) / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2)
    };

    /// <summary>How far ahead of the camera a point lies.</summary>
    public float DepthOf(Vector3 point) => Seen(point).Z;

    Vector3 Seen(Vector3 point) => Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation));

    Vector2 Slope(Vector2 place) => (place - new Vector2(0.5f)) * Span;
}
