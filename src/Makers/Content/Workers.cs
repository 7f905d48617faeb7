using System.Collections.Concurrent;

namespace Nerith.Makers.Content;

/// <summary>Makes many things on all processors.</summary>
static class Workers
{
    /// <summary>
    /// Does the same work for each item, and returns when all is done. Whoever is free takes the next item: by itself the runtime would
    /// hand them out by the dozen, and in the end one processor would still have many while the others wait.
    /// </summary>
    /// <param name="most">
    /// How many items are worked on at once; 0 for as many as there are processors. Without a limit the runtime would begin more and more
    /// of those that take seconds, until all are half done and fill the memory.
    /// </param>
    public static void ForEach<T>(IEnumerable<T> items, Action<T> work, int most = 0) =>
        Parallel.ForEach(Partitioner.Create(items, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = most > 0 ? most : Environment.ProcessorCount }, work);
}
