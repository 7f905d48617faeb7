using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>
/// Tells the engine's key control which window is in front: a dialog, the side menu or a screen. Null in a scene
/// without any.
/// </summary>
sealed class FrontWindow : IFrontWindow
{
    static readonly PerGame<Scenode?> panel = new(static () => null);

    /// <summary>
    /// A panel on which the player chooses although it is no screen, such as the cheers after a match. Null while there is
    /// none.
    /// </summary>
    public static Scenode? Panel
    {
        get => panel.Value.Alive();
        set => panel.Value = value;
    }

    public Scenode? Front => Dialog.Instance.Front
        ?? (Header.IsInstance ? Header.Instance.OpenMenu : null)
        ?? MainCanvas.Instance.CurrentView.Alive()?.Node
        ?? Panel;

    /// <summary>
    /// Dialogs also stand over what is still loading. The battle selects commands and targets itself, unless a lesson
    /// points at one.
    /// </summary>
    public bool IsWaiting => Dialog.Instance.Front is null
        && (Loading.IsShown || MainCanvas.Instance.CurrentView is { IsAnimation: true } || IsFighting);

    bool IsFighting => LevelManager.Instance.CurrentSceneType == SceneType.Battle && Front is null
        && !(Header.IsInstance && Header.Instance.IsEmphasisButton);

    /// <summary>
    /// Keys begin where a lesson points; else at the control that a screen names; else at the coloured button, or at the
    /// only one in a window's foot. Coloured buttons in the rows of a list are not meant, as they may buy something.
    /// </summary>
    public bool IsFirst(Control control)
    {
        if (control.Node.Above<EmphasisLayer>()?.IsPointingAt(control.Node) == true)
            return true;
        if (MainCanvas.Instance.CurrentView.Alive() is { FirstControl: { } named } view && Front == view.Node)
            return control == named;
        return control.State != ShapeState.Disabled
            && (control.Node.Get<Shape>() is { Style: "primary" } && control.Node.Above<ScrollView>() is null
                || control.Node.Parent is { Name: "buttons", Children.Count: 1 });
    }
}
