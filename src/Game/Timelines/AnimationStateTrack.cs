namespace Nerith.Timeline;

/// <summary>
/// Leads an animator through states of its own controller, which go on after the timeline. Its speed is put back.
/// </summary>
public sealed class AnimationStateTrack : Track<AnimationStateClip, Animator>
{
    protected override void Attach(Animator animator) => Borrow(() => animator.Speed, speed => animator.Speed = speed);
}

/// <summary>Fades into a state. Once in its life it may go on to a next state, and once to one for being bored.</summary>
public sealed class AnimationStateClip : TrackClip
{
    Animator? led;
    string? currentStateName;
    int currentLayer;
    float normalizedTime, pauseTime;
    bool isTransitioned, isNextState, isPause;

    [Authored] public string StateName { get; set; } = "";

    /// <summary>Without one, the first layer that has the state.</summary>
    [Authored] public string LayerName { get; set; } = "";

    /// <summary>Seconds of the fade.</summary>
    [Authored] public float BlendRate { get; set; }

    [Authored] public float SpeedMultiplier { get; set; } = 1;

    /// <summary>The next state follows when this animator's state has run through; it may be the track's own.</summary>
    [Authored] public Exposed<Animator>? RelationAnimatorName { get; set; }

    [Authored] public string? NextStateName { get; set; }
    [Authored] public string NextLayerName { get; set; } = "";
    [Authored] public float NextStateDuration { get; set; }

    /// <summary>Seconds of the clip after which the boring state follows.</summary>
    [Authored] public float BoringWaitDuration { get; set; }

    /// <summary>Whether those seconds count only from when the timeline first stands still, as a story does for its reader.</summary>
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
            // During a fade the current state is still the one before.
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

    // The track's own animator tells of the state before until it has faded into this clip's.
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
