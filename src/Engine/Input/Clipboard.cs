using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>The text that is shared with other programs for copying and pasting.</summary>
public static class Clipboard
{
    static string own = "";

    public static string Text
    {
        get => IsShared ? SDL_GetClipboardText() ?? "" : own;
        set
        {
            own = value;
            if (IsShared)
                SDL_SetClipboardText(value);
        }
    }

    /// <summary>Whether there are other programs: not without a screen.</summary>
    static bool IsShared => Display.Current is { IsHidden: false };
}
