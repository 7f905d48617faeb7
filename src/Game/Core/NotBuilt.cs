namespace Nerith;

/// <summary>Where calls lead whose feature is still to come: the class and the method are the real ones already.</summary>
public static class NotBuilt
{
    static readonly HashSet<string> told = [];

    public static void Yet(string what)
    {
        if (told.Add(what))
            Log.Info($"Not built yet: {what}");
    }

    /// <summary>The same for a method that answers by a stream; the stream ends at once without a value.</summary>
    public static Observable<T> Yet<T>(string what)
    {
        Yet(what);
        return Observable.Empty<T>();
    }
}
