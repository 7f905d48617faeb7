namespace Nerith.UI;

/// <summary>
/// Reads the templates to which an open screen leads, beside the game: a tap then only copies them. They go with all that is
/// unused when the scene changes.
/// </summary>
static class NextScreens
{
    static Task reading = Task.CompletedTask;

    /// <param name="names">The names of screens, the likeliest first.</param>
    public static void Read(IReadOnlyList<string> names)
    {
        if (names.Count == 0)
            return;
        // A loading screen ends with giving back all that is unused, and that would be these.
        GameFrames.Every.Where(static _ => !Loading.IsShown).Take(1).Subscribe(_ => ReadBesideTheGame(names));
    }

    /// <summary>One after the other: the game itself may want a template in between, and waits for the one that is being read.</summary>
    static void ReadBesideTheGame(IReadOnlyList<string> names) => reading = reading.ContinueWith(_ =>
    {
        foreach (var name in names)
            Guard.Run(ReadOne, AssetPath.VIEW_NEW + name);
    }, TaskScheduler.Default);

    static void ReadOne(string path) => Assets.Load<Scenode>(path);
}
