namespace Nerith.Engine;

/// <summary>Spreads numbered pieces of work over the processors. Unlike Parallel.For, it leaves no garbage.</summary>
sealed class SharedWork(Action<int> piece) : IThreadPoolWorkItem
{
    int unclaimed, unfinished;

    /// <summary>Takes part itself, and returns when all pieces are done.</summary>
    public void Run(int count)
    {
        unfinished = count;
        Volatile.Write(ref unclaimed, count);
        for (var helper = 1; helper < Math.Min(count, Environment.ProcessorCount); helper++)
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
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
