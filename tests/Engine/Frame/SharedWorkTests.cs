namespace Nerith.Engine.Tests;

public sealed class SharedWorkTests
{
    [Fact]
    public void Short_runs_do_not_fill_the_thread_pool_while_its_threads_are_busy()
    {
        // Some of those who wait for it only come after the test, so it is never disposed.
        var end = new ManualResetEventSlim();
        ThreadPool.GetMinThreads(out var threads, out _);
        // More than the pool will start threads for meanwhile.
        for (var i = 0; i < threads * 4; i++)
            ThreadPool.UnsafeQueueUserWorkItem(static end => end.Wait(), end, preferLocal: false);
        var done = 0;
        var work = new SharedWork(_ => Interlocked.Increment(ref done));
        var before = ThreadPool.PendingWorkItemCount;
        for (var run = 0; run < 100; run++)
            work.Run(16);
        var queued = ThreadPool.PendingWorkItemCount - before;
        end.Set();
        Assert.Equal(1600, done);
        Assert.InRange(queued, long.MinValue, System.Environment.ProcessorCount);
    }
}
