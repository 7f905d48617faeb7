namespace Ebbet;

/// <summary>
/// Leads a number along a curve, as fast as its owner lets time pass. Each step gives the value of the time before it,
/// so the first gives the start, and the end comes one step after the time is up.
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

    public void SetOnUpdate(Action<float>? callback) => onUpdate = callback;

    public void SetFinishEvent(Action? callback) => onFinish = callback;

    public void Start(EasingPattern pattern, float durationSec, float startValue, float endValue)
    {
        if (durationSec < 0)
            throw new InvalidProgramException("`durationSec` parameter must be positive value");
        easingFunc = RawEasing.GetEasingFunc(pattern);
        (prevCurrentSec, currentSec, this.durationSec, StartValue, EndValue) = (0, 0, durationSec, startValue, endValue);
        if (durationSec == 0)
            Update(0);
    }

    public void Update(float deltaTime) => UpdateValue(deltaTime);

    public float UpdateValue(float deltaTime)
    {
        if (easingFunc is null)
            throw new InvalidOperationException("this method should call after `Start()`");
        var value = durationSec == 0 ? EndValue : easingFunc(currentSec, durationSec, StartValue, EndValue - StartValue);
        (prevCurrentSec, currentSec) = (currentSec, MathF.Min(currentSec + deltaTime, durationSec));
        onUpdate?.Invoke(value);
        if (Ended && onFinish is { } finish)
        {
            onFinish = null;
            finish();
        }
        return value;
    }

    /// <summary>The next step gives the end.</summary>
    public void ForceEnd() => currentSec = durationSec;
}
