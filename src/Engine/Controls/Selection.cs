namespace Nerith.Engine;

/// <summary>
/// The control that receives the input of keyboard and gamepad. Arrow keys select the nearest control in their
/// direction; Enter, the space bar and the gamepad's lower button press it. While the player uses keys, one control of
/// the front window is always selected.
/// </summary>
public static class Selection
{
    // Frames after which a list that was scrolled has made its new rows.
    const int FramesForRows = 2;
    // Frames between two searches for a control while none is in reach.
    const int Pause = 5;
    const int LongestTrail = 32;

    /// <summary>Seconds for which a list that has gone is expected to be made anew.</summary>
    const double Remaking = 0.4;

    /// <summary>Seconds for which a press is taken to be meant for the window that was in front before.</summary>
    const double Grace = 0.5;

    /// <summary>
    /// The controls that the player has selected, the latest last. A window that comes back gets its selection again, or
    /// what a key pressed while the window was in front, such as the header's button for the menu.
    /// </summary>
    static readonly List<SelectionStop> trail = [];

    /// <summary>The pointer that a key moves on a control that can also be held.</summary>
    static Pointer finger = new(-1);
    static Key fingerKey;

    /// <summary>Where a held key touches the 3D stage.</summary>
    static StageArea? touched;

    static Scenode? entered;

    /// <summary>The front window, and since when it is that.</summary>
    static (Scenode? Window, double Since) front;

    /// <summary>What was selected when a window came over a scene that handles keys itself, and is selected again.</summary>
    static Control? covered;

    /// <summary>Whether the player has chosen something in the front window.</summary>
    static bool hasMoved;

    /// <summary>
    /// How far arrow keys have led to the side since they last changed between rows and columns. Further steps return
    /// from there, so that a key that is pressed repeatedly keeps to its line.
    /// </summary>
    static (Control? At, Vector2 Direction, Vector2 Aside) course;

    /// <summary>Where the selected control stands, or has stood if it has gone.</summary>
    static SelectionStop? last;

    /// <summary>When the selected control was last seen.</summary>
    static double lastSeen;

    static Vector2? movesOn;
    static int movesOnAt, searchesAt;

    public static Control? Current { get; private set; }

    /// <summary>Whether the player is using keys or a gamepad, so that the selection is shown.</summary>
    public static bool IsShown { get; private set; }

    /// <summary>
    /// Whether keys are at the selected control now. It may be disabled meanwhile, such as a + that has come to its limit:
    /// keys stay there, and pressing it does nothing.
    /// </summary>
    public static bool IsReady { get; private set; }

    /// <summary>
    /// Whether a press would still be meant for the window before. Once the player has moved the selection, it means this one.
    /// </summary>
    internal static bool IsTooSoon =>
        !hasMoved && front.Window is not null && Time.UnscaledNow - front.Since < Grace;

    /// <summary>What the game knows about its windows. Without it, only keys change the selection.</summary>
    public static IFrontWindow? Windows { get; set; }

    public static void Select(Control? control) => Select(control, isMeant: true);

    /// <param name="isMeant">
    /// False for one that only stands in, because something has gone. Then the player still returns to what was meant before.
    /// </param>
    static void Select(Control? control, bool isMeant)
    {
        if (control == Current)
            return;
        var former = Current;
        Current = control is { TakesKeys: true } ? control : null;
        if (Current is not null && (isMeant || !trail.Exists(static stop => stop.Control == Current)))
            Remember(Current);
        if (Current is not null)
            last = new SelectionStop(Current, Windows?.Front);
        if (former.Alive() is { } left)
            Guard.Run(static control => control.OnDeselected(), left);
        if (Current == control && control is not null)
            Guard.Run(static control => control.OnSelected(), control);
    }

    /// <summary>Has keys begin anew in a window that the player has closed and now opens again.</summary>
    public static void BeginAnew(Scenode window) =>
        trail.RemoveAll(stop => stop.PressedIn == window || stop.Window == window || stop.Control?.Node.IsBelow(window) == true);

    /// <summary>
    /// Shows the selection, because the player has used a key. The mouse marks nothing until it moves again.
    /// </summary>
    public static void Show()
    {
        IsShown = true;
        Input.Primary.Leave();
    }

    /// <summary>Marks nothing until the next key, whose press then only shows where keys are.</summary>
    public static void Hide()
    {
        IsShown = false;
        Select(null);
    }

    /// <summary>
    /// Whether a finger could press the control. Behind a dialog, neither fingers nor keys reach it, nor where it has slid
    /// out of the picture.
    /// </summary>
    public static bool IsReachable(Control control) => control.IsInPicture
        && Targets.At(control.ScreenCenter) is { } found && (found == control.Node || found.IsBelow(control.Node));

