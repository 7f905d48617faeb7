using Nerith.Studio.Pictures;

namespace Nerith.Studio.Loops;

/// <summary>
/// Animates a figure of an illustration: breath, blinks and gusts of wind. At the loop's end everything is back where
/// it was, also hair and clothes, which therefore swing through one loop beforehand.
/// </summary>
sealed class LivingFigure
{
    /// <summary>The points of the loop, from 0 to 1, at which the eyes close and open again.</summary>
    const float Blink = 0.56f, Awake = 0.6f;

    /// <summary>Degrees by which bones turn with each breath, and to either side once in a round.</summary>
    static readonly (string Name, float Breath, float Sway)[] bones =
    [
        ("SK_Spine01", -0.5f, 0.5f), ("SK_Spine02", -1.1f, 0.4f), ("SK_Neck", 0.5f, -0.4f), ("SK_Head", 0.7f, -1.3f),
        ("SK_L_Shoulder", -0.8f, 0), ("SK_R_Shoulder", -0.8f, 0)
    ];

    readonly List<(Transform Bone, Quaternion Pose, float Breath, float Sway)> parts;
    readonly SpringBones? springs;
    readonly FigureFace? face;
    readonly Vector3 wind;
    readonly string? look;

    public LivingFigure(Scenode figure)
    {
        // The animator is switched off, and the pose that it has set is kept.
        var poses = figure.Tree().Select(static node => (node.Transform, node.Transform.LocalPose)).ToList();
        figure.Get<Animator>()!.Enabled = false;
        poses.ForEach(static bone => bone.Transform.LocalPose = bone.LocalPose);
        parts = [.. bones.Select(bone => (figure.FindBelow(bone.Name)!.Transform, bone))
            .Select(static found => (found.Transform, found.Transform.LocalRotation, found.bone.Breath, found.bone.Sway))];
        springs = figure.Get<SpringBones>();
        face = figure.Get<FigureFace>();
        wind = springs?.Force ?? default;
        look = face?.Eyes;
    }

    public void Move(float share)
    {
        var turn = share * MathF.Tau;
        foreach (var (bone, rest, breath, sway) in parts)
            bone.LocalRotation = rest * Quaternion.CreateFromYawPitchRoll(0,
                float.DegreesToRadians(breath * MathF.Sin(2 * turn)), float.DegreesToRadians(sway * MathF.Sin(turn)));
        springs?.Force = wind * (1 + 0.45f * MathF.Sin(turn) + 0.3f * MathF.Sin(3 * turn));
        face?.Eyes = share is > Blink and < Awake ? "closed" : look;
    }
}
