using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>
/// Tells the engine's key control which window is in front: a dialog, the side menu or a screen. Null in a scene
/// without any.
/// </summary>
sealed class FrontWindow : IFrontWindow
{
    public Scenode? Front => Dialog.Instance.Front
        ?? (Header.IsInstance ? Header.Instance.OpenMenu : null)
        ?? MainCanvas.Instance.CurrentView.Alive()?.Node;

    /// <summary>The battle selects commands and targets itself.</summary>
    public bool IsWaiting => Loading.IsShown || MainCanvas.Instance.CurrentView is { IsAnimation: true }
        || LevelManager.Instance.CurrentSceneType == SceneType.Battle && Front is null;

    /// <summary>
    /// In a dialog or overlay, keys begin at the coloured button. On a full screen they begin at the control that the
    /// screen names, or else at the upper left.
    /// </summary>
    public bool IsFirst(Control control)
    {
        var isWindow = Dialog.Instance.Front is not null || MainCanvas.Instance.GetOverlayCanvas()?.GetTopView() is not null;
        return isWindow
            ? control.Node.Get<Shape>() is { Style: "primary" }
            : control == MainCanvas.Instance.CurrentView.Alive()?.FirstControl;
    }
}
