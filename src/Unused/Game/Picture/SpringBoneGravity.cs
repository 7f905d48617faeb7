namespace Nerith.General;

/// <summary>
/// Pulls the swinging bone that it stands on the way in which that points now, so that it keeps hanging so.
/// </summary>
public sealed class SpringBoneGravity : Component
{
    [Authored] public float Gravity { get; set; } = 9.81f;

    public SpringJoint? Bone => field ??= Node.Above<SpringBones>()?.JointOf(Transform);

    public Vector3 BoneGravity =>
        (Bone is { } bone ? Vector3.Normalize(bone.Tip - Transform.Position) : -Vector3.UnitX) * Gravity;

    public void ReflectBoneGravity() => Bone?.Force = BoneGravity;
}
