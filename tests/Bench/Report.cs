using System.Diagnostics;

namespace Nerith.Bench;

/// <summary>Takes and prints measurements. Each is the best of several runs, which shakes off most of a machine's noise.</summary>
public sealed class Report
{
    /// <summary>How long one call takes, beside another way to the same end measured in the same run.</summary>
    public void Ratio(string what, Action ours, Action plain, double aim)
    {
        ours();
        plain();
        double a = double.MaxValue, b = double.MaxValue;
        for (var i = 0; i < 15; i++)
        {
            a = Math.Min(a, Milliseconds(ours));
            b = Math.Min(b, Milliseconds(plain));
        }
        Line(what, $"{a / b:0.00} × ({a:0.00} ms against {b:0.00} ms)", $"at most {aim:0.0}", a / b <= aim);
    }

    /// <summary>How long one call takes.</summary>
    public void Time(string what, Action ours, double aimMilliseconds)
    {
        ours();
        var best = Enumerable.Range(0, 15).Min(_ => Milliseconds(ours));
        Line(what, $"{best:0.000} ms", $"below {aimMilliseconds} ms", best <= aimMilliseconds);
    }

    /// <summary>How many bytes one call leaves to the garbage collector.</summary>
    public void Garbage(string what, Action ours, long aim = 0)
    {
        for (var i = 0; i < 50; i++)
            ours();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            ours();
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / 100;
        Line(what, $"{bytes} bytes", $"at most {aim}", bytes <= aim);
    }

    public void Line(string what, string measured, string aim, bool reached) =>
        Console.WriteLine($"  {(reached ? "ok " : "MISSED")} {what}: {measured}, aim {aim}");

    static double Milliseconds(Action action)
    {
        // What an earlier run has left is not this one's to clear away.
        GC.Collect();
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
