namespace Nerith.General;

/// <summary>
/// Changes between the windows of the home, one at a time. It loads nothing: a change is over when the scene's manager
/// says that it is ready.
/// </summary>
public sealed class WindowLevelManager : Component
{
    public enum WindowType { None, MyHome, WorldMapAndQuest }

    static readonly GameComponent<WindowLevelManager> instance = new();

    bool isChanging;

    public static WindowLevelManager Instance => instance.Value;

    /// <summary>The arguments of the latest change.</summary>
    public IReadOnlyDictionary<string, object?> WindowData { get; private set; } = new Dictionary<string, object?>();

    public WindowType CurrentWindow { get; private set; }

    public static WindowType GetWindowTypeByName(string name) => name.Parse(WindowType.None);

    public bool ChangeTo(WindowType window, Dictionary<string, object?>? arguments = null) =>
        ChangeTo(window, null, arguments);

    /// <summary>Returns false, and does nothing, while another change is running.</summary>
    public bool ChangeTo(WindowType window, Action? completed, Dictionary<string, object?>? arguments)
    {
        if (isChanging)
            return false;
        isChanging = true;
        WindowData = arguments ?? [];
        Run(Change(window, completed));
        return true;
    }

    IEnumerator<Wait> Change(WindowType window, Action? completed)
    {
        try
        {
            yield return Wait.Frame;
            CurrentWindow = window;
            if (LevelManager.CurrentManager is { } manager)
                yield return Wait.For(manager.OnSceneInitialized.Take(1));
            completed?.Invoke();
        }
        finally
        {
            isChanging = false;
        }
    }
}
