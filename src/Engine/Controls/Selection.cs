namespace Nerith.Engine;

/// <summary>
/// The control that keyboard and pad speak to. Arrow keys move it on to the nearest control in their direction; Enter, the space bar
/// and the pad's lower button press it. While the player uses keys, one control of the front window is always selected.
/// </summary>
public static class Selection
{
    // Frames in which a list that was moved on gets its new rows.
    const int FramesForRows = 2;
    // Frames between two searches for a control while none is in reach.
    const int Pause = 5;
    const int LongestTrail = 32;

    /// <summary>What the player has selected, the latest last, so that a window that comes back has its selection again.</summary>
    static readonly List<Control> trail = [];

    /// <summary>Stands for a finger on a control that also answers to being held.</summary>
    static Pointer finger = new(-1);
    static Key fingerKey;
    static Scenode? entered;
    static Vector2? lastPlace, movesOn;
    static int movesOnAt, searchesAt;

    public static Control? Current { get; private set; }

    /// <summary>Whether the player is using keys or a pad, and wants to see what is selected.</summary>
    public static bool IsShown { get; private set; }

    /// <summary>Whether the selected control would answer to a key now.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>What the game tells about its windows. Without it, only keys move the selection.</summary>
    public static IFrontWindow? Windows { get; set; }

    public static void Select(Control? control)
    {
        if (control == Current)
            return;
        var former = Current;
        Current = control is { TakesInput: true } ? control : null;
        if (Current is not null)
            Remember(Current);
        if (former.Alive() is { } left)
            Guard.Run(static control => control.OnDeselected(), left);
        if (Current == control && control is not null)
            Guard.Run(static control => control.OnSelected(), control);
    }

    /// <summary>The player has used a key that the game gives a meaning of its own.</summary>
    public static void Show() => IsShown = true;

    /// <summary>Whether a finger could press it: a dialog in front keeps the keys to itself.</summary>
    public static bool IsReachable(Control control) =>
        Targets.At(control.PlaceOnScreen) is { } found && (found == control.Node || found.IsBelow(control.Node));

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
    internal static bool Take(in DeviceEvent happened, bool isRepeated = false)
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
            case Key.PageUp:
                FocusSearch.Scroll(control, Vector2.UnitY);
                break;
            case Key.PageDown:
                FocusSearch.Scroll(control, -Vector2.UnitY);
                break;
            case Key.Enter or Key.Space when !isRepeated:
                Press(control, happened.Key);
                break;
        }
        return false;
    }

    /// <summary>A key was released, or with none named all of them because the window has lost the keyboard.</summary>
    internal static void LetGo(Key key = Key.None)
    {
        if (!finger.IsDown || key != Key.None && key != fingerKey)
            return;
        finger.Release(isLost: key == Key.None);
        finger.Leave();
    }

    /// <summary>Follows what has changed without a key: held keys, lists that have moved on, windows that came or went.</summary>
    internal static void Step()
    {
        finger.BeginFrame();
        finger.Rest();
        // Looking for what lies over a control costs something in each frame, which only keys need.
        IsReady = IsShown && Current is { TakesInput: true, IsInReach: true };
        if (movesOn is { } direction && Time.Frame >= movesOnAt)
        {
            movesOn = null;
            if (IsReady && FocusSearch.NextInList(Current!, direction) is { } next)
                Select(next);
        }
        if (IsShown && Windows is { IsWaiting: false } windows)
            Follow(windows.Front);
        if (IsReady)
            lastPlace = Current!.PlaceOnScreen;
    }

    internal static void Reset()
    {
        trail.Clear();
        finger = new(-1);
        Current = null;
        entered = null;
        lastPlace = movesOn = null;
        movesOnAt = searchesAt = 0;
        Windows = null;
        IsShown = IsReady = false;
    }

    static void Press(Control? control, Key key)
    {
        IsShown = true;
        if (control is not { IsInReach: true })
        {
            if (Windows is { IsWaiting: true })
                return;
            // The first press shows what the second will do, unless the whole picture waits for one.
            control = Enter();
            if (control is not null && !FocusSearch.FillsPicture(control))
                return;
        }
        if (control is null || FocusSearch.FillsPicture(control))
        {
            if (FocusSearch.PlaceForAnyTap() is { } place)
                Input.Tap(place);
            return;
        }
        if (!Handlers.Has<ILongPress>(control.Node))
        {
            control.OnSubmit();
            return;
        }
        LetGo();
        fingerKey = key;
        finger.PressOn(control.Node, control.PlaceOnScreen);
    }

    static void Move(Control? from, Vector2 direction)
    {
        IsShown = true;
        if (from is not { IsInReach: true })
        {
            Enter();
            return;
        }
        if (from.OnMove(direction))
            return;
        if (FocusSearch.NextInList(from, direction) is { } row)
            Select(row);
        else if (FocusSearch.MoveListOn(from, direction))
        {
            movesOn = direction;
            movesOnAt = Time.Frame + FramesForRows;
        }
        else if (FocusSearch.Next(from, direction) is { } next)
            Select(next);
        else
            FocusSearch.Scroll(from, direction);
    }

    /// <summary>Selects where keys begin in the front window.</summary>
    static Control? Enter()
    {
        var front = Windows is { IsWaiting: false } windows ? windows.Front : null;
        var control = Returning(front) ?? FocusSearch.First(front) ?? (front is null ? null : FocusSearch.First(null));
        if (control is not null)
        {
            Select(control);
            entered = front;
        }
        return control;
    }

    static void Follow(Scenode? front)
    {
        if (IsReady && front == entered || Time.Frame < searchesAt)
            return;
        searchesAt = Time.Frame + Pause;
        // In the same window, the control beside the one that went comes next, such as the row that moved up.
        var next = front == entered && lastPlace is { } place ? FocusSearch.Nearest(front, place)
            : Returning(front) ?? FocusSearch.First(front);
        if (next is null && !IsReady)
            next = FocusSearch.First(null);
        if (next is null)
            return;
        Select(next);
        entered = front;
        IsReady = true;
    }

    static Control? Returning(Scenode? window)
    {
        if (window is null)
            return null;
        trail.RemoveAll(static control => !control.IsAlive);
        return trail.FindLast(control => control is { IsSelectable: true } and not TextField
            && control.Node.IsBelow(window) && control.IsInReach);
    }

    static void Remember(Control control)
    {
        trail.Remove(control);
        trail.Add(control);
        if (trail.Count > LongestTrail)
            trail.RemoveAt(0);
    }
}

/// <summary>Tells keyboard and pad which window is in front.</summary>
public interface IFrontWindow
{
    /// <summary>None when the whole picture is one.</summary>
    Scenode? Front { get; }

    /// <summary>Whether the selection stays as it is: something moves, or the scene gives keys a meaning of its own.</summary>
    bool IsWaiting { get; }

    /// <summary>Whether keys begin here rather than at the upper left.</summary>
    bool IsFirst(Control control);
}
