/*
 * Empties the display's event queue and turns SDL events into device events for Input, except for
 * quitting, switching full screen and opening gamepads, which are acted on here. Read pulls the
 * events one by one, Translate picks the case, and the helpers below convert positions, keys and
 * modifiers. Positions go out in pixels from the lower left corner, whichever unit SDL reports
 * them in. The list of fingers outlives a call to Read, because a touch may begin in one call and
 * end in a later one.
 */
using SDL;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>Translates events of the window system into <see cref="DeviceEvent"/>s.</summary>
static unsafe class WindowEvents
{
    /// <summary>
    /// The index is the pointer number given to Input, the value the SDL finger that holds it;
    /// default marks a free number. Entries are freed but not removed, since removal would renumber
    /// the fingers after them. With fingers on 0 and 1, lifting the first leaves 1 as it is, and
    /// the next touch takes 0.
    /// </summary>
    static readonly List<SDL_FingerID> fingers = [];

    public static void Read(Display display)
    {
        while (display.TryNextEvent(out var happened))
            Translate(display, happened);
    }

    static void Translate(Display display, in SDL_Event happened)
    {
        // The first case that fits wins, so guarded cases must stand before general ones of the
        // same type. An event that fits none is dropped.
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Loop.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Input.Feed(new(DeviceEventKind.FocusGained));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Input.Feed(new(DeviceEventKind.FocusLost));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Input.Feed(new(DeviceEventKind.Minimized));
                break;
            // Maximizing a visible window also ends up here, so Restored can come without a
            // Minimized before it.
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Input.Feed(new(DeviceEventKind.Restored));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Input.Feed(new(DeviceEventKind.PointerLeft));
                break;
            // The system also reports fingers as a mouse, which is left out here.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when happened.motion.which != SDL_TOUCH_MOUSEID:
                Input.Feed(new(DeviceEventKind.PointerMoved,
                    Position: InPicture(display, happened.motion.x, happened.motion.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP
                when happened.button.which != SDL_TOUCH_MOUSEID && happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Input.Feed(new(happened.button.down ? DeviceEventKind.PointerDown : DeviceEventKind.PointerUp,
                    Position: InPicture(display, happened.button.x, happened.button.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // Position carries the scrolled amount here, not a place. A flipped wheel reports
                // reversed values: a y of 1 goes out as -1.
                var sign = happened.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                Input.Feed(new(DeviceEventKind.Wheel, Position: new Vector2(happened.wheel.x, happened.wheel.y) * sign));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION
                or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TranslateFinger(display, happened.Type, happened.tfinger);
                break;
            // Must precede the general key case, or Input would get the press as well. Repeats are
            // swallowed too, so holding the key doesn't switch back and forth. The release still
            // goes on as KeyUp.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsForFullScreen(happened.key):
                if (!happened.key.repeat)
                    display.ToggleFullScreen();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                Input.Feed(new(happened.key.down ? DeviceEventKind.KeyDown : DeviceEventKind.KeyUp,
                    Key: KeyOf(happened.key.key), Modifiers: ModifiersOf(happened.key.mod)));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Feed(new(DeviceEventKind.Text, Text: happened.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.Feed(new(DeviceEventKind.Composition, Text: happened.edit.GetText() ?? "",
                    Caret: happened.edit.start));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                // SDL sends button events only for gamepads that have been opened.
                SDL_OpenGamepad(happened.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                // Buttons travel as key events, so Input needs no kind of its own for them; a
                // button without a counterpart is dropped.
                var key = KeyOf(happened.gbutton.Button);
                if (key != Key.None)
                    Input.Feed(new(happened.gbutton.down ? DeviceEventKind.KeyDown : DeviceEventKind.KeyUp, Key: key));
                break;
        }
    }

    static void TranslateFinger(Display display, SDL_EventType type, in SDL_TouchFingerEvent touch)
    {
        // A finger keeps its number until it is lifted; the next one takes the lowest that is free.
        var number = fingers.IndexOf(touch.fingerID);
        // Any event of an unknown finger claims a number, not just a press.
        if (number < 0)
        {
            number = fingers.IndexOf(default);
            if (number < 0)
            {
                number = fingers.Count;
                fingers.Add(default);
            }
            fingers[number] = touch.fingerID;
        }
        // SDL gives touches as fractions of the window, y down, so no pixel density is involved.
        // At a height of 1000, a y of 0.25 becomes 750.
        var position = new Vector2(touch.x * display.Width, (1 - touch.y) * display.Height);
        Input.Feed(new(type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => DeviceEventKind.PointerDown,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => DeviceEventKind.PointerMoved,
            SDL_EventType.SDL_EVENT_FINGER_UP => DeviceEventKind.PointerUp,
            _ => DeviceEventKind.PointerLost
        }, number, position));
        if (type is SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION)
            return;
        // The finger has been lifted or cancelled: its number becomes free, and PointerLeft
        // follows PointerUp or PointerLost under that same number.
        fingers[number] = default;
        Input.Feed(new(DeviceEventKind.PointerLeft, number));
    }

    /// <summary>Converts the window's points, y down, to pixels of the picture, y up.</summary>
    static Vector2 InPicture(Display display, float x, float y)
    {
        // With a density of 2 and a height of 1200, the point (100, 50) becomes (200, 1100).
        var density = SDL_GetWindowPixelDensity(display.Window);
        return new Vector2(x * density, display.Height - y * density);
    }

    /// <summary>F11, or Alt and Enter, as in most programs with a full screen.</summary>
    static bool IsForFullScreen(in SDL_KeyboardEvent pressed) => pressed.key == SDL_Keycode.SDLK_F11
        || pressed.key == SDL_Keycode.SDLK_RETURN && (pressed.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    /// <summary>
    /// Other codes keep their number in the cast, so members of Key must match SDL's key codes.
    /// IsForFullScreen tests the raw code, so Alt with the keypad's Enter doesn't switch.
    /// </summary>
    static Key KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        _ => (Key)code
    };

    /// <summary>
    /// SDL names these buttons by where they sit, not by their label.
    /// </summary>
    static Key KeyOf(SDL_GamepadButton button) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => Key.Enter,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => Key.Escape,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => Key.Up,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => Key.Down,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => Key.Left,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => Key.Right,
        _ => Key.None
    };

    static KeyModifiers ModifiersOf(SDL_Keymod keys)
    {
        // Command stands for the platform's shortcut key, so Ctrl on macOS sets no flag.
        var command = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        // Each SDL mask covers the left and the right key, hence the test for any common bit. Left
        // Shift with right Ctrl on Windows gives Shift and Command.
        return ((keys & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
            | ((keys & command) != 0 ? KeyModifiers.Command : 0)
            | ((keys & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0);
    }
}
