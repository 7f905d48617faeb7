using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>Tells keyboard and pad where the player is: in a dialog, in the side menu, on a screen, or in a scene without any.</summary>
sealed class FrontWindow : IFrontWindow
{
    public Scenode? Front => Dialog.Instance.Front
        ?? (Header.IsInstance ? Header.Instance.OpenMenu : null)
        ?? MainCanvas.Instance.CurrentView.Alive()?.Node;

    /// <summary>The battle selects commands and targets itself.</summary>
    public bool IsWaiting => Loading.IsShown || MainCanvas.Instance.CurrentView is { IsAnimation: true }
        || LevelManager.Instance.CurrentSceneType == SceneType.Battle && Front is null;

    /// <summary>
    /// In a window the coloured button, which goes on. On a whole screen that is one thing among many, and the screen may name another.
    /// </summary>
    public bool IsFirst(Control control)
    {
        var isWindow = Dialog.Instance.Front is not null || MainCanvas.Instance.GetOverlayCanvas()?.GetTopView() is not null;
        return isWindow
            ? control.Node.Get<Shape>() is { Style: "primary" }
            : control == MainCanvas.Instance.CurrentView.Alive()?.FirstControl;
    }
}
