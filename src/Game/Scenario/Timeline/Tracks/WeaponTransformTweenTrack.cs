using Nerith.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>
/// Moves a heroine's weapons through the world, independently of her hands. Weapons are attached to bones of the hands,
/// so these bones are moved. Without clips, or to the extent that their weights are below 1, the bones follow the hands.
/// </summary>
public sealed class WeaponTransformTweenTrack : Track<WeaponTransformTweenClip, ScenarioPcProperties>
{
    Grip[] grips = [];

    protected override void Attach(ScenarioPcProperties points)
    {
        grips = [new(points.LeftHand, static clip => clip.Left), new(points.RightHand, static clip => clip.Right)];
        Borrow(() => grips, static lent => Array.ForEach(lent, static grip => grip.Return()));
    }

    protected override void Process(ScenarioPcProperties points, TrackFrame frame)
    {
        foreach (var grip in grips)
        {
            grip.Return();
            grip.Move(Clips);
        }
    }

    sealed class Grip(Transform bone, Func<WeaponTransformTweenClip, (Pose Start, Pose End)?> posesOf)
    {
        Pose own;
        Pose? written;

        /// <summary>Undoes the last move, unless an animation has changed the bone since then.</summary>
        public void Return()
        {
            if (bone.IsAlive && written == bone.LocalPose)
                bone.LocalPose = own;
            written = null;
        }

        public void Move(IReadOnlyList<WeaponTransformTweenClip> clips)
        {
            var position = Vector3.Zero;
            var rotation = Quaternion.Zero;
            var positionWeight = 0f;
            var rotationWeight = 0f;
            for (var i = 0; i < clips.Count; i++)
            {
                if (clips[i] is not { Weight: > 0 } clip || posesOf(clip) is not { } poses)
                    continue;
                var (start, end) = poses;
                var share = clip.Share;
                if (clip.TweenPosition)
                {
                    position += clip.Weight * Vector3.Lerp(start.Position, end.Position, share);
                    positionWeight += clip.Weight;
                }
                if (clip.TweenRotation)
                {
                    rotation = Add(rotation, Quaternion.Slerp(start.Rotation, end.Rotation, share), clip.Weight);
                    rotationWeight += clip.Weight;
                }
            }
            if (positionWeight == 0 && rotationWeight == 0)
                return;
            own = bone.LocalPose;
            bone.Position = position + bone.Position * (1 - positionWeight);
            bone.Rotation = Quaternion.Normalize(Add(rotation, bone.Rotation, 1 - rotationWeight));
            written = bone.LocalPose;
        }

        static Quaternion Add(Quaternion sum, Quaternion rotation, float weight) =>
            sum + rotation * (Quaternion.Dot(sum, rotation) < 0 ? -weight : weight);
    }
}

/// <summary>
/// Moves the weapon of each hand from its start to its end. A hand without an end keeps its weapon; without a start, the
/// weapon is at the end at once.
/// </summary>
public sealed class WeaponTransformTweenClip : TweenClip
{
    [Authored] public Exposed<Transform>? StartLocationL, EndLocationL, StartLocationR, EndLocationR;
    [Authored] public bool TweenPosition { get; set; } = true;
    [Authored] public bool TweenRotation { get; set; } = true;

    internal float Share => Math.Clamp(EvaluateCurrentCurve(Progress), 0, 1);

    internal (Pose, Pose)? Left => Poses(StartLocationL, EndLocationL);

    internal (Pose, Pose)? Right => Poses(StartLocationR, EndLocationR);

    (Pose, Pose)? Poses(Exposed<Transform>? from, Exposed<Transform>? to) =>
        to?.In(Director) is { } end ? ((from?.In(Director) ?? end).WorldPose, end.WorldPose) : null;
}
