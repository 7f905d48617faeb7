namespace Nerith.UI;

/// <summary>
/// Hides the interface of a screen, so that only the 3D world is visible, until the next touch or key. That does nothing
/// else.
/// </summary>
public sealed class HideableInterface : Component
{
    [Authored] readonly Scenode hiddenObjects = null!;

    /// <summary>Fills the picture while the interface is hidden. A touch or key there shows it again.</summary>
    [Authored] readonly Button restoreArea = null!;

    readonly SerialDisposable restoreHandle = new();

    /// <summary>Where the keys were when the interface was hidden.</summary>
    Control? former;

    public bool IsUIHidden => !hiddenObjects.ActiveSelf;

    public void HideUIObjects(bool hideUI)
    {
        if (hideUI == IsUIHidden)
            return;
        if (hideUI)
            former = Selection.Current;
        hiddenObjects.ActiveSelf = !hideUI;
        restoreArea.Node.ActiveSelf = hideUI;
        restoreHandle.Disposable = hideUI ? BackButtonManager.RegisterBackAction(() => HideUIObjects(false)) : null;
        Header.Instance.ChangeHeaderMode(hideUI ? HeaderMode.Hide : Node.Get<UIView>()!.HeaderMode);
        Selection.Select(hideUI ? restoreArea : former.Alive());
    }

    protected override void OnCreate() => restoreArea.Steer = _ =>
    {
        HideUIObjects(false);
        return true;
    };

    protected override void OnDestroy() => restoreHandle.Dispose();
}
