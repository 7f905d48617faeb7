using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// From the widest to the nearest: up to <c>Group</c> everybody is in the picture, up to <c>Two</c> those who talk with each other, and
/// from <c>Over</c> on one figure. In a profile two face each other, and one alone is seen from the side; <c>Over</c> looks over the
/// listener's shoulder, and <c>Hands</c> at what somebody holds.
/// </summary>
enum ShotSize { Wide, Group, Profile, Two, Over, Medium, Near, Close, Hands }

/// <summary>
/// Finds the camera for a shot. It stays on the player's side of the cast, so that everybody stays on one side of the
/// screen, and it steps aside or nearer until no bystander covers anybody or is cut by the edge. People are given as
/// the places of their eyes.
/// </summary>
static class Framing
{
    const float BodyWidth = 0.5f, FaceWidth = 0.3f, HairWidth = 0.38f;

    /// <summary>With the arms that gestures put out.</summary>
    const float ArmSpan = 0.8f;

    /// <summary>
    /// The height of eyes in the picture, above its middle. It is the upper third, which also keeps every face above
    /// the text window.
    /// </summary>
    const float EyeLine = 0.38f;

    /// <summary>
    /// The lens of shots that show people and the place behind them, in degrees. With a longer one there is nothing but a blurred wall.
    /// </summary>
    const float PlaceLens = 38;

    /// <summary>
    /// How far below the eyes the camera stands, as a fraction of the picture's height: at the breast, so that roofs, crowns and sky are seen, and less ground.
    /// </summary>
    const float Lowered = 0.14f;

    /// <summary>The furthest that a single figure stands from the picture's middle.</summary>
    const float FurthestAside = 0.45f;

    /// <summary>A wide shot of the place and everybody in it.</summary>
    /// <param name="hasCrowd">Whether the camera stands higher, so that people behind people are seen.</param>
    public static View Wide(IReadOnlyList<Vector3> people, float side, bool hasCrowd)
    {
        var height = Math.Max(3.5f, (Width(people) + 2.6f) / View.Aspect);
        return View.Of(Middle(people), new(0, people.Count > 0 ? 0.2f : -0.1f), side, height, fov: 42, lift: hasCrowd ? height * 0.2f : 0);
    }

    public static View Together(IReadOnlyList<Vector3> people, IReadOnlyList<Vector3> bystanders,
        IReadOnlyList<Vector3> crowd, float side)
    {
        var middle = Middle(people);
        var height = Math.Max(1.2f, (Width(people) + 1.15f) / View.Aspect);
        return Best(people, bystanders, crowd,
            from step in (float[])[0, 8, -8, 16, -16, 28, -28]
            from room in (float[])[1, 0.92f, 1.12f]
            select (View.Of(middle, new(0, EyeLine), CastLayout.Facing(middle) / 3 + side + step, height * room,
                PlaceLens, lift: -Lowered * height),
                Math.Abs(step) / 16 + Math.Abs(room - 1) * 4));
    }

    /// <summary>Over a listener's shoulder, which is large before the speaker.</summary>
    /// <param name="showsHands">Whether the speaker's hands are seen above the text window.</param>
    public static View Over(
        Vector3 speaker, Vector3 listener, IReadOnlyList<Vector3> bystanders, IReadOnlyList<Vector3> crowd, bool showsHands)
    {
        const float Fov = 26;
        var across = CastLayout.Yaw(speaker, listener);
        var near = CastLayout.Direction(across + 25).Z > CastLayout.Direction(across - 25).Z ? 1 : -1;
        var apart = Vector3.Distance(speaker with { Y = 0 }, listener with { Y = 0 });
        return Best([speaker], bystanders, crowd,
            from aside in (float[])[22, 25, 19, 28, 32]
            from behind in (float[])[0.8f, 0.7f, 0.95f]
            from room in (float[])[0.3f, 0.2f, 0.4f, 0.1f]
            let view = View.Of(speaker, new(-near * room, showsHands ? 0.5f : 0.3f), across + near * aside,
                (apart + behind) * 2 * float.TanPi(Fov / 360), Fov, lift: 0.03f)
            select (view, Math.Abs(behind - 0.8f) * 5 + Math.Abs(room - 0.3f) * 4 + Math.Abs(Inwards(view) - 0.5f) * 8));

        // How near to the picture's middle the listener's hair reaches.
        float Inwards(View view)
        {
            var (left, right) = view.Span(listener, HairWidth);
            return near > 0 ? left : -right;
        }
    }

