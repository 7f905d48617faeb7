namespace Nerith.UI;

/// <summary>
/// Loads the templates of the screens that can be opened next, in the background, so that they open faster. They are
/// released with all other unused assets when the scene changes.
/// </summary>
static class NextScreens
{
    static Task reading = Task.CompletedTask;

    /// <param name="names">The names of the screens, the most likely one first.</param>
    public static void Read(IReadOnlyList<string> names)
    {
        if (names.Count == 0)
            return;
        // Not during a loading screen, because at its end all unused assets are released.
        GameFrames.Every.Where(static _ => !Loading.IsShown).Take(1).Subscribe(_ => ReadBesideTheGame(names));
    }

    /// <summary>
    /// Loads the templates one after the other: if the game needs one of its own meanwhile, it only waits for the one
    /// that is being loaded.
    /// </summary>
    static void ReadBesideTheGame(IReadOnlyList<string> names) => reading = reading.ContinueWith(_ =>
    {
        foreach (var name in names)
            Guard.Run(ReadOne, AssetPath.VIEW_NEW + name);
    }, TaskScheduler.Default);

    static void ReadOne(string path) => Assets.Load<Scenode>(path);
}
