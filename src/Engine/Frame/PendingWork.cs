namespace Nerith.Engine;

/// <summary>
/// Counts the loads and transfers in the background. A loop that runs faster than real time gives them time to end, and
/// none of them outlives the game that began it.
/// </summary>
public static class PendingWork
{
    /// <summary>
    /// How long the end of a game waits for them. Transfers stop at once when they are cancelled; reading a file cannot
    /// be broken off.
    /// </summary>
    static readonly TimeSpan longestEnd = TimeSpan.FromSeconds(10);

    static Tally current = new();

    public static bool Any => Volatile.Read(ref current.All) > 0;

    /// <summary>
    /// Awaits work of other threads. It counts until the frame in which the game goes on with its result.
    /// </summary>
    public static async Task<T> Await<T>(Task<T> task)
    {
        using var work = Begin();
        return await task;
    }

    /// <summary>Counts a piece of work until the returned value is disposed, on whatever thread.</summary>
    internal static Work Begin() => new(current, needsFrames: true);

    /// <summary>Counts work that ends without any further frames. The end of the game waits for it.</summary>
    internal static Work BeginInBackground() => new(current, needsFrames: false);

    /// <summary>Runs such work on another thread. It must not throw.</summary>
    internal static void Run(Func<Task> run)
    {
        var work = BeginInBackground();
        Task.Run(async () =>
        {
            using (work)
                await run().ConfigureAwait(false);
        });
    }

    /// <summary>
    /// Cancels what the game has not finished, so that nothing writes to its folder or reports to the next game.
    /// </summary>
    internal static void Reset()
    {
        current.End.Cancel();
        SpinWait.SpinUntil(static () => Volatile.Read(ref current.InBackground) == 0, longestEnd);
        current = new();
    }

    /// <summary>The work of one game.</summary>
    internal sealed class Tally
    {
        public readonly CancellationTokenSource End = new();
        public int All, InBackground;
    }

    internal readonly struct Work : IDisposable
    {
        readonly Tally tally;
        readonly int inBackground;

        public Work(Tally tally, bool needsFrames)
        {
            this.tally = tally;
            inBackground = needsFrames ? 0 : 1;
            Interlocked.Increment(ref tally.All);
            Interlocked.Add(ref tally.InBackground, inBackground);
        }

        /// <summary>Set when the game that began the work has stopped.</summary>
        public CancellationToken Abandoned => tally.End.Token;

        public void Dispose()
        {
            Interlocked.Decrement(ref tally.All);
            Interlocked.Add(ref tally.InBackground, -inBackground);
        }
    }
}
