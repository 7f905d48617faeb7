namespace Nerith.Engine;

/// <summary>
/// What the player does with mouse, fingers and keys. Devices queue their events; once a frame, these are passed on to
/// whatever lies under the pointers or is selected. What happened can be asked for until the next frame.
/// </summary>
public static class Input
{
    const int MostPointers = 10;

    static readonly Queue<DeviceEvent> waiting = new();
    static readonly List<Pointer> touches = [];
    static readonly HashSet<Key> held = [];
    static readonly HashSet<Key> pressedNow = [];
    static Pointer[] pointers = MakePointers();
    static Subject<Pointer> pressed = new();

    /// <summary>The mouse, or the first finger.</summary>
    public static Pointer Primary => pointers[0];

    /// <summary>The pointers that are down or went up in this frame.</summary>
    public static IReadOnlyList<Pointer> Touches => touches;

    /// <summary>Whether further fingers count while one is down.</summary>
    public static bool IsMultiTouch { get; set; }

    /// <summary>The primary pointer went down, wherever it was.</summary>
    public static Observable<Pointer> Pressed => pressed;

    public static bool IsHeld(Key key) => held.Contains(key);

    /// <summary>Whether the key went down in this frame, unless a text field or another control took it.</summary>
    public static bool WentDown(Key key) => pressedNow.Contains(key);

    public static void Feed(DeviceEvent happened) => waiting.Enqueue(happened);

    /// <summary>Passes on the events since the last frame, in their order.</summary>
    internal static void Step()
    {
        pressedNow.Clear();
        foreach (var pointer in pointers)
            pointer.BeginFrame();
        if (Display.Current is { } display)
            WindowEvents.Read(display);
        while (waiting.TryDequeue(out var happened))
            // Of several movements in a row, only the last matters.
            if (happened.Kind != DeviceEventKind.PointerMoved || !waiting.TryPeek(out var next)
                || (next.Kind, next.Pointer) != (happened.Kind, happened.Pointer))
                Take(happened);
        touches.Clear();
        foreach (var pointer in pointers)
        {
            pointer.Rest();
            if (pointer.Phase is not null)
                touches.Add(pointer);
        }
        PressShield.Step();
        Selection.Step();
        Selection.Forget();
    }

    /// <summary>Taps a place, for a key that stands for a tap anywhere.</summary>
    internal static void Tap(Vector2 position)
    {
        if (Primary.IsDown)
            return;
        PutDown(position);
        Lift();
    }

    /// <summary>Presses a place for a key, until <see cref="Lift"/>.</summary>
    internal static void PutDown(Vector2 position)
    {
        if (Primary.IsDown)
            return;
        Primary.MoveTo(position);
        Primary.Press();
        pressed.OnNext(Primary);
    }

    internal static void Lift(bool isLost = false)
    {
        Primary.Release(isLost);
        Primary.Leave();
    }

    /// <summary>Turns the wheel over a place for a key.</summary>
    internal static void TurnWheel(Vector2 position, float turns)
    {
        Primary.MoveTo(position);
        Primary.Turn(new(0, turns));
        Primary.Leave();
    }

    internal static void Reset()
    {
        waiting.Clear();
        touches.Clear();
        held.Clear();
        pressedNow.Clear();
        pointers = MakePointers();
        pressed = new Subject<Pointer>();
        PressShield.Reset();
        IsMultiTouch = false;
        Targets.World = null;
    }

    static void Take(in DeviceEvent happened)
    {
        var pointer = pointers[Math.Clamp(happened.Pointer, 0, MostPointers - 1)];
        if (pointer != Primary && !pointer.IsDown && !IsMultiTouch)
            return;
        switch (happened.Kind)
        {
            case DeviceEventKind.PointerMoved:
                pointer.MoveTo(happened.Position);
                break;
            case DeviceEventKind.PointerDown:
                pointer.MoveTo(happened.Position);
                Selection.LeaveFor(pointer.Over);
                pointer.Press();
                if (pointer == Primary)
                    pressed.OnNext(pointer);
                break;
            case DeviceEventKind.PointerUp:
                pointer.MoveTo(happened.Position);
                pointer.Release();
                break;
            case DeviceEventKind.PointerLeft:
                pointer.Leave();
                break;
            case DeviceEventKind.PointerLost:
                pointer.Release(isLost: true);
                pointer.Leave();
                break;
            case DeviceEventKind.Wheel:
                pointer.Turn(happened.Position);
                break;
            case DeviceEventKind.KeyDown:
                // A held key repeats itself. That moves and writes again, but does not press again.
                var isRepeated = !held.Add(happened.Key);
                if (!Selection.Take(happened, isRepeated) && !isRepeated)
                    pressedNow.Add(happened.Key);
                break;
            case DeviceEventKind.KeyUp:
                held.Remove(happened.Key);
                Selection.LetGo(happened.Key);
                break;
            case DeviceEventKind.Text or DeviceEventKind.Composition:
                Selection.Take(happened);
                break;
            case DeviceEventKind.Minimized or DeviceEventKind.Restored:
                Lifecycle.Background(happened.Kind == DeviceEventKind.Minimized);
                break;
            case DeviceEventKind.FocusGained:
                Lifecycle.Focus(true);
                break;
            case DeviceEventKind.FocusLost:
                held.Clear();
                Selection.LetGo();
                foreach (var touching in pointers)
                    touching.Release(isLost: true);
                Lifecycle.Focus(false);
                break;
        }
    }

    static Pointer[] MakePointers() => [.. Enumerable.Range(0, MostPointers).Select(id => new Pointer(id))];
}
