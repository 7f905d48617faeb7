namespace Nerith.Engine;

/// <summary>Spreads numbered pieces of work over the processors. Unlike Parallel.For, it leaves no garbage.</summary>
sealed class SharedWork(Action<int> piece) : IThreadPoolWorkItem
{
    int unclaimed, unfinished;

    public bool IsDone => Volatile.Read(ref unfinished) == 0;

    /// <summary>Returns when all pieces are done.</summary>
    public void Run(int count)
    {
        Start(count);
        Finish();
    }

    /// <summary>Has other threads begin. The last run must have been finished.</summary>
    public void Start(int count)
    {
        unfinished = count;
        Volatile.Write(ref unclaimed, count);
        for (var helper = 1; helper < Math.Min(count, Environment.ProcessorCount); helper++)
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>Takes part in what is left, and returns when all pieces are done.</summary>
    public void Finish()
    {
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
}
