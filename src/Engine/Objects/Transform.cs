namespace Nerith.Engine;

/// <summary>
/// Where a node stands: x to the right, y up, z forwards (left-handed), angles in degrees.
/// World values are computed when asked for and kept until something above changes.
/// </summary>
public class Transform : Component
{
    Vector3 position;
    Quaternion rotation = Quaternion.Identity;
    Vector3 scale = Vector3.One;
    Matrix4x4 world;
    bool isWorldKnown;

    public Transform? Parent => Node.Parent?.Transform;

    [Authored]
    public Vector3 LocalPosition
    {
        get => GetLocalPosition();
        set
        {
            SetLocalPosition(value);
            Mark();
        }
    }

    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            rotation = value;
            Mark();
        }
    }

    /// <summary>Degrees around the axes; the turn around z comes first, then x, then y.</summary>
    [Authored]
    public Vector3 LocalAngles
    {
        get => Angles.From(rotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    [Authored]
    public Vector3 LocalScale
    {
        get => scale;
        set
        {
            scale = value;
            Mark();
        }
    }

    public Pose LocalPose
    {
        get => new(LocalPosition, rotation, scale);
        set
        {
            SetLocalPosition(value.Position);
            rotation = value.Rotation;
            scale = value.Scale;
            Mark();
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is { } parent ? parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * rotation : rotation;
        set => LocalRotation = Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * value : value;
    }

    /// <summary>The scale in the world; exact as long as no ancestor is both turned and scaled unevenly.</summary>
    public Vector3 Scale
    {
        get => Parent is { } parent ? parent.Scale * scale : scale;
        set => LocalScale = Parent is { } parent ? Vector3.Divide(value, parent.Scale) : value;
    }

    public Vector3 WorldAngles
    {
        get => Angles.From(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    public Pose WorldPose
    {
        get => new(Position, Rotation, Scale);
        set
        {
            Position = value.Position;
            Rotation = value.Rotation;
            Scale = value.Scale;
        }
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>The matrix from the node's own space to the world.</summary>
    public Matrix4x4 World
    {
        get
        {
            if (!isWorldKnown)
            {
                var local = new Pose(LocalPosition, rotation, scale).Matrix;
                world = Parent is { } parent ? local * parent.World : local;
                isWorldKnown = true;
            }
            return world;
        }
    }

    /// <summary>Grows whenever the node moves in the world, so that caches can tell that they are outdated.</summary>
    public int Version { get; private set; }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(World, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>Turns the node so that its forward axis points at a place.</summary>
    public void LookAt(Vector3 target, Vector3? up = null) =>
        Rotation = Angles.Look(target - Position, up ?? Vector3.UnitY);

    protected virtual Vector3 GetLocalPosition() => position;

    protected virtual void SetLocalPosition(Vector3 value) => position = value;

    /// <summary>
    /// Called when this transform or one above it has moved: derived classes drop what they have computed from it.
    /// </summary>
    protected virtual void OnMoved() { }

    /// <summary>Called when children have been added, removed or reordered, or switched on or off.</summary>
    protected internal virtual void MarkChildren() { }

    /// <summary>Called when the node has got another parent.</summary>
    internal virtual void MarkParent() => Mark();

    internal void Mark()
    {
        Version++;
        OnMoved();
        isWorldKnown = false;
        if (Node is null)
            return;
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
            children[i].Transform.Mark();
    }
}
