namespace Nerith.Engine;

/// <summary>
/// A place at which keys touch the 3D stage as a finger would: a press of Enter taps there, arrows drag while Enter is held, and
/// the page keys turn the wheel. Touches pass through it.
/// </summary>
public sealed class StageArea : Control, IUpdate
{
    /// <summary>The share of the picture's width by which held arrows drag in a second.</summary>
    const float Speed = 0.4f;

    static readonly (Key Key, Vector2 Direction)[] arrows =
        [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY)];

    /// <summary>The area that takes the stage's touches. Without one, they reach the 3D world itself.</summary>
    [Authored] readonly Scenode? surface = null;

    /// <summary>Tells what the keys do here; visible while they are here.</summary>
    [Authored] readonly Scenode? hint = null;

    bool isHeld;

    public StageArea() => IsTouchable = false;

    protected internal override bool IsInReach => IsInPicture && Targets.InInterface(ScreenCenter) == surface;

    public void Update()
    {
        if (isHeld)
            foreach (var (key, direction) in arrows)
                if (Input.IsHeld(key))
                    Input.Primary.MoveTo(Input.Primary.Position + direction * (Speed * Canvas.Picture.X * Time.UnscaledDelta));
    }

    /// <summary>Puts the finger down, until the key is released.</summary>
    internal void Hold()
    {
        isHeld = true;
        Input.PutDown(ScreenCenter);
    }

    internal void LetGo(bool isLost)
    {
        isHeld = false;
        Input.Lift(isLost);
    }

    protected internal override bool OnKey(Key key, KeyModifiers modifiers)
    {
        if (key is not (Key.PageUp or Key.PageDown) || isHeld)
            return false;
        Input.TurnWheel(ScreenCenter, key == Key.PageUp ? 1 : -1);
        return true;
    }

    protected internal override void OnSelected() => hint?.ActiveSelf = true;

    protected internal override void OnDeselected() => hint?.ActiveSelf = false;
}
