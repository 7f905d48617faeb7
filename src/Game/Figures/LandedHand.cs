namespace Nerith.Figures;

/// <summary>
/// How a hand lies on the surfaces around the place that it was sent to: its palm on them, its fingers closed until
/// they meet something. All of it is in the space of that place, where the palm looks down and the fingers point along
/// +z.
/// </summary>
/// <param name="Index">How far the first and the second joint of the index finger are bent; 1 is a fist.</param>
/// <param name="Fingers">The same for the other fingers.</param>
/// <param name="Thumb">The same for the thumb.</param>
readonly record struct LandedHand(Vector3 Offset, Quaternion Tilt, Vector2 Index, Vector2 Fingers, Vector2 Thumb)
{
    /// <summary>Metres around the place in which surfaces matter.</summary>
    public const float Reach = 0.19f;

    /// <summary>
    /// How far the palm goes to find a surface: up out of a body, up through something thin, down, and aside; and how
    /// much room it needs above.
    /// </summary>
    const float Up = 0.12f, Near = 0.03f, Down = 0.12f, Beside = 0.06f, Room = 0.04f;

    /// <summary>The most degrees by which a hand turns to lie on a slope.</summary>
    const float MostTilt = 45;

    /// <summary>How far fingers close that nobody has told how far; and how far, if there is nothing to close on.</summary>
    const float OwnGrip = 0.75f, AtEase = 0.1f;

    /// <summary>From this grip on a hand grasps.</summary>
    const float Grasp = 0.6f;

    /// <summary>A resting finger is a little bent. This stretches it.</summary>
    const float Stretched = -0.3f;

    /// <summary>Fingers that close less lie on something flat.</summary>
    const float FlatEnough = 0.2f;

    const int Steps = 48;

    enum Facing { Up, Down, Both }

    /// <param name="grip">The most by which fingers close; null if that is left to the shape.</param>
    /// <param name="surfaces">In the space of the place.</param>
    public static LandedHand On(IReadOnlyList<SolidTriangle> surfaces, HandShape shape, float? grip)
    {
        var free = new Vector2(grip ?? AtEase);
        var landed = new LandedHand(Vector3.Zero, Quaternion.Identity, free, free, free);
        if (surfaces.Count == 0)
            return landed;
        var palm = shape.Palm;
        var first = Top(surfaces, palm);
        var slope = first is var (top, _) ? Slope(surfaces, palm * 1.5f, top) : Nearest(surfaces);
        var tilt = Angles.Between(Vector3.UnitY, slope, MostTilt);
        var rest = Top(Turn(surfaces, tilt, Vector3.Zero), palm) ?? first;
        if (rest is var (height, _))
            landed = landed with
            {
                Offset = Vector3.Transform(Vector3.UnitY * (height - shape.SkinHeight), tilt), Tilt = tilt
            };
        var around = Turn(surfaces, landed.Tilt, landed.Offset);
        // Who grasps something doesn't mind what is behind it.
        if (grip >= Grasp && rest is var (_, grasped))
            around.RemoveAll(surface => surface.Thing != grasped);
        var space = new FingerSpace(around);
        landed = landed with
        {
            Index = Close(HandShape.Finger.Index), Fingers = Close(HandShape.Finger.Others), Thumb = Close(HandShape.Finger.Thumb)
        };
        var isFlat = MathF.Max(landed.Index.X, landed.Fingers.X) < FlatEnough;
        return grip >= 1 && isFlat ? landed.AsFist(shape) : landed;

        Vector2 Close(HandShape.Finger finger) => Closed(space, shape, finger, grip ?? OwnGrip) ?? free;
    }

    public static LandedHand Between(in LandedHand from, in LandedHand to, float share) => new(
        Vector3.Lerp(from.Offset, to.Offset, share), Quaternion.Slerp(from.Tilt, to.Tilt, share),
        Vector2.Lerp(from.Index, to.Index, share), Vector2.Lerp(from.Fingers, to.Fingers, share),
        Vector2.Lerp(from.Thumb, to.Thumb, share));

    /// <summary>Who lays a fist on something flat means a fist, and the fingers are between it and the palm.</summary>
    LandedHand AsFist(HandShape shape)
    {
        Span<Vector4> points = stackalloc Vector4[HandShape.Points];
        shape.Pose(HandShape.Finger.Others, Vector2.One, points);
        var lowest = float.MaxValue;
        foreach (var point in points)
            lowest = MathF.Min(lowest, point.Y - point.W);
        var lift = Vector3.UnitY * (shape.SkinHeight - lowest);
        return new(Offset + Vector3.Transform(lift, Tilt), Tilt, Vector2.One, Vector2.One, Vector2.One);
    }

    static List<SolidTriangle> Turn(IReadOnlyList<SolidTriangle> surfaces, Quaternion tilt, Vector3 offset)
    {
        var back = Quaternion.Inverse(tilt);
        return
        [
            .. surfaces.Select(one =>
                new SolidTriangle(Turned(one.A), Turned(one.B), Turned(one.C), Vector3.Transform(one.Normal, back), one.Thing))
        ];

        Vector3 Turned(Vector3 corner) => Vector3.Transform(corner - offset, back);
    }

    /// <summary>
    /// The height on which a palm of this size comes to lie: of all surfaces that look up and have room above them, the
    /// one nearest to where it was sent. Null if there is none.
    /// </summary>
    public static (float Height, Scenode Thing)? Top(IReadOnlyList<SolidTriangle> surfaces, Vector2 palm)
    {
        var layers = new List<(float Bottom, float Top, Facing Facing, Scenode Thing)>();
        foreach (var surface in surfaces)
            if (Cut(surface, palm) is { Count: > 2 } cut)
                layers.Add((cut.Min(static point => point.Y), cut.Max(static point => point.Y), FacingOf(surface), surface.Thing));
        layers.Sort(static (one, other) => one.Bottom.CompareTo(other.Bottom));
        (float Height, Scenode Thing)? best = null;
        for (var first = 0; first < layers.Count;)
        {
            var (bottom, top, facing, thing) = layers[first];
            var next = first + 1;
            for (; next < layers.Count && layers[next].Bottom < top + Room; next++)
                if (layers[next].Top > top)
                    (_, top, facing, thing) = layers[next];
            // From within a body the way is up to its skin. What begins above the hand with its lower side is something else.
            var isAbove = bottom > 0 && layers[first].Facing != Facing.Up;
            var isInReach = top > -Down && top < (isAbove ? Near : Up);
            var isFarther = MathF.Abs(top) > MathF.Abs(best?.Height ?? float.MaxValue);
            if (facing != Facing.Down && isInReach && !isFarther)
                best = (top, thing);
            first = next;
        }
        return best;
    }

    static Facing FacingOf(in SolidTriangle surface) =>
        surface.Normal == Vector3.Zero ? Facing.Both : surface.Normal.Y > 0 ? Facing.Up : Facing.Down;

    /// <summary>Where the nearest surface looks that a hand beside it could lie on.</summary>
    static Vector3 Nearest(IReadOnlyList<SolidTriangle> surfaces)
    {
        var (nearest, normal) = (Beside * Beside, Vector3.UnitY);
        foreach (var surface in surfaces)
            if (surface.Normal.Y > 0.4f && surface.DistanceSquared(Vector3.Zero) is var distance && distance < nearest)
                (nearest, normal) = (distance, surface.Normal);
        return normal;
    }

    /// <summary>Where the surface looks, on the whole, that lies at this height.</summary>
    static Vector3 Slope(IReadOnlyList<SolidTriangle> surfaces, Vector2 palm, float height)
    {
        var sum = Vector3.UnitY * 1e-6f;
        foreach (var surface in surfaces)
        {
            if (Cut(surface, palm) is not { Count: > 2 } cut || MathF.Abs(cut.Average(static point => point.Y) - height) > Near)
                continue;
            var area = Vector3.Zero;
            for (var corner = 2; corner < cut.Count; corner++)
                area += Vector3.Cross(cut[corner - 1] - cut[0], cut[corner] - cut[0]);
            // What looks down is the other side of it.
            if (surface.Normal == Vector3.Zero || surface.Normal.Y > 0)
                sum += area.Y < 0 ? -area : area;
        }
        return sum;
    }

    /// <summary>The part of a triangle that is above or below the palm.</summary>
    static IReadOnlyList<Vector3> Cut(in SolidTriangle surface, Vector2 palm)
    {
        var min = Vector3.Min(surface.A, Vector3.Min(surface.B, surface.C));
        var max = Vector3.Max(surface.A, Vector3.Max(surface.B, surface.C));
        if (min.X > palm.X || min.Z > palm.Y || max.X < -palm.X || max.Z < -palm.Y)
            return [];
        List<Vector3> shape = [surface.A, surface.B, surface.C];
        ReadOnlySpan<Vector4> sides = [new(1, 0, 0, palm.X), new(-1, 0, 0, palm.X), new(0, 0, 1, palm.Y), new(0, 0, -1, palm.Y)];
        foreach (var side in sides)
        {
            var cut = new List<Vector3>(shape.Count + 1);
            for (var corner = 0; corner < shape.Count; corner++)
            {
                var (from, to) = (shape[corner], shape[(corner + 1) % shape.Count]);
                var (inside, next) = (Inside(from, side), Inside(to, side));
                if (inside >= 0)
                    cut.Add(from);
                if (inside >= 0 != next >= 0)
                    cut.Add(Vector3.Lerp(from, to, inside / (inside - next)));
            }
            shape = cut;
            if (shape.Count == 0)
                break;
        }
        return shape;

        static float Inside(Vector3 point, Vector4 side) => side.W - point.X * side.X - point.Z * side.Z;
    }

    /// <summary>
    /// How far a finger closes until it lies on something; null if it meets nothing. Both joints bend together. When the first part lies on
    /// something, the end goes on alone.
    /// </summary>
    public static Vector2? Closed(FingerSpace around, HandShape shape, HandShape.Finger finger, float most)
    {
        var closed = new Vector2(Stretched);
        var step = (most - Stretched) / Steps;
        Span<Vector4> points = stackalloc Vector4[HandShape.Points];
        var isRootFree = true;
        for (var count = 0; count <= Steps; count++)
        {
            var next = isRootFree ? closed + new Vector2(step) : closed + new Vector2(0, step);
            shape.Pose(finger, next, points);
            if (around.Meets(points[HandShape.RootPoints..]))
                return closed;
            if (isRootFree && around.Meets(points[..HandShape.RootPoints]))
                isRootFree = false;
            else
                closed = next;
        }
        return isRootFree ? null : closed;
    }
}
