using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>
/// Tells the engine's key control which window is in front: a dialog, the side menu or a screen. Null in a scene
/// without any.
/// </summary>
sealed class FrontWindow : IFrontWindow
{
    static readonly PerGame<List<(Scenode Panel, Control? First)>> panels = new(static () => []);

    public Scenode? Front
    {
        get
        {
            var window = Dialog.Instance.Front
                ?? MainCanvas.Instance.GetOverlayCanvas()?.GetTopView().Alive()?.Node
                ?? (Header.IsInstance ? Header.Instance.OpenMenu : null)
                ?? MainCanvas.Instance.GetTopContentView().Alive()?.Node;
            // A panel that belongs to the front screen stands before the rest of it.
            return window is null || FrontPanel.Panel?.IsBelow(window) == true ? FrontPanel.Panel : window;
        }
    }

    static (Scenode? Panel, Control? First) FrontPanel =>
        panels.Value.FindLast(static entry => entry.Panel.ActiveInHierarchy);

    /// <summary>
    /// Tells whether the player chooses on a panel that is no screen, such as a battle's menu or one that a screen has opened
    /// over itself. Keys keep to it, and return to where they were.
    /// </summary>
    /// <param name="first">The control at which keys begin there; null for the one that <see cref="IsFirst"/> finds.</param>
    public static void Show(Scenode panel, bool isShown, Control? first = null)
    {
        var open = panels.Value;
        Forget();
        if (!isShown)
            return;
        open.Add((panel, first));
        // A panel that is still open when its scene ends must not keep the scene in memory.
        panel.WhenDestroyed(Forget);

        void Forget() => open.RemoveAll(entry => entry.Panel == panel);
    }

    /// <summary>
    /// Dialogs also stand over what is still loading. The battle selects commands and targets itself, unless a tutorial
    /// points at one.
    /// </summary>
    public bool IsWaiting => Dialog.Instance.Front is null
        && (Loading.IsShown || MainCanvas.Instance.CurrentView is { IsAnimation: true } || IsFighting);

    bool IsFighting => LevelManager.Instance.CurrentSceneType == SceneType.Battle && Front is null
        && !(Header.IsInstance && Header.Instance.IsEmphasisButton);

    /// <summary>
    /// Keys begin where a tutorial points; else at the control that a screen names; else at the coloured button, or at the
    /// answer in a window's foot that changes nothing. What costs something is never meant unless a tutorial points at it,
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
        if (FrontPanel is { Panel: { } panel, First: { } first } && Front == panel)
            return control == first;
        return (Front is not { } front || control.Node.IsBelow(front))
            && (control.Node.Get<Shape>() is { Style: "primary" } && control.Node.Above<ScrollView>() is null
                || IsBackButton(control));
    }

    /// <summary>Whether a control is the only one in a window's foot, or the one that stands beside what costs something.</summary>
    static bool IsBackButton(Control control)
    {
        if (control.Node.Parent is not { Name: "buttons" } foot)
            return false;
        var answers = foot.Children.Where(static node => node.ActiveSelf).Select(static node => node.Get<Control>())
            .OfType<Control>().ToList();
        return answers is [_] || answers.Exists(static answer => answer.Costs)
            && answers.FindLast(static answer => !answer.Costs) == control;
    }
}
