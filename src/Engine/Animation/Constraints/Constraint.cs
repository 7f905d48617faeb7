using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Makes a node follow others after everything has been animated. With less than full weight, its own pose shows
/// through. Without an active source, it leaves the node where it is.
/// </summary>
public abstract class Constraint : Component
{
    static readonly StepList<Constraint> active = new();

    Pose own, written;

    [Authored] public List<ConstraintSource> Sources { get; set; } = [];

    [Authored, DefaultValue(1f)] public float Weight { get; set; } = 1;

    /// <summary>The axes, in its parent's space, along or around which it follows.</summary>
    [Authored, DefaultValue(Axes.All)] public Axes Axes { get; set; } = Axes.All;

    internal static void StepAll() => active.Run(static constraint => constraint.Step());

    /// <summary>The world pose that one source asks for.</summary>
    private protected virtual Pose TargetPose(Transform target) => new(target.Position, target.Rotation, target.Scale);

    /// <summary>The local pose that follows from the mixture of all sources.</summary>
    private protected abstract Pose Follow(Pose own, Pose target);

    private protected Vector3 ToParent(Vector3 world) => Transform.Parent?.ToLocal(world) ?? world;

    private protected Quaternion ToParent(Quaternion world) =>
        Transform.Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * world : world;

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);

    void Step()
    {
        var combined = Pose.Identity;
        var total = 0f;
        foreach (var source in Sources)
        {
            if (source.Target is not { IsAlive: true } target || source.Weight <= 0)
                continue;
            total += source.Weight;
            combined = Mix(combined, TargetPose(target), source.Weight / total);
        }
        if (total <= 0)
            return;
        // A pose that is still the one written here is not the node's own.
        var now = Transform.LocalPose;
        if (now != written)
            own = now;
        var followed = Follow(own, combined);
        if (Axes != Axes.All)
            followed = new Pose(
                Masked(followed.Position, own.Position),
                followed.Rotation == own.Rotation
                    ? own.Rotation
                    : Angles.ToRotation(Masked(Angles.From(followed.Rotation), Angles.From(own.Rotation))),
                Masked(followed.Scale, own.Scale));
        written = Mix(own, followed, Weight);
        if (written != now)
            Transform.LocalPose = written;
        // Some transforms round what is set.
        written = Transform.LocalPose;
    }

    static Pose Mix(Pose a, Pose b, float share) => share >= 1 ? b
        : new(Vector3.Lerp(a.Position, b.Position, share), Quaternion.Slerp(a.Rotation, b.Rotation, share),
            Vector3.Lerp(a.Scale, b.Scale, share));

    Vector3 Masked(Vector3 followed, Vector3 own) => new(
        Axes.HasFlag(Axes.X) ? followed.X : own.X,
        Axes.HasFlag(Axes.Y) ? followed.Y : own.Y,
        Axes.HasFlag(Axes.Z) ? followed.Z : own.Z);
}

/// <summary>A node that a constraint follows, and its weight against the others.</summary>
[AuthoredRecord]
public sealed class ConstraintSource
{
    public ConstraintSource() { }

    public ConstraintSource(Transform? target, float weight = 1) => (Target, Weight) = (target, weight);

    [Authored] public Transform? Target { get; set; }

    [Authored, DefaultValue(1f)] public float Weight { get; set; } = 1;
}

[Flags]
public enum Axes { None = 0, X = 1, Y = 2, Z = 4, All = X | Y | Z }
