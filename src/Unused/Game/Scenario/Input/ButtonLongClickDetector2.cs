using System.Runtime.CompilerServices;

namespace Nerith.Entity;

/// <summary>
/// Distinguishes short clicks from long presses. The action for a long press is called in every frame while it lasts.
/// </summary>
public sealed class ButtonLongClickDetector2
{
    public const float LongClickTime = 0.5f;

    static readonly PerGame<StrongBox<double>> lastPressTime = new(static () => new(double.NegativeInfinity));

    readonly Action onShortClick, onLongClick;
    float clickTimer;
    bool isPressing;

    public ButtonLongClickDetector2(PointerTrigger? trigger, Action onShortClick, Action onLongClick)
    {
        this.onShortClick = onShortClick;
        this.onLongClick = onLongClick;
        EventTrigger.SetButtonDownEvent(trigger, () =>
        {
            isPressing = true;
            lastPressTime.Value.Value = Time.Now;
        });
        EventTrigger.SetButtonUpEvent(trigger, () => isPressing = false);
    }

    /// <summary>Seconds since the last press of any button with such a detector.</summary>
    public static double LastPressDeltaTime => Time.Now - lastPressTime.Value.Value;

    public void Update()
    {
        var held = clickTimer;
        clickTimer = isPressing ? held + Time.Delta : 0;
        if (clickTimer > LongClickTime)
            onLongClick();
        else if (!isPressing && held is > 0 and < LongClickTime)
            onShortClick();
    }
}
