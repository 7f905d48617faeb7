using System.Collections.Concurrent;
using System.Diagnostics;

namespace Nerith.Engine;

/// <summary>
/// Everything of the game happens on one thread. Work from others, and what an awaiting method has left to do,
/// is delivered there at the beginning of the next frame, or before it if there is time.
/// </summary>
public static class MainThread
{
    static readonly ConcurrentQueue<(Action Action, bool IsFromElsewhere)> posted = new();
    static readonly AutoResetEvent arrival = new(initialState: false);
    static int itself;

    /// <summary>Set while the game runs, so that awaiting game code goes on in the frame.</summary>
    public static SynchronizationContext Context { get; private set; } = new FrameContext();

    /// <summary>Whether the next frame has something to deliver.</summary>
    public static bool HasPost => !posted.IsEmpty;

    internal static bool IsCurrent => System.Environment.CurrentManagedThreadId == itself;

    public static void Post(Action action)
    {
        posted.Enqueue((action, !IsCurrent));
        arrival.Set();
    }

    internal static void Deliver()
    {
        itself = System.Environment.CurrentManagedThreadId;
        // What a delivery posts belongs to the next frame.
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var next); count--)
            Guard.Run(next.Action);
    }

    /// <summary>
    /// Passes the time between two frames with what other threads deliver. A login or a change of scenes is a long chain of
    /// answers, each of which would otherwise wait for its frame.
    /// </summary>
    internal static void Rest(TimeSpan time)
    {
        for (var start = Stopwatch.GetTimestamp(); time - Stopwatch.GetElapsedTime(start) is { Ticks: > 0 } left && arrival.WaitOne(left);)
            while (posted.TryPeek(out var next) && next.IsFromElsewhere && posted.TryDequeue(out next))
                Guard.Run(next.Action);
    }

    /// <summary>The thread that starts the engine is the game's.</summary>
    internal static void Reset()
    {
        itself = System.Environment.CurrentManagedThreadId;
        Context = new FrameContext();
        posted.Clear();
    }

    sealed class FrameContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback call, object? state) => MainThread.Post(() =>
        {
            // What a former game awaited does not go on in this one.
            if (Context == this)
                call(state);
        });

        public override void Send(SendOrPostCallback call, object? state) => call(state);

        public override SynchronizationContext CreateCopy() => this;
    }
}
