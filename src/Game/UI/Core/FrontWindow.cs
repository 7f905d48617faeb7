using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>
/// Tells the engine's key control which window is in front: a dialog, the side menu or a screen. Null in a scene
/// without any.
/// </summary>
sealed class FrontWindow : IFrontWindow
{
    static readonly PerGame<List<Scenode>> panels = new(static () => []);

    public Scenode? Front => Dialog.Instance.Front
        ?? MainCanvas.Instance.GetOverlayCanvas()?.GetTopView().Alive()?.Node
        ?? (Header.IsInstance ? Header.Instance.OpenMenu : null)
        ?? MainCanvas.Instance.GetTopContentView().Alive()?.Node
        ?? panels.Value.FindLast(static panel => panel is { IsAlive: true, ActiveInHierarchy: true });

    /// <summary>
    /// Tells whether the player chooses on a panel that is no screen, such as a battle's menu. Keys keep to it, and return
    /// to where they were.
    /// </summary>
    public static void Show(Scenode panel, bool isShown)
    {
        panels.Value.RemoveAll(other => other == panel || !other.IsAlive);
        if (isShown)
            panels.Value.Add(panel);
    }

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
    /// answer in a window's foot that changes nothing. What costs something is never meant unless a lesson points at it,
    /// nor are the coloured buttons in the rows of a list.
    /// </summary>
    public bool IsFirst(Control control)
    {
        if (control.Node.Above<EmphasisLayer>()?.IsPointingAt(control.Node) == true)
            return true;
        if (control.Costs || control.State == ShapeState.Disabled)
            return false;
        if (MainCanvas.Instance.CurrentView.Alive() is { FirstControl: { } named } view && Front == view.Node)
            return control == named;
        return (Front is not { } front || control.Node.IsBelow(front))
            && (control.Node.Get<Shape>() is { Style: "primary" } && control.Node.Above<ScrollView>() is null
                || IsWayBack(control));
    }

    /// <summary>Whether a control is the only one in a window's foot, or the one that stands beside what costs something.</summary>
    static bool IsWayBack(Control control)
    {
        if (control.Node.Parent is not { Name: "buttons" } foot)
            return false;
        var answers = foot.Children.Where(static node => node.ActiveSelf).Select(static node => node.Get<Control>())
            .OfType<Control>().ToList();
        return answers is [_] || answers.Exists(static answer => answer.Costs)
            && answers.FindLast(static answer => !answer.Costs) == control;
    }
}
