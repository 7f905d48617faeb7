namespace Nerith.Ebbet;

/// <summary>
/// Holds at most one easing from 0 to 1. One that is replaced or cleared stops where it is, and its end is never told.
/// </summary>
public sealed class EasingSlot
{
    Easing? running;

    public bool IsRunning => running is not null;

    /// <summary>Without a duration it has ended when the call returns.</summary>
    public void Start(EasingPattern pattern, float durationSec, Action<float> apply, Action? onEnd = null)
    {
        var easing = new Easing();
        easing.SetOnUpdate(apply);
        easing.SetFinishEvent(() =>
        {
            if (running == easing)
                running = null;
            onEnd?.Invoke();
        });
        // A duration that is refused leaves the running one alone.
        if (durationSec >= 0)
            running = easing;
        easing.Start(pattern, durationSec, 0, 1);
    }

    public void Update(float deltaTime) => running?.Update(deltaTime);

    /// <summary>Jumps to the end, and tells of it.</summary>
    public void Finish()
    {
        running?.ForceEnd();
        running?.Update(0);
    }

    public void Clear() => running = null;
}
