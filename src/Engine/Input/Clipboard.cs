using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>What other programs can paste, and have copied.</summary>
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

    /// <summary>Without a screen there are no other programs.</summary>
    static bool IsShared => Display.Current is { IsHidden: false };
}
