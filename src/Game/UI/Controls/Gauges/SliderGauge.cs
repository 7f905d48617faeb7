namespace Nerith.UI;

/// <summary>
/// Animates the slider on the same node from the last value to a new one in a second. A value of 2.5 is two full bars
/// and a half.
/// </summary>
public class SliderGauge : Component
{
    /// <summary>Whether the bar starts again at each whole number (None) or stays full (Hold).</summary>
    public enum WrapMode { None, Hold }

    const float Seconds = 1;

    [Authored] readonly WrapMode wrapMode = WrapMode.None;
    [Authored] SliderEx? sliderEx;

    Action<float>? onUpdate;
    Action? onComplete;
    Tween? tween;

    /// <summary>What the bar shows now.</summary>
    public float GetGaugeValue => Bar.Value;

    /// <summary>The value that was last asked for; the next run starts from it.</summary>
    public float GetValue { get; private set; }

    SliderEx Bar =>
        sliderEx ??= Node.Get<SliderEx>() ?? throw new InvalidOperationException($"{this} needs a Slider on its node.");

    public void ChangeGauge(float val, float max, bool animate)
    {
        var ratio = val / max;
        // A maximum of 0 gives an infinite ratio, which no animation could reach: the bar is full then.
        if (float.IsNaN(ratio))
            ratio = 0;
        else if (float.IsInfinity(ratio))
            ratio = MathF.Sign(ratio);
        Change(ratio, ratio, animate);
    }

    public SliderGauge ChangeGauge(float val, bool animate)
    {
        Change(val, val % 1, animate);
        return this;
    }

    /// <summary>The action gets the number of full bars in every frame of the animation.</summary>
    public SliderGauge SetOnUpdate(Action<float>? action)
    {
        onUpdate = action;
        return this;
    }

    public SliderGauge SetOnComplete(Action? action)
    {
        onComplete = action;
        return this;
    }

    /// <summary>Stops the bar where it stands.</summary>
    public void StopAnime() => tween?.Kill();

    protected virtual Tween RenderBar(SliderEx slider, float val) => Tween.Value(GetValue, val, Seconds, running =>
    {
        slider.Value = wrapMode == WrapMode.Hold ? running : running % 1;
        onUpdate?.Invoke(MathF.Truncate(running));
    }).For(this).OnComplete(() => onComplete?.Invoke());

    void Change(float value, float shownAtOnce, bool animate)
    {
        StopAnime();
        if (animate)
            tween = RenderBar(Bar, value);
        else
            Bar.Value = Math.Clamp(shownAtOnce, 0, 1);
        GetValue = value;
    }
}
