namespace Nerith.UI;

/// <summary>
/// The side menu's drawer. It has the back key while it is open. Derived classes define what the entries do.
/// </summary>
public abstract class HeaderDrawer : Component
{
    const float SlideSeconds = 0.24f;

    [Authored] readonly Quadnode drawer = null!;
    [Authored] readonly CanvasGroup shade = null!;

    readonly SerialDisposable handle = new();
    Tween? slide;

    /// <summary>Slides the drawer in or out. It takes no touches while it slides out.</summary>
    public void SetOpen(bool isOpen)
    {
        slide?.Kill();
        Node.ActiveSelf = true;
        Node.Get<CanvasGroup>()!.BlocksTouches = isOpen;
        handle.Disposable = isOpen ? BackButtonManager.RegisterBackAction(CloseMenu, isOverScreens: true) : null;
        if (isOpen)
        {
            Selection.BeginAnew(Node);
            UpdateButtonInteractable();
        }
        slide = Tween.Value(shade.Alpha, isOpen ? 1 : 0, SlideSeconds, Reveal).Ease(isOpen ? Ease.CubicOut : Ease.CubicIn)
            .Unscaled().For(this).OnComplete(() => Node.ActiveSelf = isOpen);
        Reveal(shade.Alpha);
    }

    /// <summary>Disables the entries that cannot be used now.</summary>
    public abstract void UpdateButtonInteractable();

    protected static void CloseMenu()
    {
        if (Header.IsInstance && Header.Instance.IsMenuOpen)
            Header.Instance.MenuButtonAction();
    }

    protected override void OnDestroy() => handle.Dispose();

    void Reveal(float share)
    {
        shade.Alpha = share;
        drawer.AnchoredPosition = drawer.AnchoredPosition with { X = (1 - share) * drawer.Width };
    }
}