    /// <summary>From the side, with room before somebody who is alone, and turns her head to the player.</summary>
    /// <param name="facing">The direction of her body.</param>
    /// <param name="side">1 or -1: on which side of her the camera stands, if both are the player's.</param>
    public static View Beside(Vector3 eyes, float facing, int side, IReadOnlyList<Vector3> crowd)
    {
        const float Round = 58;
        var ahead = CastLayout.Direction(facing + Round).Z - CastLayout.Direction(facing - Round).Z;
        if (Math.Abs(ahead) > 0.2f)
            side = Math.Sign(ahead);
        return Best([eyes], [], crowd,
            from step in (float[])[0, 8, -8, 16, -16, 26]
            select (View.Of(eyes, new(-side * 0.3f, EyeLine), facing + side * (Round - step), height: 1.08f, PlaceLens, lift: -Lowered),
                Math.Abs(step) / 14));
    }

    /// <summary>
    /// Close on something in somebody's hands, above the text window. The camera looks down at it past her, so that the ground is behind it.
    /// </summary>
    /// <param name="facing">The direction of her body.</param>
    public static View Hands(Vector3 thing, float facing, Grip grip)
    {
        const float Fov = 20;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(grip.Pitch));
        return View.Of(thing, new(-0.16f, 0.28f), facing + grip.Turn, grip.Size * cos, Fov, lift: grip.Size / 2 / float.TanPi(Fov / 360) * sin);
    }

    /// <param name="looksAt">Null for one who looks into the camera.</param>
    /// <param name="turn">Degrees by which the camera stands aside if the figure looks into it.</param>
    /// <param name="lift">The camera's height above the eyes, as a fraction of the picture's height.</param>
    /// <param name="showsHands">Whether the hands are seen above the text window, in all but a close shot.</param>
    public static View Single(
        ShotSize size, Vector3 eyes, Vector3? looksAt, IReadOnlyList<Vector3> bystanders, IReadOnlyList<Vector3> crowd,
        float turn, float lift, bool showsHands)
    {
        // A wide lens too near would round a face.
        var (height, eyeLine, fov) = size switch
        {
            ShotSize.Close => (0.5f, 0.2f, 28),
            ShotSize.Near => showsHands ? (0.86f, 0.5f, 34) : (0.7f, 0.32f, 34),
            _ => showsHands ? (1.02f, 0.54f, PlaceLens) : (0.94f, EyeLine, PlaceLens),
        };
        var wanted = CastLayout.Facing(eyes) / 2 + turn;
        var room = Math.Sign(turn) * 0.3f;
        if (looksAt is { } other)
        {
            // The camera turns half the way towards whom the figure looks at, and leaves room on that side.
            var glance = CastLayout.Glance(eyes, other);
            wanted = glance / 2;
            room = Math.Sign(glance) * 0.34f;
        }
        // Turning the other way would show the figure in profile.
        return Best([eyes], bystanders, crowd,
            from step in (float[])[0, 7, -7, 14, -14, 24, -24, 38, -38]
            from shift in (float[])[0, 0.14f, -0.14f, 0.28f, -0.28f, 0.42f, -0.42f]
            where Math.Abs(room + shift) < FurthestAside
            from scale in (float[])[1, 0.88f, 0.76f]
            select (View.Of(eyes, new(room + shift, showsHands ? eyeLine : eyeLine - (1 - scale) / 4), wanted + step, height * scale, fov,
                (lift - Lowered) * height),
                Math.Abs(step) / (step * room < 0 ? 7 : 14) + Math.Abs(shift) * 4 + (1 - scale) * 5));
    }

    public static Vector3 Middle(IReadOnlyList<Vector3> people) =>
        people.Count > 0 ? (people.Aggregate(Vector3.Min) + people.Aggregate(Vector3.Max)) / 2 : new(0, 1.5f, 0);

    static float Width(IReadOnlyList<Vector3> people) =>
        people.Count > 0 ? people.Max(one => one.X) - people.Min(one => one.X) : 0;

    static View Best(IReadOnlyList<Vector3> people, IReadOnlyList<Vector3> bystanders, IReadOnlyList<Vector3> crowd,
        IEnumerable<(View View, float Cost)> choices) =>
        choices.MinBy(choice => choice.Cost + Crowding(choice.View, people)
            + 5 * people.Concat(bystanders).Count(one => IsUnderMenu(choice.View, one))
            + bystanders.Sum(other => Nuisance(choice.View, other, people))
            + crowd.Sum(other => Disorder(choice.View, other, people))).View;

    static float Crowding(View view, IReadOnlyList<Vector3> people) =>
        10 * people.Sum(one => people.Count(other => other != one
            && Overlap(view.Span(one, BodyWidth), view.Span(other, FaceWidth))));

    static float Nuisance(View view, Vector3 other, IReadOnlyList<Vector3> people)
    {
        if (view.Depth(other) < 0.3f)
            return Vector3.Distance(view.Position, other) < BodyWidth ? 20 : 0;
        var body = view.Span(other, BodyWidth);
        var face = view.Span(other, FaceWidth);
        if (!Overlap(body, (-1, 1)))
            return Overlap(view.Span(other, ArmSpan), (-1, 1)) ? 1.2f : 0;
        var isInFront = view.Depth(other) < people.Min(view.Depth) - 0.4f;
        var covers = people.Any(one => Overlap(body, view.Span(one, BodyWidth)));
        var cost = isInFront ? 4f : 0;
        if (covers)
            cost += isInFront ? 20 : 4;
        if (IsCut(face))
            return cost + 6;
        return cost + (IsCut(body) ? 2 : 1.2f);
    }

    /// <summary>
    /// What is wrong with somebody of a crowd, who may well be seen: she stands in the way, only a part of her is in the
    /// picture, or her head grows out of somebody's.
    /// </summary>
    static float Disorder(View view, Vector3 other, IReadOnlyList<Vector3> people)
    {
        if (view.Depth(other) < 0.3f)
            return Vector3.Distance(view.Position, other) < BodyWidth ? 20 : 0;
        var body = view.Span(other, BodyWidth);
        if (!Overlap(body, (-1, 1)))
            return 0;
        if (people.Count > 0 && view.Depth(other) < people.Min(view.Depth) - 0.4f)
            return people.Any(one => Overlap(body, view.Span(one, BodyWidth))) ? 20 : 4;
        var face = view.Span(other, FaceWidth);
        return (IsCut(face) ? 3 : IsCut(body) ? 0.8f : 0) + (people.Any(SticksOut) ? 3 : 0);

        bool SticksOut(Vector3 one)
        {
            var hair = view.Span(one, HairWidth);
            var isHidden = face.Left > hair.Left && face.Right < hair.Right && view.Slope(other) < view.Slope(one);
            return Overlap(face, hair) && !isHidden;
        }
    }

    /// <summary>Whether a head is behind the button in the upper right corner, or is cut by the upper edge above it.</summary>
    static bool IsUnderMenu(View view, Vector3 eyes) =>
        view.Depth(eyes) > 0.3f && Overlap(view.Span(eyes, HairWidth), (0.87f, 1)) && view.Up(eyes + Vector3.UnitY * 0.17f) > 0.8f;

    static bool IsCut((float, float) span) => Overlap(span, (-1, -1)) || Overlap(span, (1, 1));

    static bool Overlap((float Left, float Right) one, (float Left, float Right) other) =>
        one.Left < other.Right && other.Left < one.Right;
}
