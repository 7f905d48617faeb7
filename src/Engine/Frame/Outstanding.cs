namespace Nerith.Engine;

/// <summary>
/// Counts the loads and transfers that go on beside the game. Whoever steps frames faster than real time
/// gives them time to end.
/// </summary>
public static class Outstanding
{
    static int count;
    static int run;

    public static bool Any => Volatile.Read(ref count) > 0;

    /// <summary>Counts a piece of work until the answer is disposed of, from whatever thread.</summary>
    public static Work Begin()
    {
        Interlocked.Increment(ref count);
        return new Work(run);
    }

    /// <summary>What a former game left unfinished is nobody's any more.</summary>
    internal static void Reset()
    {
        run++;
        Interlocked.Exchange(ref count, 0);
    }

    public readonly struct Work(int ofRun) : IDisposable
    {
        public void Dispose()
        {
            if (ofRun == run)
                Interlocked.Decrement(ref count);
        }
    }
}
