using System.Collections.Concurrent;
using System.Diagnostics;

namespace Nerith.Engine;

/// <summary>
/// The game runs on one thread. Actions that other threads post, and the rest of awaiting methods, run there at the
/// beginning of the next frame, or before it if there is time.
/// </summary>
public static class MainThread
{
    static readonly ConcurrentQueue<(Action Action, bool IsFromElsewhere)> posted = new();
    static readonly AutoResetEvent arrival = new(initialState: false);
    static int threadId;

    /// <summary>Set while the game runs, so that awaiting game code goes on in the frame.</summary>
    public static SynchronizationContext Context { get; private set; } = new FrameContext();

    /// <summary>Whether the next frame has something to deliver.</summary>
    internal static bool HasPost => !posted.IsEmpty;

    internal static bool IsCurrent => System.Environment.CurrentManagedThreadId == threadId;

    public static void Post(Action action)
    {
        posted.Enqueue((action, !IsCurrent));
        arrival.Set();
    }

    internal static void Deliver()
    {
        threadId = System.Environment.CurrentManagedThreadId;
        // What a delivery posts belongs to the next frame.
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var next); count--)
            Guard.Run(next.Action);
    }

    /// <summary>
    /// Runs what other threads post while the loop waits for the next frame. A login or a change of scenes is a long
    /// chain of answers, each of which would otherwise wait for its frame.
    /// </summary>
    internal static void Rest(TimeSpan time)
    {
        var start = Stopwatch.GetTimestamp();
        while (true)
        {
            var left = time - Stopwatch.GetElapsedTime(start);
            if (left <= TimeSpan.Zero || !arrival.WaitOne(left))
                return;
            while (posted.TryPeek(out var next) && next.IsFromElsewhere && posted.TryDequeue(out next))
                Guard.Run(next.Action);
        }
    }

    /// <summary>Makes the calling thread the game's.</summary>
    internal static void Reset()
    {
        threadId = System.Environment.CurrentManagedThreadId;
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
