namespace Nerith;

/// <summary>Stands in for what a feature will do. The feature that builds it removes the call.</summary>
static class NotBuilt
{
    public static void Yet(string what) => Log.Warn($"Not built yet: {what}");

    /// <summary>The same where the caller needs an answer.</summary>
    public static T Yet<T>(string what, T instead)
    {
        Yet(what);
        return instead;
    }
}
