using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Makes hair, ribbons and skirts swing: chains of bones whose names begin with "spring". They swing around the pose of
/// the clips, and stay out of the figure's body.
/// </summary>
public sealed class SpringBones : Component
{
    const string Prefix = "spring";

    /// <summary>The longest step in seconds. In longer ones, a stiff spring would overshoot.</summary>
    const float LongestStep = 1 / 60f;

    /// <summary>
    /// The distance in metres, and the cosine of the angle, from which on a change in one frame is a jump and not a
    /// movement.
    /// </summary>
    const float Leap = 0.5f, Spin = 0.7f;

    /// <summary>
    /// Metres in a frame, and in a second, from which on a part of the figure has jumped: a cut has her sit or stand at
    /// once.
    /// </summary>
    const float PartLeap = 0.15f, PartSpeed = 8;

    static readonly StepList<SpringBones> active = new();

    readonly List<SpringJoint> joints = [];

    /// <summary>Where each part with chains of bones has been last, in the figure's own space.</summary>
    readonly Dictionary<Transform, Vector3> parts = [];
    Matrix4x4 before;

    /// <summary>The shapes that the bones must not enter.</summary>
    [Authored] public List<SpringCollider> Colliders { get; set; } = [];

    /// <summary>The share of the figure's own movement through the world that the bones feel.</summary>
    [Authored, DefaultValue(0.4f)] public float Inertia { get; set; } = 0.4f;

    /// <summary>An acceleration of all bones, such as wind, in metres a second squared.</summary>
    public Vector3 Force { get; set; }

    public static bool IsSpring(Scenode node) => node.Name.StartsWith(Prefix, StringComparison.Ordinal);

    /// <summary>The joint that lets a bone swing; null if the bone does not swing.</summary>
    internal SpringJoint? JointOf(Transform bone) => joints.Find(joint => joint.Bone == bone);

    /// <summary>
    /// Adds a collider that does not belong to the figure's body, such as a table, until its node is destroyed.
    /// </summary>
    public void AddCollider(SpringCollider collider)
    {
        Colliders = [.. Colliders, collider];
        collider.From.Node.WhenDestroyed(() => Colliders.Remove(collider));
    }

    /// <summary>Stops all bones in the present pose.</summary>
    public void Reset()
    {
        foreach (var joint in joints)
        {
            joint.Rest();
            parts[joint.Body] = Transform.ToLocal(joint.Body.Position);
        }
        before = Transform.World;
    }

    /// <summary>Whether a model has bones that swing.</summary>
    internal static bool HasSprings(Scenode model) => model.Tree().Any(IsSpring);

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
        StopAfterLeaps(seconds);
        foreach (var collider in Colliders)
            collider.Place();
        var steps = Math.Min((int)MathF.Ceiling(seconds / LongestStep), 6);
        foreach (var joint in joints)
            joint.Step(MathF.Min(seconds, 6 * LongestStep), steps, Force, Colliders);
    }

    /// <summary>Stops what hangs from a part of the figure that is suddenly elsewhere.</summary>
    void StopAfterLeaps(float seconds)
    {
        foreach (var (part, last) in parts)
        {
            var place = parts[part] = Transform.ToLocal(part.Position);
            if (Vector3.Distance(place, last) <= MathF.Max(PartLeap, PartSpeed * seconds))
                continue;
            foreach (var joint in joints)
                if (joint.Body == part)
                    joint.Rest();
        }
    }

    /// <summary>Moves the bones with the figure: partly when it walks, entirely when it appears somewhere else.</summary>
    void Carry()
    {
        var now = Transform.World;
        if (now == before || !Matrix4x4.Invert(before, out var back))
            return;
        var movement = back * now;
        var isElsewhere = Vector3.Distance(now.Translation, before.Translation) > Leap
            || Vector3.Dot(Vector3.TransformNormal(Vector3.UnitZ, movement), Vector3.UnitZ) < Spin;
        var share = isElsewhere ? 1 : 1 - Inertia;
        foreach (var joint in joints)
            joint.Carry(movement, share);
        before = now;
    }
}
