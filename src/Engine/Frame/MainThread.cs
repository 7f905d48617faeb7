using System.Collections.Concurrent;

namespace Nerith.Engine;

/// <summary>
/// Everything of the game happens on one thread. Work from others, and what an awaiting method has left to do,
/// is delivered there at the beginning of the next frame.
/// </summary>
public static class MainThread
{
    static readonly ConcurrentQueue<Action> posted = new();

    /// <summary>Set while the game runs, so that awaiting game code goes on in the frame.</summary>
    public static SynchronizationContext Context { get; private set; } = new FrameContext();

    /// <summary>Whether the next frame has something to deliver.</summary>
    public static bool HasPost => !posted.IsEmpty;

    public static void Post(Action action) => posted.Enqueue(action);

    internal static void Deliver()
    {
        // What a delivery posts belongs to the next frame.
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var action); count--)
            Guard.Run(action);
    }

    internal static void Reset()
    {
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
