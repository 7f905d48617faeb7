using Nerith.Entity;
using Nerith.Scenario;

namespace Nerith.Util;

/// <summary>
/// Distinguishes clicks from flicks of the primary pointer. Positions refer to a layout of 720 by 1280, with y pointing
/// down.
/// </summary>
public sealed class TouchMotion
{
    static readonly Vector2 layout = new(720, 1280);

    TouchPhase? phase;
    Vector2 prevPos;
    Scenode? pressed;
    Action<Scenode?, Vector2, Vector2>? onClick;
    Action<Vector2, Vector2>? onFlick;
    Func<Vector2, bool>? isDisableTouch;
    bool endFlick;

    /// <param name="callback">
    /// Receives the pressed node, the position in the layout, and the position on the screen.
    /// </param>
    public void SetOnClick(Action<Scenode?, Vector2, Vector2>? callback) => onClick = callback;

    /// <param name="callback">Receives the movement since the last frame, and the position on the screen.</param>
    public void SetOnFlick(Action<Vector2, Vector2>? callback) => onFlick = callback;

    public void SetIsDisableTouch(Func<Vector2, bool>? isDisabled) => isDisableTouch = isDisabled;

    public void ClearEvent()
    {
        onClick = null;
        onFlick = null;
    }

    /// <summary>Ignores further flicks until the pointer is lifted.</summary>
    public void EndFlick() => endFlick = true;

    public void Update()
    {
        if (ButtonLongClickDetector2.LastPressDeltaTime < ButtonLongClickDetector2.LongClickTime)
        {
            phase = phase == TouchPhase.Began ? null : phase;
            return;
        }
        var pointer = Input.Primary;
        var position = InLayout(pointer.Position);
        if (isDisableTouch?.Invoke(position) == true)
            return;
        if (pointer.WentDown && pointer.Pressed?.Above<Button>() is null)
        {
            phase = TouchPhase.Began;
            prevPos = position;
            pressed = pointer.Pressed;
        }
        if (pointer.WentUp)
            Lift(position, pointer.Position);
        else if (pointer is { IsDown: true, WentDown: false })
            Move(position, pointer.Position);
    }

    static Vector2 InLayout(Vector2 screen)
    {
        var share = screen / (Display.Current is { } display ? new Vector2(display.Width, display.Height) : Canvas.Reference);
        return share with { Y = 1 - share.Y } * layout;
    }

    void Lift(Vector2 position, Vector2 screen)
    {
        var isClick = phase == TouchPhase.Began;
        phase = null;
        endFlick = false;
        if (isClick)
            onClick?.Invoke(pressed, position, screen);
    }

    void Move(Vector2 position, Vector2 screen)
    {
        var movement = position - prevPos;
        if (phase is null || phase == TouchPhase.Began && movement.Length() < Constants.Instance.flickDistance)
            return;
        phase = TouchPhase.Moved;
        prevPos = position;
        if (!endFlick)
            onFlick?.Invoke(movement, screen);
    }
}
