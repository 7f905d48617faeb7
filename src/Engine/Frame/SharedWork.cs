namespace Nerith.Engine;

/// <summary>Spreads numbered pieces of work over the processors. Unlike Parallel.For, it leaves no garbage.</summary>
sealed class SharedWork(Action<int> piece) : IThreadPoolWorkItem
{
    int unclaimed, unfinished, helpers;

    /// <summary>The helpers that were called and have not come yet.</summary>
    int expected;

    public bool IsDone => Volatile.Read(ref unfinished) == 0;

    /// <summary>Returns when all pieces are done.</summary>
    public void Run(int count)
    {
        Start(count);
        Finish();
    }

    /// <summary>Lets other threads begin. The last run must have been finished.</summary>
    /// <param name="isUrgent">
    /// False uses only half of the processors until <see cref="Finish"/> is called, and leaves the others to what is
    /// needed earlier.
    /// </param>
    public void Start(int count, bool isUrgent = true)
    {
        unfinished = count;
        Interlocked.Exchange(ref unclaimed, count);
        // Who was called for an earlier run and comes only now helps with this one. Called anew for each of many short runs, helpers
        // would fill the queue of the thread pool.
        helpers = 1 + Volatile.Read(ref expected);
        Call(isUrgent ? Environment.ProcessorCount : Environment.ProcessorCount / 2);
    }

    /// <summary>Takes part in what is left, and returns when all pieces are done.</summary>
    public void Finish()
    {
        Call(Environment.ProcessorCount);
        Work();
        for (SpinWait wait = default; Volatile.Read(ref unfinished) > 0;)
            wait.SpinOnce(sleep1Threshold: -1);
    }

    /// <summary>A helper that comes late finds nothing left, or helps with the next run.</summary>
    void IThreadPoolWorkItem.Execute()
    {
        Interlocked.Decrement(ref expected);
        Work();
    }

    void Work()
    {
        while (true)
        {
            var number = Interlocked.Decrement(ref unclaimed);
            if (number < 0)
                return;
            Guard.Run(piece, number);
            Interlocked.Decrement(ref unfinished);
        }
    }

    /// <summary>Calls for as many helpers as there are pieces left, up to a number that counts the caller.</summary>
    void Call(int most)
    {
        for (most = Math.Min(most, Volatile.Read(ref unclaimed)); helpers < most; helpers++)
        {
            Interlocked.Increment(ref expected);
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }
    }
}
