namespace Nerith.Timeline;

/// <summary>
/// Plays states of an animator's own controller, which continue after the timeline. The animator's speed is restored at
/// the end.
/// </summary>
public sealed class AnimationStateTrack : Track<AnimationStateClip, Animator>
{
    protected override void Attach(Animator animator) => Borrow(() => animator.Speed, speed => animator.Speed = speed);
}

/// <summary>
/// Cross-fades to a state. It can be followed once by a next state, and once by a "boring" state for a heroine who is
/// kept waiting.
/// </summary>
public sealed class AnimationStateClip : TrackClip
{
    Animator? led;
    string? currentStateName;
    int currentLayer;
    float normalizedTime, pauseTime;
    bool isTransitioned, isNextState, isPause;

    [Authored] public string StateName { get; set; } = "";

    /// <summary>Name of the layer; if empty, the first layer that has the state.</summary>
    [Authored] public string LayerName { get; set; } = "";

    /// <summary>Duration of the cross-fade in seconds.</summary>
    [Authored] public float BlendRate { get; set; }

    [Authored] public float SpeedMultiplier { get; set; } = 1;

    /// <summary>
    /// The next state starts when the state of this animator has ended. It can be the track's own animator.
    /// </summary>
    [Authored] public Exposed<Animator>? RelationAnimatorName { get; set; }

    [Authored] public string? NextStateName { get; set; }
    [Authored] public string NextLayerName { get; set; } = "";
    [Authored] public float NextStateDuration { get; set; }

    /// <summary>Seconds after which the boring state starts.</summary>
    [Authored] public float BoringWaitDuration { get; set; }

    /// <summary>
    /// Whether <see cref="BoringWaitDuration"/> only starts when the timeline first stops, as it does when a story waits
    /// for the player.
    /// </summary>
    [Authored] public bool BoringAwaitsPause { get; set; }

    [Authored] public string? BoringStateName { get; set; }
    [Authored] public string BoringLayerName { get; set; } = "";
    [Authored] public float BoringStateDuration { get; set; }

    protected override void Exit() => isTransitioned = false;

    protected override void Process(TrackFrame frame)
    {
        if (Target<Animator>() is not { IsActive: true } animator)
        {
            led = null;
            return;
        }
        var isReplaced = isTransitioned && animator != led;
        led = animator;
        if (isReplaced)
        {
            animator.Play(currentStateName!, currentLayer, normalizedTime);
            animator.Speed = SpeedMultiplier;
            return;
        }
        GoOn(animator);
        if (isTransitioned)
        {
            // During a cross-fade, the animator's current state is still the old one.
            var layer = Math.Max(currentLayer, 0);
            normalizedTime = (float)(animator.Next(layer) ?? animator.Current(layer)).NormalizedTime;
            return;
        }
        isTransitioned = true;
        Fade(animator, StateName, LayerName, BlendRate);
        animator.Speed = SpeedMultiplier;
    }

    void GoOn(Animator animator)
    {
        if (!isNextState && NextStateName is not null && HasRunThrough(RelationAnimatorName?.In(Director)))
        {
            isNextState = true;
            Fade(animator, NextStateName, NextLayerName, NextStateDuration);
        }
        isPause |= !BoringAwaitsPause || Director!.Speed == 0;
        if (!isPause || BoringStateName is null || pauseTime >= BoringWaitDuration)
            return;
        pauseTime += Engine.Time.Delta;
        if (pauseTime >= BoringWaitDuration)
            Fade(animator, BoringStateName, BoringLayerName, BoringStateDuration);
    }

    // The track's own animator reports the old state until the cross-fade has ended.
    bool HasRunThrough(Animator? watched) =>
        watched?.Current().NormalizedTime >= 1 && (watched != led || isTransitioned && watched.Next() is null);

    void Fade(Animator animator, string state, string layer, float seconds)
    {
        currentStateName = state;
        currentLayer = animator.LayerIndex(layer);
        normalizedTime = 0;
        animator.CrossFade(state, seconds, currentLayer);
    }
}
