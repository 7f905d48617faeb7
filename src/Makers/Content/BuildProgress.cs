using System.Diagnostics;

namespace Nerith.Makers.Content;

/// <summary>
/// Prints a build's progress and remaining time every few seconds. A build that finds nothing to do prints nothing.
/// </summary>
sealed class BuildProgress : IDisposable
{
    static readonly TimeSpan first = TimeSpan.FromSeconds(5), next = TimeSpan.FromSeconds(15);

    /// <summary>Seconds that each phase of a first build takes on eight cores.</summary>
    static readonly (BuildPhase Phase, double Length)[] phases =
    [
        (BuildPhase.Models, 60), (BuildPhase.Scripts, 2), (BuildPhase.Pictures, 80), (BuildPhase.Collages, 5),
        (BuildPhase.Stories, 2), (BuildPhase.Packing, 8), (BuildPhase.Films, 20)
    ];

    /// <summary>
    /// For how many seconds the pace of eight cores counts beside that of this machine: at first the longest steps are made, and few end.
    /// </summary>
    const double Trust = 30;

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Action<string> tell;
    readonly Timer timer;
    double start = -1, before, length;
    BuildPhase phase;
    int steps, done, made;

    public BuildProgress(Action<string> tell)
    {
        this.tell = tell;
        timer = new(_ => Tell(), null, first, next);
    }

    public void Begin(BuildPhase begun, int count)
    {
        // After the films, packing runs once more, which takes no time worth counting.
        var isLast = begun < phase;
        before = phases.Where(other => isLast || other.Phase < begun).Sum(other => other.Length);
        length = isLast ? 0 : phases.First(other => other.Phase == begun).Length;
        start = start < 0 ? before : start;
        phase = begun;
        steps = count;
        done = 0;
    }

    /// <summary>Counts a finished step, and whether it had anything to do.</summary>
    public void Count(bool isMade)
    {
        Interlocked.Increment(ref done);
        if (isMade)
            Interlocked.Increment(ref made);
    }

    public void Say(string text) => tell(text);

    public void Dispose() => timer.Dispose();

    void Tell()
    {
        if (made == 0)
            return;
        var whole = phases.Sum(other => other.Length);
        var now = before + length * done / Math.Max(1, steps);
        var left = TimeSpan.FromSeconds((whole - now) * (clock.Elapsed.TotalSeconds + Trust) / (now - start + Trust));
        tell($"Making the game's content: {now / whole:0%}, {About(left)} ({phase.ToString().ToLowerInvariant()}: {done} of {steps})");
    }

    static string About(TimeSpan left) => Math.Round(left.TotalMinutes) switch
    {
        < 1 => "less than a minute left",
        < 2 => "about a minute left",
        var minutes => $"about {minutes} minutes left"
    };
}
