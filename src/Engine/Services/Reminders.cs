using System.ComponentModel;
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>Messages that the desktop shows the player later, as long as the game runs. Each has an id.</summary>
public static class Reminders
{
    static readonly Dictionary<int, (string Title, string Text, double Due)> planned = [];
    static readonly HashSet<int> shown = [];

    /// <summary>Shows a message to the player: by default on the desktop; tests put their own here.</summary>
    public static Action<string, string> Show { get; set; } = ShowOnDesktop;

    public static ReminderState StateOf(int id)
    {
        if (planned.ContainsKey(id))
            return ReminderState.Planned;
        return shown.Contains(id) ? ReminderState.Shown : ReminderState.Unknown;
    }

    /// <summary>Plans a message, and replaces one with the same id.</summary>
    public static void Plan(int id, string title, string text, double seconds)
    {
        shown.Remove(id);
        planned[id] = (title, text, Time.Real + seconds);
    }

    public static void Cancel(int id)
    {
        planned.Remove(id);
        shown.Remove(id);
    }

    internal static void Step()
    {
        while (FirstDue() is { } id && planned.Remove(id, out var reminder))
        {
            shown.Add(id);
            Show(reminder.Title, reminder.Text);
        }
    }

    internal static void Reset()
    {
        planned.Clear();
        shown.Clear();
    }

    static int? FirstDue()
    {
        foreach (var (id, reminder) in planned)
            if (reminder.Due <= Time.Real)
                return id;
        return null;
    }

    static unsafe void ShowOnDesktop(string title, string text)
    {
        if (Display.Current is not { IsHidden: false } display)
            return;
        if (OperatingSystem.IsLinux())
            try
            {
                using var _ = Process.Start("notify-send", ["--", title, text]);
                return;
            }
            catch (Win32Exception)
            {
                // Not every desktop has the program; the window can still call for attention.
            }
        SDL_FlashWindow(display.Window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }
}

/// <summary>The state of a reminder. Callers rely on the numbers.</summary>
public enum ReminderState { Unknown = 0, Planned = 1, Shown = 2 }
