using System.Diagnostics;

namespace Nerith.Bench;

/// <summary>Takes and prints measurements. A call counts by the best of several runs, frames by how they are spread.</summary>
public sealed class Report
{
    /// <summary>What was said after "./bench".</summary>
    public IReadOnlyList<string> Words { get; init; } = [];

    /// <summary>How often a call is measured, after one to warm up.</summary>
    public const int Runs = 15;

    /// <summary>How many frames of a battle, laps or taps are measured; none leaves it to the area.</summary>
    public int? Count { get; init; }

    /// <summary>How long one call takes, beside another way to the same end measured in the same run.</summary>
    public void Ratio(string what, Action ours, Action plain, double aim)
    {
        ours();
        plain();
        double a = double.MaxValue, b = double.MaxValue;
        for (var i = 0; i < Runs; i++)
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
        var best = Enumerable.Range(0, Runs).Min(_ => Milliseconds(ours));
        Line(what, $"{best:0.000} ms", $"below {aimMilliseconds} ms", best <= aimMilliseconds);
    }

    /// <summary>
    /// How long a frame of the running game takes until its last pixel is drawn. The work of all processors together
    /// hardly depends on what else the machine is doing, so that is the figure to compare between runs.
    /// </summary>
    /// <param name="percentile">Of a hundred frames, so many must keep to the aim.</param>
    public void Frames(string what, double aimMilliseconds, int percentile = 95)
    {
        const int count = 200;
        // Shaders and the program's own code are compiled as they are used.
        for (var i = 0; i < count / 2; i++)
            Frame();
        var before = System.Environment.CpuUsage.TotalTime;
        var times = Enumerable.Range(0, count).Select(_ => Timed(Frame)).Order().ToList();
        var work = (System.Environment.CpuUsage.TotalTime - before).TotalMilliseconds / count;
        double At(int share) => times[count * share / 100];
        Line(what, $"median {At(50):0.0} ms, 95th percentile {At(95):0.0} ms ({work:0} ms of work for all processors)",
            $"{percentile}% below {aimMilliseconds} ms", At(percentile) <= aimMilliseconds);

        static void Frame()
        {
            Loop.Step(1 / 30f);
            Display.Current!.Gl.Finish();
        }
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
        return Timed(action);
    }

    static double Timed(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
