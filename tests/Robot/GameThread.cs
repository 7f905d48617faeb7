using System.Collections.Concurrent;

namespace Nerith.Robot;

/// <summary>
/// The one thread on which the game lives while tests run: OpenGL and the engine's world belong to it. Frames are
/// stepped as fast as the machine allows, and only while a test waits for something.
/// </summary>
public static class GameThread
{
    static readonly BlockingCollection<Action> work = [];
    static readonly SynchronizationContext context = new BetweenFrames();
    static readonly Thread thread = new(Live) { IsBackground = true, Name = "Game" };

    static GameThread() => thread.Start();

    public static bool IsCurrent => Thread.CurrentThread == thread;

    /// <summary>Runs a piece of a test in the game's thread, between two frames.</summary>
    public static Task Run(Action action) => Run(() =>
    {
        action();
        return true;
    });

    public static Task<T> Run<T>(Func<T> action)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        work.Add(() =>
        {
            try
            {
                done.SetResult(action());
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        return done.Task;
    }

    /// <summary>Runs something in the game's thread; what it awaits goes on there too.</summary>
    internal static void Post(Action action) => work.Add(() =>
    {
        var former = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(context);
        action();
        SynchronizationContext.SetSynchronizationContext(former);
    });

    /// <summary>Runs something after everything that waits for its turn now.</summary>
    internal static void PostFrame(Action frame) => work.Add(frame);

    static void Live()
    {
        foreach (var action in work.GetConsumingEnumerable())
            action();
    }

    sealed class BetweenFrames : SynchronizationContext
    {
        public override void Post(SendOrPostCallback call, object? state) => GameThread.Post(() => call(state));

        public override void Send(SendOrPostCallback call, object? state) =>
            throw new NotSupportedException("Nothing waits for the game's thread.");

        public override SynchronizationContext CreateCopy() => this;
    }
}
