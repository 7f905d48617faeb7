namespace Nerith;

/// <summary>The game as a whole. Nothing of it runs before its first scene; every service wakes when it is first asked.</summary>
public static class Application
{
    /// <summary>Begins to read the title while the window opens. What goes wrong is told when it is asked for.</summary>
    public static void Prepare() => Task.Run(static () => Assets.Load<SceneTemplate>($"Scenes/{nameof(LevelManager.SceneType.Title)}"));

    /// <summary>Opens the title in an engine that has just started.</summary>
    public static void Start() => Scenes.Load(nameof(LevelManager.SceneType.Title)).Finished += static title =>
    {
        if (title.Error is not { } error)
            return;
        Log.Error(error);
        Loop.Quit();
    };
}
