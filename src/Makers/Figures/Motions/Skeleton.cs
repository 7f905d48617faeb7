using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Motions;

/// <summary>A rig in one pose. Bones that nobody has turned follow their parents.</summary>
sealed class Skeleton(Rig rig)
{
    public Rig Rig => rig;

    /// <summary>The rotation of every bone, relative to its parent.</summary>
    public Quaternion[] Turns { get; } = [.. rig.Bones.Select(_ => Quaternion.Identity)];

    /// <summary>The offset of every bone from its rest position, in its parent's space.</summary>
    public Vector3[] Shifts { get; } = new Vector3[rig.Bones.Count];

    public Quaternion World(string bone) => World(rig[bone]);

    public Vector3 PositionOf(string bone) => PositionOf(rig[bone]);

    public Vector3 Rest(string bone) => rig.Bones[rig[bone]].Position;

    /// <summary>Turns a bone against its parent.</summary>
    public void Set(string bone, Quaternion turn) => Turns[rig[bone]] = turn;

    /// <summary>Sets a bone's rotation in the model's space.</summary>
    public void Put(string bone, Quaternion turn) =>
        Set(bone, Quaternion.Normalize(Quaternion.Inverse(World(rig.Bones[rig[bone]].Parent)) * turn));

    /// <summary>Moves a bone by a way in the world.</summary>
    public void Shift(string bone, Vector3 offset) =>
        Shifts[rig[bone]] += Vector3.Transform(offset, Quaternion.Inverse(World(rig.Bones[rig[bone]].Parent)));

    public Quaternion World(int bone) => bone < 0 ? Quaternion.Identity : World(rig.Bones[bone].Parent) * Turns[bone];

    public Vector3 PositionOf(int bone)
    {
        var position = rig.Bones[bone].Position + Shifts[bone];
        var parent = rig.Bones[bone].Parent;
        return parent < 0 ? position : PositionOf(parent) + Vector3.Transform(position - rig.Bones[parent].Position, World(parent));
    }
}