    /// <summary>Called when a pointer goes down. Unless that is on the selected control, the selection ends.</summary>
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

    /// <summary>Lets go of what has been destroyed, which would keep its whole scene in memory.</summary>
    internal static void Forget()
    {
        if (covered.IsGone())
            covered = null;
        if (course.At.IsGone())
            course = default;
        if (!IsShown && entered.IsGone())
            entered = null;
        trail.RemoveAll(static stop => stop.IsOver);
        if (last is { IsOver: true })
            last = null;
    }

    /// <summary>Passes an event of the keyboard to the selected control. True if that took the key for itself.</summary>
    internal static bool Take(in DeviceEvent happened, bool isRepeated = false)
    {
        var control = Current is { HoldsKeys: true } current ? current : null;
        var listener = control is { TakesInput: true } ? control : null;
        switch (happened.Kind)
        {
            case DeviceEventKind.Text:
                listener?.OnText(happened.Text);
                return true;
            case DeviceEventKind.Composition:
                listener?.OnComposition(happened.Text, happened.Caret);
                return true;
        }
        if (listener?.OnKey(happened.Key, happened.Modifiers) == true)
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
                if (!FocusSearch.Scroll(control, -Vector2.UnitY) && !isRepeated
                    && (control ?? FocusSearch.First(Windows?.Front)) is { } page && FocusSearch.FillsPicture(page))
                    Press(page, happened.Key);
                break;
            case Key.Enter or Key.Space when !isRepeated:
                Press(control, happened.Key);
                break;
        }
        return false;
    }

    /// <summary>Releases a held key; without a key all of them, because the window has lost the keyboard.</summary>
    internal static void LetGo(Key key = Key.None)
    {
        if (key != Key.None && key != fingerKey)
            return;
        touched?.LetGo(isLost: key == Key.None);
        touched = null;
        if (!finger.IsDown)
            return;
        finger.Release(isLost: key == Key.None);
        finger.Leave();
    }

    /// <summary>
    /// Updates what changes without a key: held keys, lists that were scrolled, windows that came or went.
    /// </summary>
    internal static void Step()
    {
        finger.BeginFrame();
        finger.Rest();
        NoticeFront();
        // Finding what lies over a control takes time in each frame, and only matters while keys are used.
        IsReady = IsShown && Current is { HoldsKeys: true, IsInReach: true };
        if (movesOn is { } direction && Time.Frame >= movesOnAt)
        {
            movesOn = null;
            if (IsReady && FocusSearch.NextInList(Current!, direction, aside: default) is { } next)
                Select(next);
        }
        if (IsShown && Windows is { IsWaiting: false } windows)
            Follow(windows.Front);
        else if (IsShown && !IsReady && front.Window is null && covered is { IsSelectable: true, IsInReach: true })
            Select(covered);
        if (IsReady)
        {
            last?.Position = Current!.ScreenCenter;
            lastSeen = Time.UnscaledNow;
        }
    }

    internal static void Reset()
    {
        trail.Clear();
        finger = new(-1);
        touched = null;
        Current = null;
        Button.Latest = ("", false);
        entered = null;
        front = default;
        covered = null;
        hasMoved = false;
        course = default;
        last = null;
        lastSeen = 0;
        movesOn = null;
        movesOnAt = 0;
        searchesAt = 0;
        Windows = null;
        IsShown = false;
        IsReady = false;
    }

    static void NoticeFront()
    {
        var window = Windows?.Front;
        if (window == front.Window)
            return;
        if (front.Window is null)
            covered = IsReady ? Current : null;
        front = (window, Time.UnscaledNow);
        hasMoved = false;
    }

    static void Press(Control? control, Key key)
    {
        Show();
        // Since the last frame, a window may have closed.
        NoticeFront();
        if (control is not { IsInReach: true })
        {
            if (Windows is { IsWaiting: true })
                return;
            control = Enter();
            // Unless it is the one that the player means already, the first press only shows what the second will press.
            if (control is not null && !FocusSearch.FillsPicture(control) && Windows?.IsFirst(control) != true)
                return;
        }
        if (control is null || FocusSearch.FillsPicture(control))
        {
            if (FocusSearch.PointForAnyTap() is { } point)
                Input.Tap(point);
            return;
        }
        if (IsTooSoon)
            return;
        Remember(control, front.Window);
        if (control is StageArea area)
        {
            LetGo();
            fingerKey = key;
            touched = area;
            area.Hold();
            return;
        }
        if (!Handlers.Has<ILongPress>(control.Node))
        {
            control.OnSubmit();
            return;
        }
        LetGo();
        fingerKey = key;
        finger.PressOn(control.Node, control.ScreenCenter);
    }

    static void Move(Control? from, Vector2 direction)
    {
        Show();
        hasMoved = true;
        // The arrows drag what is held.
        if (touched is not null)
            return;
        if (from is not { IsInReach: true })
        {
            Enter();
            return;
        }
        if (from.TakesInput && from.OnMove(direction))
            return;
        var aside = course.At == from && Vector2.Dot(course.Direction, direction) != 0 ? course.Aside : default;
        if (FocusSearch.NextInList(from, direction, aside) is { } row)
            Go(row);
        else if (FocusSearch.MoveListOn(from, direction))
        {
            movesOn = direction;
            movesOnAt = Time.Frame + FramesForRows;
        }
        else if (FocusSearch.Next(from, direction, aside) is { } next)
            Go(next);
        else
            FocusSearch.Scroll(from, direction);

        void Go(Control to)
        {
            var offset = to.ScreenCenter - from.ScreenCenter;
            course = (to, direction, aside + offset - Vector2.Dot(offset, direction) * direction);
            Select(to);
        }
    }

    /// <summary>Selects the control at which keys begin in the front window.</summary>
    static Control? Enter()
    {
        var front = Windows is { IsWaiting: false } windows ? windows.Front : null;
        var control = Returning(front) ?? FocusSearch.First(front);
        entered = control is null ? null : front;
        control ??= front is null ? null : FocusSearch.First(null);
        if (control is not null)
            Select(control);
        return control;
    }

    static void Follow(Scenode? front)
    {
        // A window may select one of its own controls when it opens, such as the field that it is about.
        if (IsReady && front is not null && Current!.Node.IsBelow(front))
            entered = front;
        if (IsReady && front == entered || Time.Frame < searchesAt)
            return;
        searchesAt = Time.Frame + Pause;
        // If the selected control has gone and the window is the same, one like it follows, such as the row that moved up,
        // or else the nearest. Without a window, another scene may have begun.
        Control? next;
        if (front is not null && front == entered && last is { } stop)
        {
            next = FocusSearch.InPlaceOf(stop, front);
            if (next is null && Time.UnscaledNow < lastSeen + Remaking)
                return;
            // Whoever has written something wants to go on with it, and not what happens to lie nearest.
            next ??= stop.IsField ? FocusSearch.First(front) : FocusSearch.Nearest(front, stop.Position);
        }
        else
            next = Returning(front) ?? FocusSearch.First(front);
        // What lies around a window only stands in until the window's own controls are in reach.
        var isInside = next is not null;
        if (!isInside && !IsReady)
            next = FocusSearch.First(null);
        if (next is null)
            return;
        Select(next, isMeant: false);
        entered = isInside ? front : null;
        IsReady = true;
    }

    /// <summary>
    /// The control that was last selected in a window, if it can be selected again, or the one in its place if it has gone.
    /// </summary>
    static Control? Returning(Scenode? window)
    {
        if (window is null)
            return null;
        for (var i = trail.Count - 1; i >= 0; i--)
        {
            var stop = trail[i];
            if (stop.Control is { IsSelectable: true } and not TextField
                && (stop.PressedIn == window || stop.Control.Node.IsBelow(window)) && stop.Control.IsInReach)
                return stop.Control;
            if (stop.Window == window && stop.Control is not { IsActive: true } && FocusSearch.InPlaceOf(stop, window) is { } next)
                return next;
        }
        return null;
    }

    static void Remember(Control control, Scenode? pressedIn = null)
    {
        if (!trail.Exists(stop => stop.Control == control))
            control.WhenDestroyed(() => Forget(control));
        trail.RemoveAll(stop => stop.Control == control && stop.PressedIn == pressedIn);
        trail.Add(new SelectionStop(control, Windows?.Front) { PressedIn = pressedIn });
        if (trail.Count > LongestTrail)
            trail.RemoveAt(0);
    }

    /// <summary>Lets go of a destroyed control, which would keep everything around it in memory.</summary>
    static void Forget(Control control)
    {
        foreach (var stop in trail)
            stop.Forget(control);
        last?.Forget(control);
        if (course.At == control)
            course = default;
        if (covered == control)
            covered = null;
    }
}

/// <summary>Tells keyboard and gamepad which window is in front.</summary>
public interface IFrontWindow
{
    /// <summary>The front window; null when the whole picture is one.</summary>
    Scenode? Front { get; }

    /// <summary>
    /// Whether the selection must not change by itself, because something moves or the scene handles keys itself.
    /// </summary>
    bool IsWaiting { get; }

    /// <summary>
    /// Whether keys begin at this control instead of at the upper left. It can also lie outside of the front window. As
    /// it is the one that the player means, already the first Enter presses it.
    /// </summary>
    bool IsFirst(Control control);
}
