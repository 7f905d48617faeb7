using System.Collections.Concurrent;

namespace Nerith.Robot;

/// <summary>What has been logged during the running test, and will fail it.</summary>
public static class Logged
{
    static readonly ConcurrentQueue<string> errors = [];
    static readonly ConcurrentQueue<string> unbuilt = [];

    /// <summary>The errors so far; they no longer fail the test.</summary>
    public static List<string> TakeErrors() => Take(errors);

    internal static List<string> TakeUnbuilt() => Take(unbuilt);

    /// <summary>False for a line that fails no test.</summary>
    internal static bool Keep(LogLevel level, string text)
    {
        var lines = level == LogLevel.Error ? errors : text.StartsWith("Not built yet", StringComparison.Ordinal) ? unbuilt : null;
        lines?.Enqueue(text);
        return lines is not null;
    }

    static List<string> Take(ConcurrentQueue<string> lines)
    {
        var taken = new List<string>();
        while (lines.TryDequeue(out var line))
            taken.Add(line);
        return taken;
    }
}
