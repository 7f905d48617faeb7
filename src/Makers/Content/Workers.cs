using System.Collections.Concurrent;

namespace Nerith.Makers.Content;

/// <summary>
/// Shares work out to all processors, also within work that is shared out already. Together no more is begun than there are processors:
/// the runtime's own loops would begin more and more, until hundreds of things are half made and fill the memory.
/// </summary>
static class Workers
{
    static readonly SemaphoreSlim freeProcessors = new(Environment.ProcessorCount - 1);

    /// <summary>
    /// Does the same work for each item, and returns when all is done. The thread that calls takes one item after the other, and so does
    /// each processor that is or becomes free. After a failure no further item is begun.
    /// </summary>
    /// <param name="most">How many items are worked on at once, at most.</param>
    public static void ForEach<T>(IEnumerable<T> items, Action<T> work, int most = int.MaxValue)
    {
        var left = new ConcurrentQueue<T>(items);
        var failures = new ConcurrentQueue<Exception>();
        var helpers = new ConcurrentQueue<Task>();
        var workers = 1;
        Work();
        // A helper may have called another one, which is in the queue before it ends itself.
        while (helpers.TryDequeue(out var helper))
            helper.Wait();
        if (!failures.IsEmpty)
            throw new AggregateException(failures);

        void Work()
        {
            while (left.TryDequeue(out var item))
                try
                {
                    if (!left.IsEmpty)
                        CallHelper();
                    work(item);
                }
                catch (Exception error)
                {
                    failures.Enqueue(error);
                    left.Clear();
                }
        }

        void CallHelper()
        {
            if (Interlocked.Increment(ref workers) > most || !freeProcessors.Wait(0))
            {
                Interlocked.Decrement(ref workers);
                return;
            }
            helpers.Enqueue(Task.Run(() =>
            {
                Work();
                Interlocked.Decrement(ref workers);
                freeProcessors.Release();
            }));
        }
    }
}
