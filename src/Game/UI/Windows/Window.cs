namespace Nerith.UI;

/// <summary>The 3D world behind the screens. It has a canvas with the same name, which is destroyed with it.</summary>
public abstract class Window : Component
{
    public UIEvent WillEnter { get; } = new();
    public UIEvent WillExit { get; } = new();
    public UIEvent DidExit { get; } = new();
    public UIEvent WillDisappear { get; } = new();
    public UIEvent DidDisapper { get; } = new();

    /// <summary>How the header looks while no screen is open.</summary>
    public virtual HeaderMode BaseHeaderMode => HeaderMode.NoChange;

    public void SetActiveWindow(bool isAct) => Node.ActiveSelf = isAct;

    internal void OnWindowEnter()
    {
        WillEnter.Do();
        ShowWorld();
    }

    internal void OnWindowExit(bool isClear)
    {
        WillExit.Do();
        HideWorld(isClear);
        DidExit.Do();
    }

    protected virtual void ShowWorld() { }

    protected virtual void HideWorld(bool isClear) { }

    protected override void OnDestroy()
    {
        WillDisappear.Do();
        if (UIManager.IsInstance)
            UIManager.Instance.RemoveCanvas(Node.Name);
        DidDisapper.Do();
    }
}

/// <summary>The window of scenes that have their own 3D world, or need none.</summary>
public sealed class SimpleWindow : Window;
