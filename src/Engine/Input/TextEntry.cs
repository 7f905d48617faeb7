using SDL;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>
/// Lets the player write: starts the input method, and shows a keyboard on the screen where there is no other.
/// </summary>
static unsafe class TextEntry
{
    /// <param name="caret">
    /// The caret, in pixels from the picture's lower left corner. The list of candidates stands beside it.
    /// </param>
    public static void Begin(Rect caret)
    {
        if (Display.Current is not { IsHidden: false } display)
            return;
        var density = SDL_GetWindowPixelDensity(display.Window);
        var area = new SDL_Rect
        {
            x = (int)(caret.X / density), y = (int)((display.Height - caret.Top) / density),
            w = Math.Max(1, (int)(caret.Width / density)), h = (int)(caret.Height / density)
        };
        SDL_SetTextInputArea(display.Window, &area, 0);
        if (!SDL_TextInputActive(display.Window))
            SDL_StartTextInput(display.Window);
    }

    public static void End()
    {
        if (Display.Current is { IsHidden: false } display)
            SDL_StopTextInput(display.Window);
    }
}
