namespace Nerith.Figures;

/// <summary>
/// Where the fingers of a hand are while they close, seen from the middle of its palm, which looks down with the
/// fingers along +z.
/// </summary>
sealed class HandShape
{
    /// <summary>Points along a finger that tell what it meets: first those of its root.</summary>
    public const int RootPoints = 4, Points = 10;

    /// <summary>How far the skin of the palm is above its middle, where things are held; as a share of <see cref="Unit"/>.</summary>
    const float PalmAbove = 0.0026f;

    /// <summary>Half a finger's thickness, as such a share.</summary>
    const float Thickness = 0.0028f;

    /// <summary>
    /// For points of a finger, of which the first two are on its root, the part of it and the share of its thickness.
    /// Flesh gives way where a part begins, so that the end reaches the surface, too.
    /// </summary>
    static readonly (float Along, float Firm)[] feelers = [(0.6f, 0.6f), (1, 0.8f), (0.35f, 0.6f), (0.7f, 1), (1, 1)];

    /// <summary>What the build calls one: a figure's height.</summary>
    const float GraspFromWrist = 0.0318f;

    static readonly (string Bone, Vector3 First, Vector3 Second, Vector3 TipBend, float TipLength, float Breadth)[] fingers =
    [
        ("Index", new(0, 0, -72), new(0, 0, -95), new(0, 0, -14), 0.9f, 0.001f),
        ("Fingers", new(0, 0, -72), new(0, 0, -95), new(0, 0, -24), 0.9f, 0.0075f),
        ("Thumb", new(0, -40, -18), new(40, 0, -30), new(24, 0, 0), 0.6f, 0.001f)
    ];

    readonly Transform hand, grasp;
    readonly (Transform First, Transform Second)[] bones;
    readonly Quaternion hang;
    readonly int side;

    /// <param name="figure">Who has the hand.</param>
    /// <param name="side">-1 for a left hand, 1 for a right one.</param>
    public HandShape(Scenode figure, int side)
        : this(part => figure.FindBelow($"SK_{(side < 0 ? "L" : "R")}_{part}")!.Transform, side)
    {
    }

    HandShape(Func<string, Transform> bone, int side) : this(bone, HangOf(bone("Hand")), side)
    {
    }

    /// <param name="hang">Turns bones, which rest with the arm held out, into those of a hanging one.</param>
    /// <param name="side">-1 for a left hand, 1 for a right one.</param>
    public HandShape(Func<string, Transform> bone, Quaternion hang, int side)
    {
        (hand, grasp) = (bone("Hand"), bone("Weapon"));
        bones = Array.ConvertAll(fingers, finger => (bone(finger.Bone + 1), bone(finger.Bone + 2)));
        this.hang = hang;
        this.side = side;
    }

    public enum Finger { Index, Others, Thumb }

    /// <summary>The bones of all fingers, in the order in which <see cref="Bend"/> turns them.</summary>
    public IEnumerable<Transform> Bones => bones.SelectMany(static finger => (Transform[])[finger.First, finger.Second]);

    /// <summary>The size of the hand, in metres for a share of 1.</summary>
    public float Unit => grasp.LocalPosition.Length() * hand.Scale.Y / GraspFromWrist;

    /// <summary>Half the breadth and half the length of the palm, in metres.</summary>
    public Vector2 Palm => Unit * new Vector2(0.012f, 0.015f);

    /// <summary>How far the skin of the palm is above its middle, where things are held; in metres.</summary>
    public float SkinHeight => Unit * PalmAbove;

    /// <summary>How the hand lies now: palm down, fingers along +z.</summary>
    public Quaternion Rotation => hand.Rotation * Quaternion.Inverse(FromHanging * hang);

    public Vector3 Position => grasp.Position;

    /// <summary>From a hanging hand to one whose palm looks down.</summary>
    public Quaternion FromHanging => Angles.Look(new(-side, 0, 0), -Vector3.UnitZ);

    /// <param name="closed">How far both joints are bent; 1 is a fist.</param>
    public void Bend(Finger finger, Vector2 closed)
    {
        var (first, second) = Turns(finger, closed);
        bones[(int)finger].First.LocalRotation = Quaternion.Inverse(hang) * first * hang;
        bones[(int)finger].Second.LocalRotation = Quaternion.Inverse(hang) * second * hang;
    }

    /// <summary>Tells where the points of a finger would be, and as W how near a surface may come.</summary>
    public void Pose(Finger finger, Vector2 closed, Span<Vector4> points)
    {
        var (_, _, _, tipBend, tipLength, breadth) = fingers[(int)finger];
        var (first, second) = Turns(finger, closed);
        var knuckle = Vector3.Transform(bones[(int)finger].First.LocalPosition - grasp.LocalPosition, hang);
        var part = Vector3.Transform(bones[(int)finger].Second.LocalPosition, hang);
        var root = Vector3.Transform(part, first);
        var tip = Vector3.Transform(part * tipLength, first * second * Angles.ToRotation(tipBend * new Vector3(1, side, side)));
        var across = Vector3.UnitZ * breadth * Unit / hand.Scale.Y;
        for (var point = 0; point < feelers.Length; point++)
        {
            var (along, firm) = feelers[point];
            var place = 2 * point < RootPoints ? knuckle + root * along : knuckle + root + tip * along;
            points[2 * point] = new(ToPlace(place + across), Unit * Thickness * firm);
            points[2 * point + 1] = new(ToPlace(place - across), Unit * Thickness * firm);
        }
    }

    public static Quaternion HangOf(Transform hand) => Angles.Between(hand.LocalPosition, -Vector3.UnitY);

    Vector3 ToPlace(Vector3 hanging) => Vector3.Transform(hanging * hand.Scale.Y, FromHanging);

    (Quaternion First, Quaternion Second) Turns(Finger finger, Vector2 closed)
    {
        var (_, first, second, _, _, _) = fingers[(int)finger];
        var mirror = new Vector3(1, side, side);
        return (Angles.ToRotation(first * closed.X * mirror), Angles.ToRotation(second * closed.Y * mirror));
    }
}
