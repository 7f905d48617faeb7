namespace Nerith.Ebbet;

/// <summary>
/// Holds at most one easing from 0 to 1. An easing that is replaced or cleared stops where it is and does not call its
/// end action.
/// </summary>
public sealed class EasingSlot
{
    Easing? running;
    Action? ended;

    public bool IsRunning => running is not null;

    /// <summary>With a duration of 0, the easing has ended when the call returns.</summary>
    public void Start(EasingPattern pattern, float durationSec, Action<float> apply, Action? onEnd = null)
    {
        var easing = new Easing();
        easing.SetOnUpdate(apply);
        easing.SetFinishEvent(() =>
        {
            if (running == easing)
                Clear();
            onEnd?.Invoke();
        });
        // Start throws for a negative duration, which must not replace the running easing.
        if (durationSec >= 0)
        {
            running = easing;
            ended = onEnd;
        }
        easing.Start(pattern, durationSec, 0, 1);
    }

    public void Update(float deltaTime) => running?.Update(deltaTime);

    /// <summary>Jumps to the end and calls the end action.</summary>
    public void Finish()
    {
        running?.ForceEnd();
        running?.Update(0);
    }

    /// <summary>Stops where it is, but calls the end action, for which somebody may wait.</summary>
    public void Interrupt()
    {
        var waiting = ended;
        Clear();
        waiting?.Invoke();
    }

    public void Clear()
    {
        running = null;
        ended = null;
    }
}
