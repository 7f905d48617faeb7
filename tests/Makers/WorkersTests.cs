using System.Collections.Concurrent;
using Nerith.Makers.Content;

namespace Nerith.Makers.Tests;

public sealed class WorkersTests
{
    [Fact]
    public void Work_within_work_is_all_done_once_and_takes_no_more_than_the_processors()
    {
        var done = new ConcurrentQueue<(int, int)>();
        var (working, most) = (0, 0);
        Workers.ForEach(Enumerable.Range(0, 12), whole => Workers.ForEach(Enumerable.Range(0, 12), part =>
        {
            var now = Interlocked.Increment(ref working);
            lock (done)
                most = Math.Max(most, now);
            Thread.Sleep(1);
            Interlocked.Decrement(ref working);
            done.Enqueue((whole, part));
        }));
        Assert.Equal(from whole in Enumerable.Range(0, 12) from part in Enumerable.Range(0, 12) select (whole, part), done.Order());
        Assert.InRange(most, 1, Environment.ProcessorCount);
    }

    [Fact]
    public void After_a_failure_no_more_is_begun_and_the_caller_learns_of_it()
    {
        var begun = 0;
        var failure = Assert.Throws<AggregateException>(() => Workers.ForEach(Enumerable.Range(0, 10_000), item =>
        {
            Interlocked.Increment(ref begun);
            throw new FormatException($"{item}");
        }));
        Assert.All(failure.InnerExceptions, static error => Assert.IsType<FormatException>(error));
        Assert.InRange(begun, 1, 10 * Environment.ProcessorCount);
    }
}
