namespace Nerith.Figures;

/// <summary>
/// Lays a figure's hands on things and people, whatever her body does meanwhile: elbow and shoulder follow, and <see
/// cref="Lean"/> says how her trunk would have to. A hand lets go by itself when what it touches is gone or out of
/// reach.
/// </summary>
public sealed class ReachingArms : Component, ILateUpdate
{
    const float Seconds = 0.3f;

    /// <summary>The most degrees by which she is bent when she leans.</summary>
    const float MostBent = 46;

    /// <summary>Degrees in a second by which she leans on, for each metre that is missing, and for each degree that is left.</summary>
    const float Eagerness = 900, Care = 8;

    /// <summary>Degrees that bring a shoulder about a metre nearer, for who is to be seen leaning already.</summary>
    const float ForMetre = 120;

    readonly Arm[] arms = new Arm[2];
    Transform chest = null!;
    float lean;
    Vector3 ahead = Vector3.UnitZ;

    /// <summary>The turn of her trunk, in her own space, that brings her hands nearer to what they touch.</summary>
    public Quaternion Lean { get; private set; } = Quaternion.Identity;

    /// <param name="place">Where the middle of the palm goes, and how the hand lies: palm down, fingers along its +z.</param>
    /// <param name="grip">0 for a flat hand, 1 for a fist; null if the fingers close as the shape has it.</param>
    /// <param name="isAtOnce">Whether the next picture shows it there already.</param>
    public void Touch(bool isLeft, Transform place, float? grip, HandLying lying = HandLying.OnSurface, bool isAtOnce = false) =>
        arms[isLeft ? 0 : 1].Touch(place, grip, lying, isAtOnce);

    public void LetGo(bool isLeft) => arms[isLeft ? 0 : 1].LetGo();

    public void LateUpdate()
    {
        var isAtOnce = arms[0].IsAtOnce || arms[1].IsAtOnce;
        foreach (var arm in arms)
            arm.Update(Time.Delta / Seconds);
        Bend(isAtOnce);
    }

    protected override void OnCreate()
    {
        chest = Node.FindBelow("SK_Spine02")!.Transform;
        arms[0] = new(Node, chest, "L", -1);
        arms[1] = new(Node, chest, "R", 1);
    }

