namespace Nerith.Engine;

/// <summary>A capsule from one node to another, or a ball around one.</summary>
[AuthoredRecord]
public sealed class SpringCollider
{
    [Authored] public Transform From { get; set; } = null!;
    [Authored] public Transform? To { get; set; }

    /// <summary>The radius in metres.</summary>
    [Authored] public float Radius { get; set; }

    Vector3 start, axis;

    internal void Place()
    {
        start = From.Position;
        axis = To is null ? default : To.Position - start;
    }

    /// <summary>
    /// The shortest way from the capsule's axis to a bone, and the share of the bone's length at which that is.
    /// </summary>
    internal (Vector3 Off, float Share) Nearest(Vector3 joint, Vector3 bone)
    {
        var between = start - joint;
        float own = axis.LengthSquared(), other = bone.LengthSquared(), across = Vector3.Dot(axis, bone);
        float alongOwn = Vector3.Dot(axis, between), alongBone = Vector3.Dot(bone, between);
        // The nearest points of two infinite lines come first; then each is limited to its segment.
        var slant = own * other - across * across;
        var t = slant > 1e-9f ? Math.Clamp((across * alongBone - alongOwn * other) / slant, 0, 1) : 0;
        var share = Math.Clamp((t * across + alongBone) / other, 0, 1);
        t = own > 0 ? Math.Clamp((share * across - alongOwn) / own, 0, 1) : 0;
        return (joint + bone * share - start - axis * t, share);
    }
}
