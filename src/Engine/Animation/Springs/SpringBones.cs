using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Lets hair, ribbons and skirts swing: chains of bones whose names begin with "spring". They swing around the pose that
/// clips give them, and keep out of the figure's body.
/// </summary>
public sealed class SpringBones : Component
{
    const string Prefix = "spring";

    /// <summary>Longer steps would let a stiff spring overshoot.</summary>
    const float LongestStep = 1 / 60f;

    /// <summary>Nobody walks so many metres in one frame, or turns so far (the cosine of 45 degrees).</summary>
    const float Leap = 0.5f, Spin = 0.7f;

    static readonly StepList<SpringBones> active = new();

    readonly List<SpringJoint> joints = [];
    Matrix4x4 before;

    /// <summary>What the bones must not enter.</summary>
    [Authored] public List<SpringCollider> Colliders { get; set; } = [];

    /// <summary>How much of the figure's own movement through the world the bones feel.</summary>
    [Authored, DefaultValue(0.4f)] public float Inertia { get; set; } = 0.4f;

    /// <summary>Wind and the like, in metres a second squared.</summary>
    public Vector3 Force { get; set; }

    public static bool IsSpring(Scenode node) => node.Name.StartsWith(Prefix, StringComparison.Ordinal);

    /// <summary>None for a bone that does not swing.</summary>
    public SpringJoint? JointOf(Transform bone) => joints.Find(joint => joint.Bone == bone);

    /// <summary>Adds something that is not her own body, such as a table, for as long as that exists.</summary>
    public void AddCollider(SpringCollider collider)
    {
        Colliders = [.. Colliders, collider];
        collider.From.Node.WhenDestroyed(() => Colliders.Remove(collider));
    }

    /// <summary>Puts everything to rest in its present pose.</summary>
    public void Reset()
    {
        foreach (var joint in joints)
            joint.Rest();
        before = Transform.World;
    }

    /// <summary>Whether a model has bones that swing.</summary>
    internal static bool Suits(Scenode model) => model.Tree().Any(IsSpring);

    internal static void StepAll() => active.Run(static bones => bones.Step(Time.Delta));

    protected override void OnEnable()
    {
        if (joints.Count == 0)
            Add(Node, null);
        Reset();
        active.Add(this);
    }

    protected override void OnDisable() => active.Remove(this);

    void Add(Scenode node, SpringJoint? above)
    {
        var joint = IsSpring(node) ? new SpringJoint(node.Transform, above, Colliders) : null;
        if (joint is not null)
            joints.Add(joint);
        foreach (var child in node.Children)
            Add(child, joint);
    }

    void Step(float seconds)
    {
        Carry();
        foreach (var collider in Colliders)
            collider.Place();
        var steps = Math.Min((int)MathF.Ceiling(seconds / LongestStep), 6);
        foreach (var joint in joints)
            joint.Step(MathF.Min(seconds, 6 * LongestStep), steps, Force, Colliders);
    }

    /// <summary>Takes the bones along with the figure: in part when it walks, wholly when it appears somewhere else.</summary>
    void Carry()
    {
        var now = Transform.World;
        if (now == before || !Matrix4x4.Invert(before, out var back))
            return;
        var way = back * now;
        var isElsewhere = Vector3.Distance(now.Translation, before.Translation) > Leap
            || Vector3.Dot(Vector3.TransformNormal(Vector3.UnitZ, way), Vector3.UnitZ) < Spin;
        var share = isElsewhere ? 1 : 1 - Inertia;
        foreach (var joint in joints)
            joint.Carry(way, share);
        before = now;
    }
}
