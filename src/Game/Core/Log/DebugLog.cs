using System.Globalization;

namespace Nerith;

/// <summary>
/// Writes to the game's log by areas, each of which a developer can switch off. Errors are written even then, but as
/// warnings, because an error in the log counts as a fault of the game.
/// </summary>
public static class DebugLog
{
    static readonly PerGame<HashSet<LogMode>> silent = new(static () => []);

    public static bool IsValidMode(LogMode mode) => Enum.IsDefined(mode) && !silent.Value.Contains(mode);

    public static void SwitchLog(LogMode mode)
    {
        if (!silent.Value.Remove(mode))
            silent.Value.Add(mode);
    }

    /// <param name="context">What the entry is about.</param>
    public static void Log(LogMode mode, object? message, IDestroyable? context = null)
    {
        if (IsValidMode(mode))
            Engine.Log.Info(Entry(message, context));
    }

    public static void LogWarning(LogMode mode, object? message, IDestroyable? context = null)
    {
        if (IsValidMode(mode))
            Engine.Log.Warn(Entry(message, context));
    }

    public static void LogError(LogMode mode, object? message, IDestroyable? context = null) =>
        Engine.Log.Warn(Entry(message, context));

    /// <summary>Nothing calls this.</summary>
    public static void LogException(LogMode mode, Exception exception, IDestroyable? context = null)
    {
        if (IsValidMode(mode))
            Engine.Log.Error(exception, context);
    }

    public static void LogFormat(LogMode mode, string format, params object?[] args) => Log(mode, Format(format, args));

    public static void LogFormat(LogMode mode, IDestroyable? context, string format, params object?[] args) =>
        Log(mode, Format(format, args), context);

    public static void LogWarningFormat(LogMode mode, string format, params object?[] args) =>
        LogWarning(mode, Format(format, args));

    public static void LogErrorFormat(LogMode mode, string message, params string?[] args) =>
        LogError(mode, Format(message, args));

    static string Format(string format, object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    static string Entry(object? message, IDestroyable? context) =>
        context is null ? $"{message}" : $"{message} ({context})";
}
