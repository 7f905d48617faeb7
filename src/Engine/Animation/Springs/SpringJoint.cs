namespace Nerith.Engine;

/// <summary>One bone that swings: its tip is pulled to where the pose wants it.</summary>
public sealed class SpringJoint
{
    /// <summary>Swings in a second, and the share of a swing that is lost at once.</summary>
    const float Frequency = 2, Damping = 0.55f;

    /// <summary>How far it may leave the pose, as the cosine of the angle. A skirt stays down in leaps and spins.</summary>
    const float Limit = 0.6f, SkirtLimit = 0.965f;

    readonly Transform bone;
    readonly SpringJoint? above;

    /// <summary>From the joint to its tip, in the bone's own space.</summary>
    readonly Vector3 tip;

    /// <summary>What the chain hangs on, and the way from its middle to the chain.</summary>
    readonly Transform body;
    readonly Vector3 outwards;

    /// <summary>How near it comes to each collider by the model's own shape; that near it may stay.</summary>
    readonly float[] room;

    /// <summary>The share of the wind that moves it: skirts are heavy, and all else is lighter towards its tip.</summary>
    readonly float lightness;

    readonly float usualLimit;

    Quaternion own, written, posed;
    Vector3 place, speed;
    float length, limit;

    internal SpringJoint(Transform bone, SpringJoint? above, List<SpringCollider> colliders)
    {
        (this.bone, this.above) = (bone, above);
        var isSkirt = bone.Node.Name.Contains("Skirt");
        limit = usualLimit = isSkirt ? SkirtLimit : Limit;
        lightness = isSkirt ? 0.2f : (above?.lightness ?? -0.15f) + 0.5f;
        // The last bone of a chain goes on as the one before it.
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
            room[i] = MathF.Min(colliders[i].Radius, colliders[i].Nearest(bone.Position, bone.ToWorld(tip) - bone.Position).Off.Length());
        }
        own = bone.LocalRotation;
        written = own;
    }

    /// <summary>What pulls at this bone alone, in metres a second squared.</summary>
    public Vector3 Force { get; set; }

    /// <summary>Where it ends in the world.</summary>
    public Vector3 Tip => bone.ToWorld(tip);

    internal Transform Bone => bone;

    internal void Rest()
    {
        place = bone.ToWorld(tip);
        speed = default;
        length = Vector3.Distance(place, bone.Position);
    }

    internal void Carry(Matrix4x4 way, float share) => place = Vector3.Lerp(place, Vector3.Transform(place, way), share);

    internal void Step(float seconds, int steps, Vector3 force, List<SpringCollider> colliders)
    {
        // Unless a clip has turned the bone since, it still stands as it was swung here.
        if (bone.LocalRotation != written)
            own = bone.LocalRotation;
        if (seconds == 0)
        {
            bone.LocalRotation = written;
            return;
        }
        // The pose counts as if nothing above had swung either: each piece wants to hang as it was drawn.
        var parent = bone.Parent!.Rotation;
        posed = (above?.posed ?? parent) * own;
        var joint = bone.Position;
        if (length <= 0)
            return;
        var wanted = Vector3.Normalize(Vector3.Transform(tip, posed)) * length;
        var start = place;

        const float pull = MathF.Tau * Frequency * MathF.Tau * Frequency, brake = 2 * Damping * MathF.Tau * Frequency;
        var time = seconds / steps;
        for (var i = 0; i < steps; i++)
        {
            speed += ((joint + wanted - place) * pull - speed * brake + force * lightness + Force) * time;
            place += speed * time;
        }
        var way = Keep(place - joint, wanted);
        // The pose lies on the body, or on the legs that push a skirt: nothing swings further in than that.
        var side = Vector3.Transform(outwards, body.Rotation);
        if (Vector3.Dot(way - wanted, side) is < 0 and var depth)
            way = Vector3.Normalize(way - side * depth) * length;
        for (var i = 0; i < colliders.Count; i++)
        {
            var (off, share) = colliders[i].Nearest(joint, way);
            var (distance, nearest) = (off.Length(), i < room.Length ? room[i] : colliders[i].Radius);
            // Near its joint a bone cannot give way.
            if (share > 0.1f && distance > 1e-5f && distance < nearest)
                way = Vector3.Normalize(way + off * ((nearest / distance - 1) / share)) * length;
        }
        // Where a leg has pushed it further, it may stay: turned back to its usual limit, it would pass through that leg.
        limit = Math.Clamp(Vector3.Dot(way, wanted) / (length * length), Limit, usualLimit);
        place = joint + way;
        // What the bone's length or the body has held back has lost its speed, too.
        speed = (place - start) / seconds;
        bone.LocalRotation = written = Quaternion.Normalize(Quaternion.Inverse(parent) * Angles.Between(wanted, way) * posed);
    }

    /// <summary>Holds the bone's length, and turns it back when it has left its pose too far.</summary>
    Vector3 Keep(Vector3 way, Vector3 wanted)
    {
        way = way.LengthSquared() < 1e-10f ? wanted : Vector3.Normalize(way) * length;
        var near = Vector3.Dot(way, wanted) / (length * length);
        if (near >= limit)
            return way;
        var side = way - wanted * near;
        var sine = MathF.Sqrt(1 - limit * limit);
        return side.LengthSquared() < 1e-10f ? wanted : wanted * limit + Vector3.Normalize(side) * length * sine;
    }
}
