namespace Nerith.Engine;

/// <summary>
/// Keys by their meaning in the player's keyboard layout. Letters and signs without a name here have their Unicode
/// number.
/// </summary>
public enum Key
{
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    /// <summary>Also the back key of a phone and the east button of a pad.</summary>
    Escape = 27,
    Space = 32,
    A = 'a', C = 'c', V = 'v', X = 'x',
    Delete = 127,
    F1 = 0x4000003A, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Home = 0x4000004A,
    PageUp,
    End = 0x4000004D,
    PageDown,
    Right, Left, Down, Up
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    /// <summary>The key for shortcuts such as copying: Control, or Command on macOS.</summary>
    Command = 2,
    Alt = 4
}
