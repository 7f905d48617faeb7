namespace Nerith.UI;

/// <summary>Stands on a screen over the 3D world, and can leave that alone in the picture until the next touch or the back key.</summary>
public sealed class HideableInterface : Component
{
    /// <summary>All that is hidden, and what takes the touch that brings it back.</summary>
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
