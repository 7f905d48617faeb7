namespace Nerith.General;

/// <summary>
/// The volume of a sound, which can move to another over time. A new target first ends the movement before it, and runs
/// that one's action.
/// </summary>
public sealed class SoundVolume : IDisposable
{
    float from = 1;
    float to = 1;
    float elapsed;
    Ease? easing;
    Action? OnFinish;

    public float Current { get; private set; } = 1;

    /// <summary>The seconds of the last easing that was started.</summary>
    public float Duration { get; private set; }

    public void Set(float volume, Action? onFinish = null)
    {
        SetTargetVolume(volume);
        Finish();
        Current = volume;
        onFinish?.Invoke();
    }

    public void Set(float volume, float duration_sec, Action? onFinish = null) =>
        Set(volume, duration_sec, Ease.Linear, onFinish);

    public void Set(float volume, float duration_sec, Ease pattern, Action? onFinish)
    {
        if (duration_sec <= 0)
        {
            Set(volume, onFinish);
            return;
        }
        SetTargetVolume(volume);
        Finish();
        easing = pattern;
        elapsed = 0;
        Duration = duration_sec;
        OnFinish = onFinish;
    }

    public void SetTargetVolume(float volume)
    {
        from = Current;
        to = volume;
    }

    public void Update(float seconds)
    {
        if (easing is not { } pattern)
            return;
        elapsed += seconds;
        var isOver = elapsed >= Duration;
        Current = isOver ? to : float.Lerp(from, to, Math.Clamp(pattern.At(elapsed / Duration), 0, 1));
        if (isOver)
            Finish();
    }

    public void Dispose() => Finish();

    void Finish()
    {
        var action = OnFinish;
        easing = null;
        OnFinish = null;
        action?.Invoke();
    }
}
