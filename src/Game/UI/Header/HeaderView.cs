namespace Nerith.UI;

/// <summary>
/// The header's view: it shows the parts of a layout, slides the header in and out, and opens the side menu.
/// </summary>
public sealed class HeaderView : Component
{
    public enum HeaderState { Show, Hide, Waiting }

    /// <summary>How far up the hidden header is moved: far enough for those parts that cover the whole screen.</summary>
    const float HiddenHeight = 3000;

    [Authored] readonly float showDuration = 0.3f;
    [Authored] readonly Button menuButton = null!, headerTouchGuard = null!;
    [Authored] readonly Scenode menuRoot = null!, menuOpenIcon = null!, menuCloseIcon = null!, viewTouchGuard = null!,
        emblem = null!;
    [Authored] readonly HeaderDrawer headerMenu = null!;
    [Authored] readonly HeldPopup staminaButton = null!, crystalButton = null!;

    readonly SerialDisposable guardAction = new();
    Tween? tweener;
    HeaderState state = HeaderState.Waiting;

    /// <summary>Whether the heroine ring is hidden because the side menu is open, and must be shown again.</summary>
    bool isForcingOffHeroineChannel;

    [Authored] public HeaderCounters Counters { get; } = null!;

    [Authored] public GrandMenu GrandMenu { get; } = null!;

    [Authored] public HeroineChannel HeroineChannel { get; } = null!;

    [Authored] public Button BackButton { get; } = null!;

    public Action<bool>? ClickMenuBeforeAction { get; set; }

    public bool IsHeaderModeFix { get; set; }

    public bool IsMenuOpen { get; private set; }

    public Scenode? OpenMenu => IsMenuOpen ? headerMenu.Node : null;

    Quadnode Quad => (Quadnode)Transform;

    public void ChangeMode(HeaderMode mode)
    {
        if (IsHeaderModeFix)
            return;
        if (HeaderLayout.Of(mode) is { } layout)
            ChangeMode(layout);
        else if (mode == HeaderMode.Hide)
        {
            Hide();
            HeroineChannel.Node.ActiveSelf = false;
        }
    }

    public void ChangeMode(HeaderLayout layout)
    {
        QuickShow();
        if (IsHeaderModeFix)
            return;
        menuRoot.ActiveSelf = layout.Hamburger;
        Counters.Node.ActiveSelf = layout.Main;
        GrandMenu.Node.ActiveSelf = layout.Grand;
        BackButton.Node.ActiveSelf = layout.Back;
        emblem.ActiveSelf = !layout.Back;
        HeroineChannel.Node.ActiveSelf = layout.Ring && !IsMenuOpen;
        isForcingOffHeroineChannel = layout.Ring && IsMenuOpen;
    }

    public void Show() => Slide(HeaderState.Show, 0, Ease.QuadOut);

    public void Hide() => Slide(HeaderState.Hide, HiddenHeight, Ease.QuartOut);

    public void QuickShow()
    {
        Enter(HeaderState.Waiting);
        Quad.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Opens or closes the side menu, as a tap on its button does.</summary>
    public void MenuButtonAction()
    {
        menuRoot.ActiveSelf = true;
        if (!IsMenuOpen)
        {
            isForcingOffHeroineChannel = HeroineChannel.Node.ActiveSelf;
            HeroineChannel.Node.ActiveSelf = false;
        }
        else if (isForcingOffHeroineChannel)
        {
            isForcingOffHeroineChannel = false;
            HeroineChannel.Node.ActiveSelf = true;
        }
        ChangeMenuStatus();
    }

    /// <summary>
    /// Closes the side menu because the player leaves the screen. The heroine ring stays hidden until the next layout.
    /// </summary>
    public void CloseMenu(bool isFromCrystalButton)
    {
        if (!IsMenuOpen)
            return;
        if (!isFromCrystalButton)
            menuRoot.ActiveSelf = false;
        ChangeMenuStatus();
    }

    public void MenuActive(bool active) => menuRoot.ActiveSelf = active;

    public void SetLockMenuButton(bool isLock) => menuButton.Interactable = !isLock;

    public void SetActiveTouchGuard(bool isActive)
    {
        headerTouchGuard.Node.ActiveSelf = isActive;
        if (!isActive)
            SetTouchGuardButtonAction(null);
    }

    public void SetTouchGuardButtonAction(Action<Unit>? action) =>
        guardAction.Disposable = action is null ? null : headerTouchGuard.Clicked.Subscribe(action);

    protected override void OnDestroy() => guardAction.Dispose();

    void ChangeMenuStatus()
    {
        IsMenuOpen = !IsMenuOpen;
        menuOpenIcon.ActiveSelf = BackButton.Interactable = !IsMenuOpen;
        menuCloseIcon.ActiveSelf = viewTouchGuard.ActiveSelf = IsMenuOpen;
        headerMenu.SetOpen(IsMenuOpen);
        ClickMenuBeforeAction?.Invoke(IsMenuOpen);
    }

    void Slide(HeaderState target, float height, Ease ease)
    {
        if (state == target)
            return;
        Enter(target);
        tweener = Quad.SlideTo(new(0, height), showDuration).Ease(ease).Unscaled()
            .OnComplete(() => state = HeaderState.Waiting);
    }

    void Enter(HeaderState next)
    {
        tweener?.Kill();
        state = next;
        staminaButton.Hide();
        crystalButton.Hide();
    }
}
