namespace Nerith.General;

/// <summary>Counts down to zero and tells of every whole second on the way.</summary>
public sealed class CountdownTimer : TimerBase
{
    /// <summary>
    /// Just below a second, so that the first second shown is the full number, and the last one is zero.
    /// </summary>
    const float advance = 0.9999999f;

    float time_limit_sec;
    float past_sec;

    [Authored] public AuthoredEvent<float> OnChangeSecond = new();
    [Authored] public AuthoredEvent OnTimeUp = new();

    public void Play(float limit)
    {
        Reset();
        time_limit_sec = past_sec = limit + advance;
        SetPause(false);
        OnChangeSecond.Invoke(limit);
    }

    public float RemainingTime() => MathF.Max(time_limit_sec - GetElapsedTime(), 0);

    /// <summary>Jumps forward.</summary>
    public void Elapse(float seconds) => SetElapsedTime(GetElapsedTime() + seconds);

    /// <summary>Stops without telling anyone.</summary>
    public void Complete()
    {
        Reset();
        time_limit_sec = 0;
        SetPause(true);
    }

    protected override void OnChangeDelta()
    {
        var remaining = RemainingTime();
        if ((int)remaining != (int)past_sec)
        {
            OnChangeSecond.Invoke(remaining);
            past_sec = remaining;
        }
        if (remaining > 0)
            return;
        SetPause(true);
        OnTimeUp.Invoke();
    }
}

/// <summary>Counts up and tells of every whole second since it was played.</summary>
public sealed class CountupTimer : TimerBase
{
    float play_time;
    float difference_time;

    [Authored] public AuthoredEvent<float> OnChangeSecond = new();

    public void Play()
    {
        SetPause(false);
        difference_time = 0;
        play_time = GetElapsedTime();
        OnChangeSecond.Invoke(GetElapsedTime());
    }

    public void Play(float start)
    {
        SetElapsedTime(start);
        Play();
    }

    protected override void OnChangeDelta()
    {
        var previous = difference_time;
        difference_time = GetElapsedTime() - play_time;
        if ((int)difference_time != (int)previous)
            OnChangeSecond.Invoke(GetElapsedTime());
    }
}
