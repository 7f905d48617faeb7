namespace Nerith.Engine;

/// <summary>
/// Has a cape lie on raised arms. Beside a bone such as "Arm", and a little before, outside and behind it, lie bones whose names begin with
/// "Arm_Cape": each carries the cape on its side of the shoulder. No clip moves them.
/// </summary>
sealed class CapeBones : Component
{
    const string Mark = "_Cape";

    /// <summary>How far from the sides an arm hangs, in degrees, when the cape is closest to the body.</summary>
    const float Hanging = 2;

    /// <summary>How much of an arm's way from where it is modelled to where it hangs is felt before and behind it.</summary>
    const float Beside = 0.25f;

    /// <summary>Degrees that an arm rises beneath the cape before that lies on it.</summary>
    const float Play = 8;

    /// <summary>How far a part goes with an arm that points at right angles to its side, and how much further with one that points up.</summary>
    const float Pulled = 0.6f, PulledUp = 0.6f;

    /// <summary>The least sine of the angle between an arm and the vertical at which it points clearly to one side.</summary>
    const float Aside = 0.35f;

    /// <summary>
    /// How far inwards and how far ahead an arm points, as shares of its length, that begins to take the whole cape along, and how much
    /// further one that does. An arm that lies on the chest stays beneath the cape.
    /// </summary>
    const float Inwards = 0.22f, FurtherInwards = 0.12f, Ahead = 0.7f, FurtherAhead = 0.1f;

    static readonly StepList<CapeBones> active = new();

    readonly List<Side> sides = [];

    internal static bool HasAny(Scenode model) => model.Tree().Any(IsCape);

    internal static void StepAll() => active.Run(static cape => cape.Step());

    protected override void OnEnable()
    {
        if (sides.Count == 0)
            sides.AddRange(Node.Tree().Where(IsCape).GroupBy(ArmOf).Select(static side => new Side(side.Key, [.. side])));
        Step();
        active.Add(this);
    }

    protected override void OnDisable() => active.Remove(this);

    void Step()
    {
        foreach (var side in sides)
            side.Follow();
    }

    static bool IsCape(Scenode node) => node.Name.Contains(Mark, StringComparison.Ordinal);

    static Scenode ArmOf(Scenode cape)
    {
        var name = cape.Name[..cape.Name.IndexOf(Mark, StringComparison.Ordinal)];
        return cape.Parent!.Children.First(child => child.Name == name);
    }

    sealed class Side
    {
        readonly Transform arm;

        /// <summary>The directions of the arm as it is modelled, and as it hangs.</summary>
        readonly Vector3 modelled, hanging;

        readonly (Transform Bone, Vector3 Outwards, Quaternion Lowered)[] parts;

        Quaternion last = Quaternion.Identity;

        public Side(Scenode arm, Scenode[] capes)
        {
            this.arm = arm.Transform;
            modelled = Vector3.Normalize(arm.Children[0].Transform.LocalPosition);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Hanging));
            hanging = Vector3.Normalize(modelled with { Y = 0 }) * sin - Vector3.UnitY * cos;
            parts = [.. capes.Select(PartOf)];

            (Transform, Vector3, Quaternion) PartOf(Scenode cape)
            {
                var outwards = Vector3.Normalize((cape.Transform.LocalPosition - arm.Transform.LocalPosition) with { Y = 0 });
                var lowered = Angles.Between(modelled, hanging);
                var isOutside = MathF.Abs(Vector3.Dot(outwards, modelled)) > 0.3f;
                return (cape.Transform, outwards, Quaternion.Slerp(Quaternion.Identity, lowered, isOutside ? 1 : Beside));
            }
        }

        public void Follow()
        {
            var turn = arm.LocalRotation;
            if (turn == last)
                return;
            last = turn;
            var direction = Vector3.Transform(modelled, turn);
            var raised = float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(hanging, direction), -1, 1)));
            var ahead = direction with { Y = 0 };
            ahead /= MathF.Max(ahead.Length(), Aside);
            // One that reaches across the chest would come out between what hangs before it and outside it.
            var inwards = -Vector3.Dot(direction, Vector3.Normalize(modelled with { Y = 0 }));
            var wrapped = Math.Clamp((inwards - Inwards) / FurtherInwards, 0, 1) * Math.Clamp((direction.Z - Ahead) / FurtherAhead, 0, 1);
            var together = Angles.Between(modelled, direction);
            foreach (var (bone, outwards, lowered) in parts)
            {
                // What hangs on the other side of the shoulder stays there.
                var share = Math.Clamp(Pulled * (1 + Vector3.Dot(ahead, outwards)) + PulledUp * MathF.Max(0, direction.Y), 0, 1);
                var apart = Angles.Between(hanging, direction, share * raised * raised / (raised + Play)) * lowered;
                bone.LocalRotation = Quaternion.Slerp(apart, together, wrapped);
            }
        }
    }
}
