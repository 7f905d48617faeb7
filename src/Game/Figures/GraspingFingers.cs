namespace Nerith.Figures;

/// <summary>The fingers of a hand that has something in it. They close until they lie on it, whatever its shape.</summary>
sealed class GraspingFingers
{
    /// <summary>Seconds in which the arm comes to rest, and what hangs from it with it.</summary>
    const float Settling = 1.2f, BetweenLooks = 0.2f;

    /// <summary>Metres by which a thing may be in the palm and is brought out of it. What is thicker is held by its edge.</summary>
    const float Thickest = 0.03f;

    /// <summary>Metres by which something that lies on a palm may be above it, and sinks.</summary>
    const float Highest = 0.03f;

    /// <summary>
    /// Cosine of half the angle from which on a palm has turned. What stays level on it, as bowls do, would then hang above it.
    /// </summary>
    const float Unturned = 0.998f;

    /// <summary>A thumb that closes less sticks out.</summary>
    const float LeastThumb = 0.35f;

    static readonly HandShape.Finger[] all = Enum.GetValues<HandShape.Finger>();

    readonly Scenode thing;
    readonly HandShape shape;
    readonly NearSurfaces surfaces = new(LandedHand.Reach);
    readonly Vector2?[] closed = new Vector2?[all.Length];
    readonly (Transform Bone, Quaternion Before)[] before;
    readonly float lowest;
    readonly bool isOnPalm;
    float age, untilLook;
    Quaternion turn;

    GraspingFingers(Scenode thing, Scenode figure, int side, bool isOnPalm)
    {
        this.thing = thing;
        this.isOnPalm = isOnPalm;
        lowest = isOnPalm ? -Highest : 0;
        shape = new(figure, side);
        before = [.. shape.Bones.Select(static bone => (bone, bone.LocalRotation))];
    }

    /// <summary>Those of the hand in which a figure has a thing; null if the thing isn't in a hand.</summary>
    /// <param name="isOnPalm">Whether it rests on the palm, and doesn't stand in the fist or hang from it.</param>
    public static GraspingFingers? Around(Scenode thing, Scenode figure, bool isOnPalm = false) => thing.Parent?.Name switch
    {
        "SK_L_Weapon" => new(thing, figure, side: -1, isOnPalm),
        "SK_R_Weapon" => new(thing, figure, side: 1, isOnPalm),
        _ => null
    };

    public void Update()
    {
        if (isOnPalm && MathF.Abs(Quaternion.Dot(turn, shape.Rotation)) < Unturned)
            (age, turn) = (0, shape.Rotation);
        untilLook -= Time.Delta;
        if (age < Settling && untilLook <= 0)
        {
            untilLook = BetweenLooks;
            surfaces.GatherOf(thing, shape.Position, shape.Rotation);
            if (LandedHand.Top(surfaces.Triangles, shape.Palm) is var (top, _)
                && top - shape.SkinHeight is < Thickest and var depth && depth > lowest)
            {
                thing.Transform.Position -= Vector3.Transform(Vector3.UnitY * depth, shape.Rotation);
                surfaces.GatherOf(thing, shape.Position, shape.Rotation);
            }
            Close();
        }
        age += Time.Delta;
        foreach (var finger in all)
            if (closed[(int)finger] is { } bend)
                shape.Bend(finger, bend);
    }

    void Close()
    {
        var space = new FingerSpace(surfaces.Triangles);
        foreach (var finger in all)
            closed[(int)finger] = LandedHand.Closed(space, shape, finger, 1);
        // Round something thin a finger may miss it, and goes with its neighbours.
        closed[(int)HandShape.Finger.Index] ??= closed[(int)HandShape.Finger.Others];
        if (closed[(int)HandShape.Finger.Thumb] is { } thumb)
            closed[(int)HandShape.Finger.Thumb] = Vector2.Max(thumb, new(LeastThumb));
    }

    public void LetGo()
    {
        foreach (var (bone, rotation) in before)
            if (bone.Alive() is not null)
                bone.LocalRotation = rotation;
    }
}
