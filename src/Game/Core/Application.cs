namespace Nerith;

/// <summary>The game as a whole. Nothing of it runs before its first scene; every service wakes when it is first asked.</summary>
public static class Application
{
    /// <summary>
    /// Comes before anything else. It begins to read the title while the window opens; what goes wrong is told when it is asked for.
    /// </summary>
    public static void Prepare()
    {
        UnusedMemory.KeepTogether();
        Task.Run(static () => Assets.Load<SceneTemplate>($"Scenes/{nameof(LevelManager.SceneType.Title)}"));
    }

    /// <summary>Opens the title in an engine that has just started. Without a title the game ends at once.</summary>
    public static Operation<Scene> Start()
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
