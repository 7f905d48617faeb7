namespace Nerith.Engine;

/// <summary>A bone that swings. A spring pulls its tip to where the pose wants it.</summary>
public sealed class SpringJoint
{
    /// <summary>The swings in a second, and how strongly they are damped.</summary>
    const float Frequency = 2, Damping = 0.55f;

    /// <summary>
    /// The cosine of the largest angle between the bone and its pose. A skirt stays down in leaps and spins.
    /// </summary>
    const float Limit = 0.6f, SkirtLimit = 0.965f;

    readonly Transform bone;
    readonly SpringJoint? above;

    /// <summary>The way from the joint to its tip, in the bone's own space.</summary>
    readonly Vector3 tip;

    readonly Transform body;

    /// <summary>The direction from the middle of the chain's part of the figure to the chain.</summary>
    readonly Vector3 outwards;

    /// <summary>The distance from each collider in the model's own shape. The bone may come that near.</summary>
    readonly float[] room;

    /// <summary>
    /// The share of the wind that moves the bone: skirts are heavy, and everything else is lighter towards its tip.
    /// </summary>
    readonly float lightness;

    readonly float usualLimit;

    Quaternion own, written, posed;
    Vector3 position, speed;
    float length, limit;

    internal SpringJoint(Transform bone, SpringJoint? above, List<SpringCollider> colliders)
    {
        (this.bone, this.above) = (bone, above);
        var isSkirt = bone.Node.Name.Contains("Skirt");
        usualLimit = isSkirt ? SkirtLimit : Limit;
        limit = usualLimit;
        lightness = isSkirt ? 0.2f : (above?.lightness ?? -0.15f) + 0.5f;
        // The last bone of a chain continues the one before it.
        tip = bone.Node.Children is [var next, ..] ? next.Transform.LocalPosition
            : Vector3.Transform(bone.LocalPosition, Quaternion.Inverse(bone.LocalRotation));
        body = above?.body ?? bone.Parent!;
        outwards = above?.outwards ?? bone.LocalPosition with { Y = 0 };
        if (outwards != default)
            outwards = Vector3.Normalize(outwards);
        room = new float[colliders.Count];
        for (var i = 0; i < room.Length; i++)
        {
            colliders[i].Place();
            room[i] = MathF.Min(colliders[i].Radius,
                colliders[i].Nearest(bone.Position, bone.ToWorld(tip) - bone.Position).Off.Length());
        }
        own = bone.LocalRotation;
        written = own;
    }

    /// <summary>An acceleration of this bone alone, in metres a second squared.</summary>
    public Vector3 Force { get; set; }

    /// <summary>The place of the bone's tip in the world.</summary>
    public Vector3 Tip => bone.ToWorld(tip);

    internal Transform Bone => bone;

    /// <summary>The bone to which the chain belongs.</summary>
    internal Transform Body => body;

    internal void Rest()
    {
        position = bone.ToWorld(tip);
        speed = default;
        length = Vector3.Distance(position, bone.Position);
    }

    internal void Carry(Matrix4x4 movement, float share) => position = Vector3.Lerp(position, Vector3.Transform(position, movement), share);

    internal void Step(float seconds, int steps, Vector3 force, List<SpringCollider> colliders)
    {
        // A rotation that is still the one written here is not that of a clip.
        if (bone.LocalRotation != written)
            own = bone.LocalRotation;
        if (seconds == 0)
        {
            bone.LocalRotation = written;
            return;
        }
        // The pose is that of a chain in which no bone swings: each bone wants to hang as it was modelled.
        var parent = bone.Parent!.Rotation;
        posed = (above?.posed ?? parent) * own;
        var joint = bone.Position;
        if (length <= 0)
            return;
        var wanted = Vector3.Normalize(Vector3.Transform(tip, posed)) * length;
        var start = position;

        const float pull = MathF.Tau * Frequency * MathF.Tau * Frequency, brake = 2 * Damping * MathF.Tau * Frequency;
        var time = seconds / steps;
        for (var i = 0; i < steps; i++)
        {
            speed += ((joint + wanted - position) * pull - speed * brake + force * lightness + Force) * time;
            position += speed * time;
        }
        var offset = Keep(position - joint, wanted);
        // The pose lies on the body, or on the legs that push a skirt, so nothing may swing further in.
        var side = Vector3.Transform(outwards, body.Rotation);
        var depth = Vector3.Dot(offset - wanted, side);
        if (depth < 0)
            offset = Vector3.Normalize(offset - side * depth) * length;
        for (var i = 0; i < colliders.Count; i++)
        {
            var (off, share) = colliders[i].Nearest(joint, offset);
            var distance = off.Length();
            var nearest = i < room.Length ? room[i] : colliders[i].Radius;
            // A bone cannot give way near its joint.
            if (share > 0.1f && distance > 1e-5f && distance < nearest)
                offset = Vector3.Normalize(offset + off * ((nearest / distance - 1) / share)) * length;
        }
        // A bone that a leg has pushed beyond the usual limit may stay there: turned back, it would pass through that
        // leg.
        limit = Math.Clamp(Vector3.Dot(offset, wanted) / (length * length), Limit, usualLimit);
        position = joint + offset;
        // Where the bone's length or the body has held it back, it has lost its speed too.
        speed = (position - start) / seconds;
        written = Quaternion.Normalize(Quaternion.Inverse(parent) * Angles.Between(wanted, offset) * posed);
        bone.LocalRotation = written;
    }

    /// <summary>Keeps the bone's length, and limits its angle to the pose.</summary>
    Vector3 Keep(Vector3 offset, Vector3 wanted)
    {
        offset = offset.LengthSquared() < 1e-10f ? wanted : Vector3.Normalize(offset) * length;
        var near = Vector3.Dot(offset, wanted) / (length * length);
        if (near >= limit)
            return offset;
        var side = offset - wanted * near;
        var sine = MathF.Sqrt(1 - limit * limit);
        return side.LengthSquared() < 1e-10f ? wanted : wanted * limit + Vector3.Normalize(side) * length * sine;
    }
}
