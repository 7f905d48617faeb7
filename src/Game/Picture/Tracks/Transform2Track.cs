/*
 * Plays clips that carry a start and an end for position, angles and scale. Each frame, the track
 * hands the node to a clip of weight 1, whose three Params ease by the clip's progress and
 * overwrite the local position, angles and scale.
 */
using Nerith.Ebbet;
using Qel.Graphics.PostEffect;

namespace Nerith.Transition;

/// <summary>Moves, turns and scales a node from a start to an end. While two clips cross, nothing moves.</summary>
public sealed class Transform2Track : LastingTrack<Transform2Clip, Transform>
{
    protected override void Attach(Transform moved) => Remember(() => moved.LocalPose, pose => moved.LocalPose = pose);

    protected override void Process(Transform moved, TrackFrame frame)
    {
        for (var i = 0; i < Clips.Count; i++)
            if (Clips[i] is { Weight: 1 } clip)
                clip.Move(moved);
    }
}

public class Transform2Clip : TrackClip
{
    [Authored] public Param Position { get; set; } = new();
    [Authored] public Param Angle { get; set; } = new();
    [Authored] public Param Scale { get; set; } = new() { Start = Vector3.One, End = Vector3.One };

    public void Move(Transform moved)
    {
        moved.LocalPosition = Position.In(this);
        moved.LocalAngles = Angle.In(this);
        moved.LocalScale = Scale.In(this);
    }

    [AuthoredRecord]
    public sealed class Param
    {
        [Authored] public Vector3 Start, End;
        [Authored] public EasingPattern EasingPattern;

        /// <summary>
        /// Lerp treats each component alone and does not clamp, so a curve that gives more than 1
        /// passes End. Angles also go from number to number: 0 to 350 passes 175.
        /// </summary>
        public Vector3 In(TrackClip clip) => Vector3.Lerp(Start, End, EasingPattern.At(clip.Progress));
    }
}
