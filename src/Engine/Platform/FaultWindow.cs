/*
 * Shows a fixed-size message with an OK button and blocks the caller until it is dismissed. Show
 * starts SDL's video part, and the constructor wraps the text first, because the number of lines
 * decides the window's height. WaitUntilClosed then draws once and handles events, drawing again
 * only when the window is exposed. Each drawing is painted by Skia into a bitmap in memory and
 * copied to the window's surface by SDL.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>
/// A plain window with a text and a button. It needs neither OpenGL nor the engine's loop, so that it can tell why those
/// do not run. On Linux, the system's own message box has no Japanese letters.
/// </summary>
sealed unsafe class FaultWindow : IDisposable
{
    const int Width = 720, Margin = 40, TextSize = 18, LineHeight = 30, TitleHeight = 52, ButtonWidth = 160, ButtonHeight = 44;

    static readonly SKColor ground = new(0xFF152238), ink = new(0xFFF2F5FA), accent = new(0xFF2FA8A0);

    readonly string title;
    readonly List<string> lines;
    /// <summary>
    /// Field initialisers run before the constructor's body, so the font is ready when Wrapped
    /// measures with it.
    /// </summary>
    readonly SKFont font = new(Letters(400), TextSize), bold = new(Letters(700), TextSize + 4);
    readonly int height;
    readonly SDL_Window* window;

    FaultWindow(string title, string text)
    {
        this.title = title;
        lines = [.. text.Split('\n').SelectMany(Wrapped)];
        // One line of text gives 40 + 52 + 30 + 20 + 44 + 40 = 226. Paint and ButtonIn build on
        // the same constants, so a change to the layout must be made in all three.
        height = Margin + TitleHeight + lines.Count * LineHeight + Margin / 2 + ButtonHeight + Margin;
        window = SDL_CreateWindow(title, Width, height, 0);
    }

    /// <summary>
    /// Shared by painting and the mouse test, so that the visible button is the one that reacts. At
    /// a height of 226 it spans 280 to 440 across and 142 to 186 down.
    /// </summary>
    static SKRect ButtonIn(int height) =>
        SKRect.Create((Width - ButtonWidth) / 2f, height - Margin - ButtonHeight, ButtonWidth, ButtonHeight);

    /// <summary>Shows the window until the player closes it.</summary>
    /// <returns>Whether there was a screen to show it on.</returns>
    public static bool Show(string title, string text)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            return false;
        try
        {
            using var shown = new FaultWindow(title, text);
            if (shown.window is null)
                return false;
            shown.WaitUntilClosed();
            return true;
        }
        finally
        {
            // Runs after the using has disposed the window, which must be destroyed while the
            // video part still runs.
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        }
    }

    public void Dispose()
    {
        font.Dispose();
        bold.Dispose();
        SDL_DestroyWindow(window);
    }

    static SKTypeface Letters(int weight)
    {
        try
        {
            return Typeface.Find("sans", weight).Skia;
        }
        catch (TypeInitializationException)
        {
            // The game's own files are what is missing.
            return SKTypeface.Default;
        }
    }

    /// <summary>Cuts a line into pieces that fit. Japanese has no blanks, and a path may be long.</summary>
    IEnumerable<string> Wrapped(string line)
    {
        while (true)
        {
            var fitting = font.BreakText(line, Width - 2 * Margin);
            // When not even one character fits, cutting would go on forever, so the rest is
            // returned whole. An empty line also ends here and keeps its place as a blank one.
            if (fitting <= 0 || fitting >= line.Length)
                break;
            yield return line[..fitting];
            line = line[fitting..];
        }
        yield return line;
    }

    void WaitUntilClosed()
    {
        Draw();
        SDL_Event happened;
        // Sleeps until an event comes; a failure of SDL ends the wait like a closing.
        while (SDL_WaitEvent(&happened))
        {
            var isClosed = happened.Type switch
            {
                SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED => true,
                SDL_EventType.SDL_EVENT_KEY_DOWN =>
                    happened.key.key is SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_SPACE,
                SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP => ButtonIn(height).Contains(happened.button.x, happened.button.y),
                _ => false
            };
            if (isClosed)
                return;
            if (happened.Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED)
                Draw();
        }
    }

    void Draw()
    {
        using var picture = new SKBitmap(new SKImageInfo(Width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        using (var canvas = new SKCanvas(picture))
            Paint(canvas);
        // The surface borrows the bitmap's pixels instead of copying them, so it is destroyed
        // before the bitmap is disposed. Bgra8888 and XRGB8888 name the same byte order on
        // little-endian machines.
        var painted = SDL_CreateSurfaceFrom(
            Width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, picture.GetPixels(), picture.RowBytes);
        SDL_BlitSurface(painted, null, SDL_GetWindowSurface(window), null);
        SDL_DestroySurface(painted);
        SDL_UpdateWindowSurface(window);
    }

    void Paint(SKCanvas canvas)
    {
        using var text = new SKPaint { Color = ink, IsAntialias = true };
        using var filling = new SKPaint { Color = accent, IsAntialias = true };
        canvas.Clear(ground);
        canvas.DrawText(title, Margin, Margin + TextSize, SKTextAlign.Left, bold, text);
        for (var i = 0; i < lines.Count; i++)
            canvas.DrawText(lines[i], Margin, Margin + TitleHeight + i * LineHeight + TextSize, SKTextAlign.Left, font, text);
        var button = ButtonIn(height);
        canvas.DrawRoundRect(button, ButtonHeight / 2f, ButtonHeight / 2f, filling);
        // Text is placed by its baseline, so it goes 18 * 0.36 = 6.48 below the middle to look
        // centred.
        canvas.DrawText("OK", button.MidX, button.MidY + TextSize * 0.36f, SKTextAlign.Center, font, text);
    }
}
