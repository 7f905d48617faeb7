namespace Nerith.Engine;

/// <summary>The state of all bones and slots at one moment.</summary>
sealed class SkeletonPose(SkeletonData skeleton)
{
    public readonly record struct Bone(Vector2 Shift, float Turn, float Scale);

    /// <param name="Picture">The index of the slot's picture; −1 for none.</param>
    public record struct Slot(int Picture, float Opacity);

    public Bone[] Bones { get; } = new Bone[skeleton.Bones.Count];

    public Slot[] Slots { get; } = new Slot[skeleton.Slots.Count];

    public void Rest()
    {
        Array.Fill(Bones, new Bone(default, 0, 1));
        for (var i = 0; i < Slots.Length; i++)
            Slots[i] = new(skeleton.Slots[i].RestPicture, skeleton.Slots[i].Opacity);
    }

    public void CopyTo(SkeletonPose other)
    {
        Bones.CopyTo(other.Bones, 0);
        Slots.CopyTo(other.Slots, 0);
    }

    /// <summary>Moves a share of the way to another pose. Pictures change half-way.</summary>
    public void Approach(SkeletonPose other, float share)
    {
        for (var i = 0; i < Bones.Length; i++)
        {
            var from = Bones[i];
            var to = other.Bones[i];
            Bones[i] = new(Vector2.Lerp(from.Shift, to.Shift, share), float.Lerp(from.Turn, to.Turn, share),
                float.Lerp(from.Scale, to.Scale, share));
        }
        for (var i = 0; i < Slots.Length; i++)
            Slots[i] = new((share < 0.5f ? this : other).Slots[i].Picture,
                float.Lerp(Slots[i].Opacity, other.Slots[i].Opacity, share));
    }

    /// <summary>Writes for each bone the matrix from the rest pose to this one.</summary>
    public void Place(Matrix3x2[] matrices)
    {
        for (var i = 0; i < Bones.Length; i++)
        {
            var joint = skeleton.Bones[i];
            var bone = Bones[i];
            var own = Matrix3x2.CreateScale(bone.Scale, joint.At)
                * Matrix3x2.CreateRotation(float.DegreesToRadians(bone.Turn), joint.At)
                * Matrix3x2.CreateTranslation(bone.Shift);
            matrices[i] = joint.ParentIndex < 0 ? own : own * matrices[joint.ParentIndex];
        }
    }
}
