using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>
/// Plays a stage's animation in a loop of ten seconds, so that scenery passes by characters who walk on the spot.
/// </summary>
public sealed class KeepWalking : Component, IUpdate
{
    const string Phase = "walk_time";
    const float LoopSeconds = 10, StartSeconds = 5;

    readonly EasingSlot easing = new();
    float speed, time = StartSeconds;
    bool isPause;

    [Authored] public Animator? WalkAnimator { get; set; }

    /// <summary>Changes the speed of the loop. A negative speed plays it backwards.</summary>
    public void ChangeSpeed(float wanted, EasingPattern pattern, float durationSec)
    {
        var from = speed;
        if (wanted != from)
            easing.Start(pattern, durationSec, rate => speed = float.Lerp(from, wanted, Math.Clamp(rate, 0, 1)));
    }

    public void Pause() => isPause = true;

    public void Unpause() => isPause = false;

    public void Update()
    {
        if (isPause)
            return;
        easing.Update(Time.Delta);
        UpdateTime(Time.Delta);
    }

    public void UpdateTime(float seconds)
    {
        if (WalkAnimator is not { Enabled: true } animator)
            return;
        time = ((time + speed * seconds) % LoopSeconds + LoopSeconds) % LoopSeconds;
        animator.SetFloat(Phase, time / LoopSeconds);
    }

    protected override void OnCreate()
    {
        UpdateTime(0);
        WalkAnimator?.Update(0);
    }
}
