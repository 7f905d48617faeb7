namespace Nerith.Engine;

/// <summary>The control that keyboard and pad speak to. Arrow keys move on to the nearest control in their direction.</summary>
public static class Selection
{
    public static Control? Current { get; private set; }

    /// <summary>Whether the player is using keys or a pad, and wants to see what is selected.</summary>
    public static bool IsShown { get; private set; }

    public static void Select(Control? control)
    {
        if (control == Current)
            return;
        var former = Current;
        Current = control is { TakesInput: true } ? control : null;
        if (former.Alive() is { } left)
            Guard.Run(static control => control.OnDeselected(), left);
        if (Current == control && control is not null)
            Guard.Run(static control => control.OnSelected(), control);
    }

    /// <summary>The player has used a key that the game gives a meaning of its own.</summary>
    public static void Show() => IsShown = true;

    /// <summary>Whether a finger could press it: a dialog in front keeps the keys to itself.</summary>
    public static bool IsReachable(Control control) =>
        Targets.At(PlaceOf(control)) is { } found && (found == control.Node || found.IsBelow(control.Node));

    /// <summary>A pointer went down on something; unless that belongs to the selected control, nothing is selected any more.</summary>
    internal static void LeaveFor(Scenode? pressed)
    {
        IsShown = false;
        if (Current.Alive() is { } control && pressed != control.Node && pressed?.IsBelow(control.Node) != true)
            Select(null);
    }

    internal static void Leave(Control control)
    {
        if (control == Current)
            Select(null);
    }

    /// <summary>Gives an event of the keyboard to the selected control. True when it took the key for itself.</summary>
    internal static bool Take(in DeviceEvent happened)
    {
        var control = Current is { TakesInput: true } current ? current : null;
        switch (happened.Kind)
        {
            case DeviceEventKind.Text:
                control?.OnText(happened.Text);
                return true;
            case DeviceEventKind.Composition:
                control?.OnComposition(happened.Text, happened.Caret);
                return true;
        }
        if (control?.OnKey(happened.Key, happened.Modifiers) == true)
            return true;
        switch (happened.Key)
        {
            case Key.Up:
                Move(control, Vector2.UnitY);
                break;
            case Key.Down:
                Move(control, -Vector2.UnitY);
                break;
            case Key.Left:
                Move(control, -Vector2.UnitX);
                break;
            case Key.Right:
                Move(control, Vector2.UnitX);
                break;
            case Key.Enter or Key.Space:
                control?.OnSubmit();
                break;
        }
        return false;
    }

    internal static void Reset()
    {
        Current = null;
        IsShown = false;
    }

    static void Move(Control? from, Vector2 direction)
    {
        IsShown = true;
        if (from?.OnMove(direction) != true && Next(from, direction) is { } next)
            Select(next);
    }

    /// <summary>The control that lies nearest in a direction; without a start, the first from the upper left.</summary>
    static Control? Next(Control? from, Vector2 direction)
    {
        var start = from is null ? new Vector2(0, Canvas.Picture.Y) : PlaceOf(from);
        Control? best = null;
        var least = float.MaxValue;
        foreach (var control in Control.Active)
        {
            if (control == from || !control.TakesInput)
                continue;
            var way = PlaceOf(control) - start;
            var ahead = Vector2.Dot(way, direction);
            var aside = (way - ahead * direction).Length();
            // What lies ahead but far to the side is a worse guess than what lies further ahead.
            var cost = from is null ? way.Length() : ahead > 1 ? ahead + aside * 2 : float.MaxValue;
            if (cost < least && IsReachable(control))
            {
                best = control;
                least = cost;
            }
        }
        return best;
    }

    /// <summary>Where the control's middle shows in the picture.</summary>
    static Vector2 PlaceOf(Control control) => control.Quad.ToScreen(control.Quad.Rect.Center);
}
