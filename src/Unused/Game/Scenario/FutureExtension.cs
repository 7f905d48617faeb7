namespace Nerith.Util;

public static class FutureExtension
{
    /// <summary>
    /// Runs all futures one after another, even if some fail. The result is an array of all results, or the last failure.
    /// </summary>
    public static Future<T[]> WhenAll<T>(this IEnumerable<Future<T>> futures) => new(promise => WhenAllE(futures, promise));

    static IEnumerator<Wait> WhenAllE<T>(IEnumerable<Future<T>> futures, Promise<T[]> promise)
    {
        var all = futures.ToArray();
        foreach (var future in all)
            foreach (var wait in future)
                yield return wait;
        if (all.LastOrDefault(future => future.HasException) is { } failed)
            promise.Exception = failed.Exception;
        else
            promise.Result = [.. all.Select(future => future.Result)];
    }
}
