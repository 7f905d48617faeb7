namespace Nerith.UI;

/// <summary>Makes the windows of a scene and switches between them. It ends with the scene, and all screens with it.</summary>
public sealed class WindowManager : Component
{
    static readonly PerGame<WindowManager?> instance = new(static () => null);

    Window? homeWindow, simpleWindow;

    public static WindowManager Instance => instance.Value = instance.Value.Alive() ?? new Scenode("Window").Add<WindowManager>();

    public static bool IsInstance => !instance.Value.IsGone();

    public WindowType CurrentWindowType { get; private set; }

    public Window? CurrentWindow => GetWindow(CurrentWindowType);

    public HeaderMode CurrentBaseHeaderMode => CurrentWindow?.BaseHeaderMode ?? HeaderMode.NoChange;

    /// <summary>None for one that has never been the current one.</summary>
    public Window? GetWindow(WindowType type) =>
        (type switch { WindowType.Home => homeWindow, WindowType.Simple => simpleWindow, _ => null }).Alive();

    /// <summary>False when that window is the current one already.</summary>
    public bool ChangeTo(WindowType window, bool isCleaer = false)
    {
        if (window == CurrentWindowType)
        {
            Log.Warn("WindowManager.ChangeTo:既にCurrentのWindowが指定されています");
            return false;
        }
        var target = GetTargetWindow(window);
        CurrentWindow?.OnWindowExit(isCleaer);
        CurrentWindowType = window;
        Header.ChangeHeaderModeStatic(CurrentBaseHeaderMode);
        target?.OnWindowEnter();
        MainCanvas.Instance.UpdateCanvas();
        return true;
    }

    Window? GetTargetWindow(WindowType type) => type switch
    {
        WindowType.Home => homeWindow ??= new Scenode("Home", Node).Add<HomeWindow>(),
        WindowType.Simple => simpleWindow ??= new Scenode("SimpleWindow", Node).Add<SimpleWindow>(),
        _ => null
    };
}

public enum WindowType { None, Home, Simple }
