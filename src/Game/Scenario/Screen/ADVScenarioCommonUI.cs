using Nerith.Scenario;
using Nerith.UI;

namespace Nerith.ADV;

/// <summary>
/// The 2D part of a scenario's screen: its canvases, taps anywhere on the screen, and the updates and pauses of its
/// windows.
/// </summary>
public sealed partial class ADVScenarioCommonUI : Component
{
    [Authored] readonly Canvas forwardCanvas = null!, centerCanvas = null!, backwardCanvas = null!, bgCanvas = null!;
    [Authored] readonly Button inputGuard = null!;

    /// <summary>A node for each <see cref="CanvasFowardLayer"/>.</summary>
    [Authored] readonly List<Quadnode> forwardLayers = [];

    readonly List<Action> updates = [], fixedUpdates = [];
    readonly List<Action<bool>> pauses = [];

    /// <summary>The screen of the running scenario; null outside a scenario scene.</summary>
    public static ADVScenarioCommonUI? Reference => ADVShare.Reference?.AdvScenarioCommonUI;

    [Authored] public ButtonEx FullScreenButtonEx { get; } = null!;

    [Authored] public EventPresenter Presenter { get; } = null!;

    [Authored] public EventSubtitlePresenter SubtitlePresenter { get; } = null!;

    [Authored] public Telop Telop { get; } = null!;

    [Authored] public LogManager LogManager { get; } = null!;

    /// <summary>Whether the player has hidden the windows to see the picture.</summary>
    public bool IsHide { get; private set; }

    public bool IsPause { get; private set; }

    /// <summary>Raised by a tap outside of all controls. A tap that shows hidden windows again does not count.</summary>
    public event Action? OnClickFullScreen;

    public event Action<bool>? OnHide;

    public event Action? OnScenarioEnd;

    public Canvas GetCanvas(CanvasType type) => type switch
    {
        CanvasType.FOWARD => forwardCanvas,
        CanvasType.BACKWARD => backwardCanvas,
        CanvasType.BG => bgCanvas,
        _ => centerCanvas
    };

    /// <summary>The parent node for objects on a layer of the front canvas.</summary>
    public Scenode GetLayer(CanvasFowardLayer layer) => forwardLayers[(int)layer].Node;

    /// <summary>Adds an action for every frame in which the windows are not hidden.</summary>
    public void AddUpdate(Action step) => AddOnce(updates, step);

    public void RemoveUpdate(Action step) => updates.Remove(step);

    /// <summary>Adds an action for every frame.</summary>
    public void AddFixedUpdate(Action step) => AddOnce(fixedUpdates, step);

    public void RemoveFixedUpdate(Action step) => fixedUpdates.Remove(step);

    /// <summary>Adds a handler for pauses. During a pause it is called at once.</summary>
    public void AddPause(Action<bool> handler)
    {
        AddOnce(pauses, handler);
        if (IsPause)
            handler(true);
    }

    public void RemovePause(Action<bool> handler) => pauses.Remove(handler);

    /// <summary>Reports pauses, hiding and the end of the scenario to a window until the scene ends.</summary>
    public void Register(iEventUIBase window)
    {
        AddPause(window.Pause);
        OnHide += window.Disable;
        OnScenarioEnd += window.End;
    }

    public void OnUpdate()
    {
        Action[] steps = IsHide ? [.. fixedUpdates] : [.. updates, .. fixedUpdates];
        foreach (var step in steps)
            step();
    }

    public void Pause(bool isPaused)
    {
        IsPause = isPaused;
        foreach (var handler in pauses.ToArray())
            handler(isPaused);
    }

    public void Hide(bool isHidden)
    {
        if (isHidden == IsHide)
            return;
        IsHide = isHidden;
        OnHide?.Invoke(isHidden);
    }

    /// <summary>Shows hidden windows again; false if they were not hidden.</summary>
    public bool ShowWindows()
    {
        if (!IsHide)
            return false;
        Pause(false);
        Hide(false);
        return true;
    }

    /// <summary>Blocks taps while a fade covers the screen. A tap that shows hidden windows again still works.</summary>
    public void InputGuard(bool isGuarded) => inputGuard.Node.ActiveSelf = isGuarded;

    public void ClickFullScreenSE() => FullScreenButtonEx.PlayEnabled();

    internal void EndScenario()
    {
        OnScenarioEnd?.Invoke();
        Hide(false);
        Pause(false);
    }

    protected override void OnCreate()
    {
        FullScreenButtonEx.Clicked.Subscribe(_ => Tap()).AddTo(this);
        inputGuard.Clicked.Where(_ => IsHide).Subscribe(_ => Tap()).AddTo(this);
        Register(LogManager);
        CreatePictures();
    }

    void Tap()
    {
        if (ShowWindows())
            ClickFullScreenSE();
        else
            OnClickFullScreen?.Invoke();
    }

    static void AddOnce<T>(List<T> list, T item)
    {
        if (!list.Contains(item))
            list.Add(item);
    }
}

/// <summary>The canvases of a scenario, from front to back.</summary>
public enum CanvasType { FOWARD, CENTER, BACKWARD, BG }

/// <summary>The layers of the front canvas, from bottom to top.</summary>
public enum CanvasFowardLayer { DIALOG, MOVIE, FADE, DIALOG_SKIP, NUM }
