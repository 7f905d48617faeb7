using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The bar across the top of most screens, and all that screens may ask of it. It is made on first use, outlives
/// every scene and ends with the login.
/// </summary>
public sealed partial class Header : IDisposable
{
    static readonly PerLogin<Header> mInstance = new(static () => new Header());

    HeaderPresenter presenter = null!;

    public static Header Instance
    {
        get
        {
            if (IsInstance)
                return mInstance.Value;
            // It is the instance before it is built, so that its parts can call it meanwhile.
            var header = mInstance.Value;
            var root = UIManager.Instance;
            header.presenter = root.HeaderPrefab!.Instantiate(root.GetHeaderTransform().Node).Get<HeaderPresenter>()!;
            header.presenter.OnAwake(header);
            header.View.ClickMenuBeforeAction = header.OnOpenHeader.Invoke;
            return header;
        }
    }

    public static bool IsInstance => mInstance.Exists;

    public HeaderPresenter GetPresenter => presenter;

    /// <summary>The side menu has opened or closed.</summary>
    public ActionObservable<bool> OnOpenHeader { get; } = new();

    HeaderView View => presenter.View;

    GrandMenu Sections => View.GrandMenu;

    HeroineChannel Ring => View.HeroineChannel;

    /// <summary>The next use makes a new one.</summary>
    public void Destroy()
    {
        if (IsInstance && mInstance.Value == this)
            mInstance.Reset();
    }

    void IDisposable.Dispose() => presenter.Alive()?.Node.DestroyNow();

    // Layout

    public bool IsBackButtonActive => View.BackButton.Node.ActiveInHierarchy;

