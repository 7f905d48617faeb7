namespace Nerith.UI;

/// <summary>
/// Hides the interface of a screen, so that only the 3D world is visible, until the next touch or the back key.
/// </summary>
public sealed class HideableInterface : Component
{
    /// <summary>The objects that are hidden, and the area whose touch shows them again.</summary>
    [Authored] readonly Scenode hiddenObjects = null!, restoreArea = null!;

    readonly SerialDisposable restoreHandle = new();

    public bool IsUIHidden => !hiddenObjects.ActiveSelf;

    public void HideUIObjects(bool hideUI)
    {
        hiddenObjects.ActiveSelf = !hideUI;
        restoreArea.ActiveSelf = hideUI;
        restoreHandle.Disposable = hideUI ? BackButtonManager.RegisterBackAction(() => HideUIObjects(false)) : null;
        Header.Instance.ChangeHeaderMode(hideUI ? HeaderMode.Hide : Node.Get<UIView>()!.HeaderMode);
    }

    protected override void OnDestroy() => restoreHandle.Dispose();
}
