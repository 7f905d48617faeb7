namespace Nerith.Engine;

/// <summary>Spreads numbered pieces of work over the processors. Unlike Parallel.For, it leaves no garbage.</summary>
sealed class SharedWork(Action<int> piece) : IThreadPoolWorkItem
{
    int unclaimed, unfinished, helpers;

    public bool IsDone => Volatile.Read(ref unfinished) == 0;

    /// <summary>Returns when all pieces are done.</summary>
    public void Run(int count)
    {
        Start(count);
        Finish();
    }

    /// <summary>Has other threads begin. The last run must have been finished.</summary>
    /// <param name="isBeside">Leaves half of the processors to what is needed earlier, until somebody waits for this.</param>
    public void Start(int count, bool isBeside = false)
    {
        helpers = 1;
        unfinished = count;
        Volatile.Write(ref unclaimed, count);
        Call(isBeside ? Environment.ProcessorCount / 2 : Environment.ProcessorCount);
    }

    /// <summary>Takes part in what is left, and returns when all pieces are done.</summary>
    public void Finish()
    {
        Call(Environment.ProcessorCount);
        Execute();
        for (SpinWait wait = default; Volatile.Read(ref unfinished) > 0;)
            wait.SpinOnce(sleep1Threshold: -1);
    }

    /// <summary>A helper that comes late finds nothing left, or helps with the next run.</summary>
    public void Execute()
    {
        while (Interlocked.Decrement(ref unclaimed) is >= 0 and var number)
        {
            Guard.Run(piece, number);
            Interlocked.Decrement(ref unfinished);
        }
    }

    /// <summary>Calls for as many helpers as there are pieces left, up to a number that counts the caller.</summary>
    void Call(int most)
    {
        for (most = Math.Min(most, Volatile.Read(ref unclaimed)); helpers < most; helpers++)
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }
}
