namespace Nerith.Ebbet;

/// <summary>
/// Moves a number from a start to an end along a curve. The owner passes the elapsed time to <see cref="Update"/>. An
/// update gives the value from before its own time is added: the first gives the start, and the end comes one update
/// after the time is up.
/// </summary>
public sealed class Easing
{
    EasingFunc? easingFunc;
    float prevCurrentSec, currentSec, durationSec;
    Action? onFinish;
    Action<float>? onUpdate;

    public float StartValue { get; private set; }

    public float EndValue { get; private set; }

    public bool Ended => prevCurrentSec >= durationSec;

    /// <summary>Seconds by which the end was passed, so that a following run can begin later.</summary>
    public float OverSec { get; set; }

    public void SetOnUpdate(Action<float>? callback) => onUpdate = callback;

    public void SetFinishEvent(Action? callback) => onFinish = callback;

    public void Start(EasingPattern pattern, float durationSec, float startValue, float endValue)
    {
        if (durationSec < 0)
            throw new InvalidProgramException("`durationSec` parameter must be positive value");
        Begin(RawEasing.GetEasingFunc(pattern), durationSec, startValue, endValue);
        if (durationSec == 0)
            Update(0);
    }

    public void StartBezier(float durationSec, float startValue, float endValue, float x1, float y1, float x2,
        float y2) =>
        Begin((step, total, start, change) => RawEasing.Bezier(step, total, start, change, x1, y1, x2, y2),
            durationSec, startValue, endValue);

    public void Update(float deltaTime) => UpdateValue(deltaTime);

    public float UpdateValue(float deltaTime)
    {
        if (easingFunc is null)
            throw new InvalidOperationException("this method should call after `Start()`");
        var value = durationSec == 0 ? EndValue : easingFunc(currentSec, durationSec, StartValue, EndValue - StartValue);
        prevCurrentSec = currentSec;
        currentSec = MathF.Min(currentSec + deltaTime, durationSec);
        if (Ended || float.IsNaN(value))
            value = EndValue;
        onUpdate?.Invoke(value);
        if (Ended && onFinish is { } finish)
        {
            OverSec = prevCurrentSec - durationSec;
            onFinish = null;
            finish();
        }
        return value;
    }

    /// <summary>Makes the next update give the end value.</summary>
    public void ForceEnd() => currentSec = durationSec;

    void Begin(EasingFunc curve, float duration, float start, float end)
    {
        easingFunc = curve;
        prevCurrentSec = currentSec = 0;
        durationSec = duration;
        StartValue = start;
        EndValue = end;
    }
}
