namespace Nerith;

/// <summary>Starts the game. Its services are created when they are first used.</summary>
public static class Application
{
    /// <summary>
    /// Called before anything else. Begins to read the title's scene while the window opens; <see cref="Start"/>
    /// reports a failure.
    /// </summary>
    public static void Prepare()
    {
        UnusedMemory.KeepTogether();
        UnusedMemory.ReturnEarly();
        Task.Run(static () => Assets.Load<SceneTemplate>($"Scenes/{nameof(LevelManager.SceneType.Title)}"));
    }

    /// <summary>Opens the title in an engine that has just started. Without a title the game ends at once.</summary>
    public static Pending<Scene> Start()
    {
        var title = Scenes.Load(nameof(LevelManager.SceneType.Title));
        title.Finished += static title =>
        {
            if (title.Error is not { } error)
                return;
            Log.Error(error);
            Loop.Quit();
        };
        return title;
    }
}
