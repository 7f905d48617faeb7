namespace Nerith.Engine;

/// <summary>
/// An event of the mouse, a finger or the keyboard, as the device reports it. Places are pixels from the lower left
/// corner of the picture. Pointer 0 is the mouse and the first finger.
/// </summary>
public readonly record struct DeviceEvent(DeviceEventKind Kind, int Pointer = 0, Vector2 Position = default,
    Key Key = default, KeyModifiers Modifiers = default, string Text = "", int Caret = 0);

public enum DeviceEventKind : byte
{
    PointerMoved, PointerDown, PointerUp,
    /// <summary>The finger has left the glass, or the mouse the window.</summary>
    PointerLeft,
    /// <summary>The system has taken the touch for itself, such as for a gesture.</summary>
    PointerLost,
    Wheel,
    KeyDown, KeyUp, Text, Composition,
    FocusGained, FocusLost, Minimized, Restored
}