    /// <summary>Slides in. The menu and the ways to buy something wait for the first draw of the tutorial.</summary>
    public void Show()
    {
        var isFree = TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.GACHA_DRAW_3);
        MenuLock(!isFree);
        SetIsPurchaseActive(isFree);
        presenter.SetAddStaminaObjActive(isFree);
        View.Show();
    }

    public void Hide() => View.Hide();

    /// <summary>Changes the layout without making a header that would only be hidden.</summary>
    public static void ChangeHeaderModeStatic(HeaderMode mode)
    {
        if (mode != HeaderMode.NoChange && (mode != HeaderMode.Hide || IsInstance))
            Instance.ChangeHeaderMode(mode);
    }

    public void ChangeHeaderMode(HeaderMode mode) => View.ChangeMode(mode);

    /// <summary>A layout of the caller's own; <paramref name="lineHelp"/> has no part to switch.</summary>
    public void ChangeHeaderMode(bool main, bool lineHelp, bool back, bool characterRing, bool grand, bool hamburger) =>
        View.ChangeMode(new HeaderLayout(main, back, characterRing, grand, hamburger));

    /// <summary>While it is fixed, screens that come and go leave the layout alone.</summary>
    public void IsHeaderModeFix(bool isFix) => View.IsHeaderModeFix = isFix;

    // Buttons and counts

    public bool IsMenuOpen => View.IsMenuOpen;

    /// <summary>The side menu while it is open.</summary>
    public Scenode? OpenMenu => View.OpenMenu;

    public static void SetHeaderButtonActive(bool enable)
    {
        if (!IsInstance)
            return;
        Instance.presenter.SetPurchaseInteractable(enable);
        Instance.presenter.SetStaminaInteractable(enable);
        Instance.MenuLock(!enable);
    }

    public void SetIsPurchaseActive(bool isActive) => View.Counters.AddCrystalButton.Node.ActiveSelf = isActive;

    public void MenuLock(bool isLock) => View.SetLockMenuButton(isLock);

    public void MenuActive(bool active) => View.MenuActive(active);

    public void MenuButtonAction() => View.MenuButtonAction();

    public void CloseMenu() => View.CloseMenu(isFromCrystalButton: false);

    /// <summary>Shows an amount until the player's own changes.</summary>
    public void SetMoney(int money) => View.Counters.SetMoney(money);

    public void SetCrystal(int crystal) => View.Counters.SetCrystal(crystal);

    // Ways out of a screen

    /// <summary>Is asked before every change of section; none lets all pass.</summary>
    public static void SetCallBackFuncBeforeHeaderAction(Interception? action)
    {
        if (IsInstance)
            Instance.SetCallBackFuncBeforeHeaderActionCore(action);
    }

    public void SetCallBackFuncBeforeHeaderActionCore(Interception? action) => Sections.CallBackFuncBeforeButtonAction = action;

    /// <summary>Is asked when the back button is pressed; it gets no action for a refusal.</summary>
    public static void SetCallBackFuncBeforeBackButtonAction(Interception? action)
    {
        if (IsInstance)
            Instance.SetCallBackFuncBeforeBackButtonActionCore(action);
    }

    public void SetCallBackFuncBeforeBackButtonActionCore(Interception? action) => presenter.CallBackFuncBeforeBackButtonAction = action;

    // Sections

    /// <summary>Goes to a section with these scene arguments as a tap would, or only marks it as the current one.</summary>
    public void SetSection(Section newSection, bool isCallOnValueChanged, Dictionary<string, object?>? data = null) =>
        Sections.SetSection(newSection, isCallOnValueChanged, data);

    public void RestoreGrandMenuToggles() => Sections.RestoreToggles();

    // Guards, and what the tutorial points at

    public bool IsEmphasisButton => presenter.IsEmphasisButton();

    public bool IsGuarding => presenter.IsGuarding;

    /// <summary>Keeps taps from the header. Taking the guard away ends its action.</summary>
    public void SetActiveTouchGuard(bool isActive) => View.SetActiveTouchGuard(isActive);

    public void SetTouchGuardButtonAction(Action<Unit>? action) => View.SetTouchGuardButtonAction(action);

    public void EmphasisButton(Scenode? control) => presenter.EmphasisButton(control);

    public void EmphasisToggle(Scenode? control) => presenter.EmphasisToggle(control);

    public void EmphasisActive(bool isCloneActive) => presenter.EmphasisActive(isCloneActive);

    public void EmphasisGuardActive(bool isTouchActive, bool isBgActive) => presenter.EmphasisGuardActive(isTouchActive, isBgActive);

    public void EmphasisTouchGuard(bool isTouchActive) => presenter.EmphasisTouchGuard(isTouchActive);

    /// <summary>Leaves one section to be tapped; the action follows the change.</summary>
    public void EmphasisGrandMenu(Section section, Action? action, bool mayLeave = false) =>
        Sections.EmphasisGrandMenu(section, action, mayLeave);

    /// <summary>Leaves the back button to be tapped, and the back key.</summary>
    public void EmphasisBackButton() => presenter.EmphasisBackButton();

    public TutorialEmphasisScenode GetHeroineChannelObject() => Ring.TutorialEmphasisObject;

    // The heroine ring

    /// <summary>Adds a listener for the heroine who is tapped.</summary>
    public void SetCharacterRingChange(Action<int> action)
    {
        Ring.UpdateHeroineChannel();
        Ring.HeroineChangeEvent.Add(action);
    }

    public void RemoveCharacterRingChange(Action<int> action) => Ring.HeroineChangeEvent.Remove(action);

    public void ClearCharacterRingEvent() => Ring.HeroineChangeEvent.ClearAll();

    public void UpdateRingHeroineLevel() => Ring.UpdateHeroineLevel();

    /// <summary>Marks the heroines who have an unread story, as long as any such handle lives.</summary>
    public ActiveHandle ShowCharacterRingScenarioBadge() => Ring.ShowScenarioBadge(true)!;

    /// <summary>Always none, for the caller to keep in place of the handle.</summary>
    public ActiveHandle? HideCharacterRingScenarioBadge(ActiveHandle? handle)
    {
        handle?.Dispose();
        return Ring.ShowScenarioBadge(false);
    }

    /// <summary>Closes the ring, runs the action and takes the ring out of the bar.</summary>
    public void HideCharacterRingEvent(Action action)
    {
        if (!Ring.Node.ActiveSelf)
            action();
        else
            CloseCharacterRingEvent(action + (() => Ring.Node.ActiveSelf = false));
    }

    /// <summary>Runs the action when the ring is closed.</summary>
    public void CloseCharacterRingEvent(Action action) => Ring.Hide().Subscribe(_ => action()).AddTo(presenter);

    public void ClickHeroineChannel() => Ring.ClickShowToggle();
}

/// <summary>Lets a feature decide about a way out of its screen: it calls the first action to allow it, the second to refuse.</summary>
public delegate void Interception(Action proceed, Action? failed);
