using System.Collections.Concurrent;

namespace Nerith.Robot;

/// <summary>The errors that have been logged during the running test, and will fail it.</summary>
public static class Logged
{
    static readonly ConcurrentQueue<string> errors = [];

    /// <summary>The errors so far; they no longer fail the test.</summary>
    public static List<string> TakeErrors()
    {
        var taken = new List<string>();
        while (errors.TryDequeue(out var error))
            taken.Add(error);
        return taken;
    }

    /// <summary>False for a line that fails no test.</summary>
    internal static bool Keep(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            errors.Enqueue(text);
        return level == LogLevel.Error;
    }
}
