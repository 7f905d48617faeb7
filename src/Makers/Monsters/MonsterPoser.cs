using System.Numerics;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>
/// Computes a monster's bone rotations for a pose: each bone trails behind its parent, feet stay in place, and parts
/// that would sink into the floor lies on it.
/// </summary>
sealed class MonsterPoser(Anatomy anatomy, Mesh body)
{
    /// <summary>Metres that a claw may dig into the floor.</summary>
    const float Give = 0.02f;

    readonly IReadOnlyList<Bone> rest = anatomy.Rig.Bones;

    /// <summary>The points that each bone carries more than any other does, seen from its joint.</summary>
    readonly ILookup<int, Vector3> flesh = body.Vertices
        .Select(vertex => (vertex.Influences.Pairs.MaxBy(pair => pair.Weight).Bone, vertex.Position)).Distinct()
        .ToLookup(point => point.Bone, point => point.Position - anatomy.Rig.Bones[point.Bone].Position);

    public Skeleton Solve(Pose pose)
    {
        // If a part is below the floor and no joint can raise it, the whole monster is lifted.
        var bones = Solve(pose, lift: 0);
        var depth = -Give - Enumerable.Range(0, rest.Count).Min(bone => Lowest(bones, bone).Y);
        return depth > 0 ? Solve(pose, lift: depth) : bones;
    }

    Skeleton Solve(Pose pose, float lift)
    {
        var bones = new Skeleton(anatomy.Rig);
        for (var bone = 0; bone < rest.Count; bone++)
        {
            bones.Put(rest[bone].Name, Facing(pose, bone, lag: 0));
            bones.Shifts[bone] = IsFoot(bone) ? default : OffsetOf(pose, bone, first: 3, lag: 0);
        }
        var move = pose[Channel.Move];
        bones.Shifts[0] += new Vector3(move[0], move[1], move[2]) / 100;
        bones.Shifts[0].Y += lift + MathF.Max(0, -Give - MathF.Min(Lowest(bones, 0).Y, Lowest(bones, anatomy.Rig["SK_Chest"]).Y));
        foreach (var foot in Enumerable.Range(0, rest.Count).Where(IsFoot))
            Stand(bones, pose, foot);
        for (var bone = 1; bone < rest.Count; bone++)
            LayOnFloor(bones, bone);
        return bones;
    }

    bool IsFoot(int bone) => anatomy.Joints[bone].Joint.IsFoot;

    /// <summary>
    /// A bone's rotation in the model's space. The rotations of its parents are taken from a little earlier, so that a
    /// tail whips.
    /// </summary>
    Quaternion Facing(Pose pose, int bone, float lag)
    {
        if (bone < 0)
            return Quaternion.Identity;
        var (joint, side, _) = anatomy.Joints[bone];
        lag += joint.Lag;
        var own = IsFoot(bone) ? Quaternion.Identity : Poser.Turn(
            Number(pose, bone, 0, lag), Number(pose, bone, 1, lag) * side, Number(pose, bone, 2, lag) * side);
        return Facing(pose, rest[bone].Parent, lag) * own;
    }

    float Number(Pose pose, int bone, int index, float lag) =>
        anatomy.Joints[bone].Channels.Sum(channel => pose.At(channel, lag)[index]);

    /// <summary>Three numbers of a bone as centimetres outwards, up and forwards.</summary>
    Vector3 OffsetOf(Pose pose, int bone, int first, float lag) => new Vector3(
        Number(pose, bone, first, lag) * anatomy.Joints[bone].Side,
        Number(pose, bone, first + 1, lag),
        Number(pose, bone, first + 2, lag)) / 100;

    void Stand(Skeleton bones, Pose pose, int foot)
    {
        // A foot that changes its place steps there: it rises by the way that it makes in so many seconds, up to a
        // share of its thigh.
        const float Stride = 0.05f, HighestStep = 0.3f;
        var knee = rest[foot].Parent;
        var hip = rest[knee].Parent;
        var upper = rest[knee].Position - rest[hip].Position;
        var lower = rest[foot].Position - rest[knee].Position;
        var trunk = bones.World(rest[hip].Parent);
        var offset = OffsetOf(pose, foot, first: 0, lag: 0);
        var flight = Math.Clamp(Number(pose, foot, 3, lag: 0), 0, 1);

        var stride = OffsetOf(pose, foot, first: 0, -Stride / 2) - OffsetOf(pose, foot, first: 0, Stride / 2);
        var onFloor = rest[foot].Position + offset + Vector3.UnitY
            * MathF.Min((stride with { Y = 0 }).Length(), HighestStep * upper.Length());
        var aim = Vector3.Lerp(onFloor, bones.PositionOf(hip) + (upper + lower + offset).Turned(trunk), flight);
        var reach = aim with { Y = MathF.Max(aim.Y, rest[foot].Position.Y) } - bones.PositionOf(hip);

        var hinge = Vector3.Cross(upper, lower);
        var bent = Turning.Bend(reach, Vector3.Cross(reach, hinge.Turned(trunk)), upper.Length(), lower.Length());
        bones.Put(rest[hip].Name, Swung(upper, bent.Upper));
        bones.Put(rest[knee].Name, Swung(lower, bent.Lower));
        bones.Put(rest[foot].Name, Quaternion.Slerp(Quaternion.Identity, bones.World(knee), flight));

        Quaternion Swung(Vector3 from, Vector3 to) =>
            Turning.Hinged(from, to, bent.Hinge) * Quaternion.Inverse(Turning.Hinged(from, from, hinge));
    }

    /// <summary>Raises a bone around its joint until nothing of it is below the floor, as far as that helps.</summary>
    void LayOnFloor(Skeleton bones, int bone)
    {
        const int Tries = 4;
        var joint = bones.PositionOf(bone);
        for (var attempt = 0; attempt < Tries && Lowest(bones, bone) is { Y: < -Give } lowest; attempt++)
        {
            var arm = lowest - joint;
            var height = -Give - joint.Y;
            if (height * height >= arm.LengthSquared() || arm is { X: 0, Z: 0 })
                return;
            var raised = Vector3.Normalize(arm with { Y = 0 }) * MathF.Sqrt(arm.LengthSquared() - height * height);
            bones.Put(rest[bone].Name, Turning.Arc(arm, raised with { Y = height }) * bones.World(bone));
        }
    }

    Vector3 Lowest(Skeleton bones, int bone)
    {
        var turn = bones.World(bone);
        return bones.PositionOf(bone) + flesh[bone].Select(point => point.Turned(turn)).DefaultIfEmpty().MinBy(point => point.Y);
    }
}
