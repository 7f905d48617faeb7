namespace Nerith.Scenario.Timeline;

/// <summary>Shakes the still during a clip. The movement fades towards the end.</summary>
public sealed class StillAnimationTrack : Track<StillAnimationClip, Still>
{
    StillAnimation? stillAnimation;

    protected override void Attach(Still still) => stillAnimation = new StillAnimation(still.StillQuadnode);

    internal void Shake(StillAnimationClip clip, float progress)
    {
        if (stillAnimation?.GetAnimationParameter() is not { } parameter)
            return;
        parameter.range = clip.Range;
        parameter.speed = clip.Frequency;
        parameter.duration = progress;
        stillAnimation.AnimationSelect(clip.AnimationType, parameter);
    }
}

public sealed class StillAnimationClip : TrackClip
{
    public StillAnimationClip() => Duration = 2;

    [Authored] public StillAnimationType AnimationType { get; set; }

    /// <summary>Range of the movement in canvas units to either side.</summary>
    [Authored] public Vector2 Range { get; set; } = new(0, 50);

    /// <summary>Speed of the circling movement in radians per frame.</summary>
    [Authored] public float Frequency { get; set; } = 2;

    protected override void Process(TrackFrame frame) => (Track as StillAnimationTrack)?.Shake(this, Progress);

    protected override void Exit() => (Track as StillAnimationTrack)?.Shake(this, 1);
}
