using System.Runtime.CompilerServices;

namespace Nerith.Entity;

/// <summary>Tells a short click from a long press, which is told again in every frame for as long as it lasts.</summary>
public sealed class ButtonLongClickDetector2
{
    public const float LongClickTime = 0.5f;

    static readonly PerGame<StrongBox<double>> lastPressTime = new(static () => new(double.NegativeInfinity));

    readonly Action onShortClick, onLongClick;
    float clickTimer;
    bool isPressing;

    public ButtonLongClickDetector2(PointerTrigger? trigger, Action onShortClick, Action onLongClick)
    {
        (this.onShortClick, this.onLongClick) = (onShortClick, onLongClick);
        EventTrigger.SetButtonDownEvent(trigger, () =>
        {
            isPressing = true;
            lastPressTime.Value.Value = Time.Now;
        });
        EventTrigger.SetButtonUpEvent(trigger, () => isPressing = false);
    }

    /// <summary>Seconds since the button of any detector was pressed.</summary>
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
