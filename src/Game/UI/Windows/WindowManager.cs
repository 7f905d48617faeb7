namespace Nerith.UI;

/// <summary>
/// Creates the windows of a scene and switches between them. It is destroyed with the scene, together with all screens.
/// </summary>
public sealed class WindowManager : Component
{
    static readonly PerGame<WindowManager?> instance = new(static () => null);

    Window? homeWindow, simpleWindow;

    public static WindowManager Instance =>
        instance.Value = instance.Value.Alive() ?? new Scenode("Window").Add<WindowManager>();

    public static bool IsInstance => !instance.Value.IsGone();

    public WindowType CurrentWindowType { get; private set; }

    public Window? CurrentWindow => GetWindow(CurrentWindowType);

    public HeaderMode CurrentBaseHeaderMode => CurrentWindow?.BaseHeaderMode ?? HeaderMode.NoChange;

    /// <summary>A window by its type; null if it has never been the current one.</summary>
    public Window? GetWindow(WindowType type) =>
        (type switch { WindowType.Home => homeWindow, WindowType.Simple => simpleWindow, _ => null }).Alive();

    /// <summary>Switches to a window. False if it is the current one already.</summary>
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
