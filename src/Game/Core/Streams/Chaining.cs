namespace Nerith;

/// <summary>It lies in the root namespace, so that all of the game finds it before the library's method of the same name.</summary>
public static class Chaining
{
    /// <summary>
    /// Goes on with another stream for each value. The library's own loses that stream's failure when the first one has ended
    /// by then, as every answer of a server or a dialog has, and whoever waits for the chain would wait for ever.
    /// </summary>
    public static Observable<TNext> SelectMany<T, TNext>(this Observable<T> source, Func<T, Observable<TNext>> next) =>
        source.Select(next).Merge();
}
