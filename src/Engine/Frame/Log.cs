namespace Nerith.Engine;

/// <summary>Messages for developers. <see cref="Sink"/> decides where they go.</summary>
public static class Log
{
    /// <summary>Receives every line; writes warnings and errors to the error stream unless replaced.</summary>
    public static Action<LogLevel, string> Sink { get; set; } = (level, text) =>
    {
        if (level != LogLevel.Info)
            Console.Error.WriteLine(text);
    };

    public static void Info(string text) => Sink(LogLevel.Info, text);

    public static void Warn(string text) => Sink(LogLevel.Warning, text);

    public static void Error(string text) => Sink(LogLevel.Error, text);

    public static void Error(Exception error, object? owner = null) =>
        Sink(LogLevel.Error, owner is null ? error.ToString() : $"{owner}: {error}");
}

public enum LogLevel { Info, Warning, Error }
