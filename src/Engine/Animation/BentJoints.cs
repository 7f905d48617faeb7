namespace Nerith.Engine;

/// <summary>
/// Keeps joints round when they bend, and has a limb twist along its way and not in its joint. Beside a bone such as "Arm" lie
/// "Arm_Half", which bends half as far, and "Arm_Bent", which bends as far but doesn't turn around its own length. No clip moves them.
/// </summary>
sealed class BentJoints : Component
{
    const string Half = "_Half", Bent = "_Bent";

    static readonly StepList<BentJoints> active = new();

    readonly List<Joint> joints = [];

    internal static bool HasAny(Scenode model) => model.Tree().Any(IsBent);

    internal static void StepAll() => active.Run(static figure => figure.Step());

    protected override void OnEnable()
    {
        if (joints.Count == 0)
            joints.AddRange(Node.Tree().Where(IsBent).Select(static bent => new Joint(bent.Transform)));
        Step();
        active.Add(this);
    }

    protected override void OnDisable() => active.Remove(this);

    void Step()
    {
        foreach (var joint in joints)
            joint.Follow();
    }

    static bool IsBent(Scenode node) => node.Name.EndsWith(Bent, StringComparison.Ordinal);

    sealed class Joint
    {
        readonly Transform bone, half, bent;
        readonly Vector3 along;
        Quaternion last = Quaternion.Identity;

        public Joint(Transform bent)
        {
            this.bent = bent;
            var name = bent.Node.Name[..^Bent.Length];
            bone = Sibling(name);
            half = Sibling(name + Half);
            along = Vector3.Normalize(bone.Node.Children[0].Transform.LocalPosition);

            Transform Sibling(string named) => bent.Node.Parent!.Children.First(child => child.Name == named).Transform;
        }

        public void Follow()
        {
            var turn = bone.LocalRotation;
            if (turn == last)
                return;
            last = turn;
            var twist = new Quaternion(along * Vector3.Dot(new(turn.X, turn.Y, turn.Z), along), turn.W);
            // Folded right back, every twist would fit.
            if (twist.LengthSquared() < 1e-6f)
                return;
            var bend = turn * Quaternion.Inverse(Quaternion.Normalize(twist));
            bent.LocalRotation = bend;
            half.LocalRotation = Quaternion.Slerp(Quaternion.Identity, bend, 0.5f);
        }
    }
}
