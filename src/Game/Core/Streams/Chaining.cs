namespace Nerith;

/// <summary>
/// Replaces an operator of the stream library. It lies in the root namespace, so that the whole game uses this one.
/// </summary>
public static class Chaining
{
    /// <summary>
    /// Continues with another stream for each value. The library's operator loses the failure of that stream if the
    /// source has completed by then, as an answer of the server always has, and the subscriber would wait for ever.
    /// </summary>
    public static Observable<TNext> SelectMany<T, TNext>(this Observable<T> source, Func<T, Observable<TNext>> next) =>
        source.Select(next).Merge();
}