    void Bend(bool isAtOnce)
    {
        var farther = arms[0].Missing > arms[1].Missing ? arms[0] : arms[1];
        if (lean == 0 && farther.Missing <= 0)
            return;
        var bent = float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Transform(Vector3.UnitY, chest.Rotation).Y, -1, 1)));
        var pace = MathF.Min(farther.Missing * Eagerness, (MostBent - bent) * Care);
        lean = isAtOnce ? Math.Clamp(farther.Missing * ForMetre, 0, Math.Max(0, MostBent - bent + lean))
            : Math.Max(0, lean + pace * MathF.Min(Time.Delta, 0.03f));
        // What is right above or below gives no direction.
        if (farther.Way is { } way && (Vector3.Transform(way, Quaternion.Inverse(Transform.Rotation)) with { Y = 0 }) is var flat
            && flat.Length() > 0.01f)
            ahead = Vector3.Normalize(flat);
        // With one hand its shoulder goes ahead, too.
        var turn = arms.Sum(static arm => arm.Way is null ? 0 : -arm.Side) * lean * 0.6f;
        Lean = lean == 0 ? Quaternion.Identity
            : Angles.Between(Vector3.UnitY, Vector3.UnitY + ahead * MathF.Tan(float.DegreesToRadians(lean)))
                * Angles.ToRotation(new(0, turn, 0));
    }

    sealed class Arm
    {
        /// <summary>The forearm's share of the hand's roll. Without it the wrist would look wrung.</summary>
        const float ForearmRoll = 0.45f;

        /// <summary>Lengths of the arm up to which a hand stretches for something, and from which it doesn't.</summary>
        const float Stretch = 1.45f, TooFar = 1.8f;

        /// <summary>
        /// Lengths of the arm from which she leans, with a hand that goes on in its direction and with any other; and
        /// from which that wouldn't help.
        /// </summary>
        const float AtEase = 1.13f, AtEaseTurned = 0.98f, Lost = 2;

        /// <summary>Seconds after which a hand looks again for what it lies on, and how fast it follows, in shares of a second.</summary>
        const float BetweenLooks = 0.25f, Settling = 8;

        readonly Scenode figure;
        readonly Transform chest, grasp;
        readonly Joint upper, lower, hand;
        readonly HandShape shape;
        readonly Joint[] joints;
        readonly NearSurfaces surfaces;

        /// <summary>Bones rest with the arm held out; this turns them into a hanging one.</summary>
        readonly Quaternion hang;

        Transform? place;
        HandLying lying;
        float? grip;
        float share, untilLook;
        bool isNew;
        LandedHand landed, shown;

        public int Side { get; }

        /// <summary>Whether the hand has just been laid there, and isn't to be seen on its way.</summary>
        public bool IsAtOnce { get; private set; }

        /// <summary>From her shoulder to what she touches; null if there is nothing, or she can't get there.</summary>
        public Vector3? Way => place.Alive() is { } goal && Distance(goal) < Lost * Length ? goal.Position - upper.Bone.Position : null;

        /// <summary>Metres by which the shoulder is too far away; less than 0 if it could be farther.</summary>
        public float Missing => Way is { } way ? way.Length() - (lying == HandLying.OnSurface ? AtEase : AtEaseTurned) * Length : -0.1f;

        float Length => Lengths.Upper + Lengths.Lower;

        (float Upper, float Lower) Lengths => (Vector3.Distance(upper.Bone.Position, lower.Bone.Position),
            Vector3.Distance(lower.Bone.Position, hand.Bone.Position));

        public Arm(Scenode figure, Transform chest, string name, int side)
        {
            Side = side;
            this.chest = chest;
            this.figure = figure;
            grasp = Bone("Weapon");
            (upper, lower, hand) = (new(Bone("UpperArm")), new(Bone("LowerArm")), new(Bone("Hand")));
            hang = HandShape.HangOf(hand.Bone);
            shape = new(Bone, hang, side);
            surfaces = new(LandedHand.Reach, upper.Bone.Node);
            joints = [upper, lower, hand, .. shape.Bones.Select(static bone => new Joint(bone))];

            Transform Bone(string part) => figure.FindBelow($"SK_{name}_{part}")!.Transform;
        }

        public void Touch(Transform where, float? firmly, HandLying how, bool atOnce)
        {
            LetGo();
            (place, grip, lying, IsAtOnce) = (where, firmly, how, atOnce);
            untilLook = how == HandLying.OnSurface ? 0 : float.PositiveInfinity;
            isNew = true;
            landed = LandedHand.On([], shape, grip);
        }

        public void LetGo()
        {
            place.Alive()?.Node.Destroy();
            place = null;
        }

        public void Update(float step)
        {
            var wanted = place.Alive() is null ? 0 : Nearness();
            share = IsAtOnce ? wanted : Math.Clamp(wanted, share - step, share + step);
            IsAtOnce = false;
            if (share == 0)
                return;
            foreach (var joint in joints)
                joint.Begin();
            if (place.Alive() is { } goal)
            {
                Land(goal);
                Reach(goal);
                foreach (var joint in joints)
                    joint.Note();
            }
            foreach (var joint in joints)
                joint.End(share);
        }

        float Nearness() => Math.Clamp((TooFar - Distance(place!) / Length) / (TooFar - Stretch), 0, 1);

        float Distance(Transform goal) => Vector3.Distance(upper.Bone.Position, goal.Position);

        /// <summary>Looks now and then whether what is near the place is still where it was.</summary>
        void Land(Transform goal)
        {
            untilLook -= Time.Delta;
            if (untilLook <= 0)
            {
                untilLook = BetweenLooks;
                var (position, rotation) = (goal.Position, goal.Rotation);
                // Her own body is in the way of her hand only if that lies on it.
                var other = goal.Node.IsBelow(figure) ? null : figure;
                if (isNew || surfaces.HaveChanged(position, rotation, other))
                {
                    surfaces.Gather(position, rotation, other);
                    landed = LandedHand.On(surfaces.Triangles, shape, grip);
                    isNew = false;
                }
            }
            shown = LandedHand.Between(shown, landed, share < 0.5f ? 1 : MathF.Min(1, Time.Delta * Settling));
        }

        void Reach(Transform goal)
        {
            var shoulder = upper.Bone.Position;
            var palm = lying == HandLying.AsItIs
                ? hand.Bone.Rotation * Quaternion.Inverse(hang)
                : goal.Rotation * shown.Tilt * shape.FromHanging;
            var wrist = goal.Position + Vector3.Transform(shown.Offset, goal.Rotation) - Vector3.Transform(
                Vector3.Transform(grasp.LocalPosition, hang) * hand.Bone.Scale, palm);
            var (elbow, hinge) = ElbowFor(wrist - shoulder);
            upper.Bone.Rotation = Along(elbow, hinge) * hang;
            var forearm = Along(wrist - shoulder - elbow, hinge);
            var thumb = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(forearm) * palm);
            // Hands that point along the forearm need no roll.
            var roll = MathF.Atan2(thumb.X, thumb.Z + 1.5f * MathF.Pow(MathF.Abs(thumb.Y), 4)) * ForearmRoll;
            lower.Bone.Rotation = forearm * Quaternion.CreateFromAxisAngle(Vector3.UnitY, roll) * hang;
            hand.Bone.Rotation = palm * hang;
            if (lying == HandLying.AsItIs)
                return;
            shape.Bend(HandShape.Finger.Index, shown.Index);
            shape.Bend(HandShape.Finger.Others, shown.Fingers);
            shape.Bend(HandShape.Finger.Thumb, shown.Thumb);
        }

        /// <summary>The elbow's place from the shoulder, and the axis around which it bends.</summary>
        (Vector3 Elbow, Vector3 Hinge) ElbowFor(Vector3 way)
        {
            var (first, second) = Lengths;
            // An arm that is held out has its elbow below; wherever it goes from there, it takes the elbow along.
            var below = Vector3.Transform(new(0.35f * Side, -1, -0.35f), chest.Rotation);
            var ahead = Vector3.Transform(new(0.45f * Side, -0.15f, 0.85f), chest.Rotation);
            var bend = Vector3.Transform(below, Angles.Between(ahead, way));
            var line = Vector3.Normalize(way);
            bend = Vector3.Normalize(bend - line * Vector3.Dot(bend, line));
            var length = Math.Clamp(way.Length(), 0.3f * first, (first + second) * 0.9995f);
            var along = (first * first + length * length - second * second) / (2 * length);
            return (line * along + bend * MathF.Sqrt(MathF.Max(0, first * first - along * along)), Vector3.Cross(line, bend));
        }

        static Quaternion Along(Vector3 direction, Vector3 hinge) => Angles.Look(Vector3.Cross(direction, hinge), -direction);
    }

    /// <summary>
    /// A bone that is turned on top of its clip, which doesn't move it in every frame. It goes back slowly from where it has been last.
    /// </summary>
    sealed class Joint(Transform bone)
    {
        Quaternion own, reached, written;

        public Transform Bone => bone;

        public void Begin()
        {
            if (bone.LocalRotation != written)
                own = bone.LocalRotation;
            bone.LocalRotation = own;
        }

        public void Note() => reached = bone.LocalRotation;

        public void End(float share)
        {
            bone.LocalRotation = Quaternion.Slerp(own, reached, share);
            written = bone.LocalRotation;
        }
    }
}

/// <summary>
/// How a hand lies that reaches for something: as the surfaces there have it, as it is told, or as it is, with what it
/// holds.
/// </summary>
public enum HandLying { OnSurface, AsTold, AsItIs }
