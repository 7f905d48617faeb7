using System.Numerics;

namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// Computes the rotations of all bones for a pose: first the trunk, then the limbs, last hair and clothes.
/// </summary>
static class Poser
{
    /// <summary>Degrees that a head turns against the chest at most.</summary>
    const float NeckLimit = 84;

    public static Skeleton Solve(FigureRig figure, Pose pose)
    {
        var bones = new Skeleton(figure.Rig);
        var move = pose[Channel.Move];
        var facing = Turn(0, pose[Channel.Spin][0], 0);
        bones.Shift("SK_Hips", new Vector3(move[0], move[1], move[2]) / 100);
        if (pose.Has(Channel.Body))
            FaceFoe(bones, pose, facing);
        else
            foreach (var (bone, channel) in (ReadOnlySpan<(string, Channel)>)[("SK_Hips", Channel.Hips),
                ("SK_Spine01", Channel.Waist),
                ("SK_Spine02", Channel.Chest), ("SK_Neck", Channel.Neck), ("SK_Head", Channel.Head)])
                bones.Set(bone, Bent(pose[channel]));
        if (figure.Stoop > 0)
            Stoop(bones, figure.Stoop);
        Leg.PoseBoth(bones, pose, facing);
        Arm.PoseBoth(bones, pose, facing, figure.Front);
        Drape.Hang(bones, pose);
        Drape.Skirt(bones, pose, figure);
        return bones;
    }

    /// <summary>Degrees around z first, then x, then y.</summary>
    public static Quaternion Turn(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(y), float.DegreesToRadians(x), float.DegreesToRadians(z));

    static void FaceFoe(Skeleton bones, Pose pose, Quaternion facing)
    {
        var low = pose.Leading;
        var high = pose[Channel.Body];
        // The hips take a part of the tilt, and lean against the shoulders.
        var hips = facing * Turn(low[0] * 0.6f, 0, low[3] * 0.2f) * Turn(low[4] * 0.15f, low[1], 0);
        var chest = facing * Turn(high[0], 0, -high[3]) * Turn(high[4], high[2], 0);
        bones.Put("SK_Hips", hips);
        bones.Put("SK_Spine01", Quaternion.Slerp(hips, chest, 0.5f));
        bones.Put("SK_Spine02", chest);
        var head = facing * Bent(pose[Channel.Look]);
        var angle = float.RadiansToDegrees(2 * MathF.Acos(MathF.Min(1, MathF.Abs(Quaternion.Dot(chest, head)))));
        head = Quaternion.Slerp(chest, head, NeckLimit / MathF.Max(NeckLimit, angle));
        bones.Put("SK_Neck", Quaternion.Slerp(chest, head, 0.45f));
        bones.Put("SK_Head", head);
    }

    /// <summary>Bends the back; the head stays upright and comes forward.</summary>
    static void Stoop(Skeleton bones, float degrees)
    {
        foreach (var (bone, share) in (ReadOnlySpan<(string, float)>)[("SK_Spine01", 0.6f), ("SK_Spine02", 1), ("SK_Neck", 0.7f),
            ("SK_Head", -2)])
            bones.Set(bone, Turn(degrees * share, 0, 0) * bones.Turns[bones.Rig[bone]]);
    }

    static Quaternion Bent(Key angles) => Turn(angles[0], angles[1], -angles[2]);
}
