using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The bar across the top of most screens. Features control it only through this class. It is created at its first use,
/// lives through all scenes and ends with the login.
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
            // Registered before it is built, because its parts use the instance while they are set up.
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

    /// <summary>Raised when the side menu has opened (true) or closed.</summary>
    public ActionObservable<bool> OnOpenHeader { get; } = new();

    HeaderView View => presenter.View;

    GrandMenu Sections => View.GrandMenu;

    HeroineChannel Ring => View.HeroineChannel;

    /// <summary>Destroys the header. The next use creates a new one.</summary>
    public void Destroy()
    {
        if (IsInstance && mInstance.Value == this)
            mInstance.Reset();
    }

    void IDisposable.Dispose() => presenter.Alive()?.Node.DestroyNow();

    // Layout

    public bool IsBackButtonActive => View.BackButton.Node.ActiveInHierarchy;

    /// <summary>
    /// Slides the header in. Until the tutorial's first gacha draw, the menu and the buttons that lead to shops are
    /// disabled.
    /// </summary>
    public void Show()
    {
        var isFree = TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.GACHA_DRAW_3);
        MenuLock(!isFree);
        SetIsPurchaseActive(isFree);
        presenter.SetAddStaminaObjActive(isFree);
        View.Show();
    }

    public void Hide() => View.Hide();

    /// <summary>Changes the layout. Does nothing if there is no header and the mode is to hide it.</summary>
    public static void ChangeHeaderModeStatic(HeaderMode mode)
    {
        if (mode != HeaderMode.NoChange && (mode != HeaderMode.Hide || IsInstance))
            Instance.ChangeHeaderMode(mode);
    }

    public void ChangeHeaderMode(HeaderMode mode) => View.ChangeMode(mode);

    /// <summary>Shows exactly the given parts. The parameter <paramref name="lineHelp"/> has no effect.</summary>
    public void ChangeHeaderMode(bool main, bool lineHelp, bool back, bool characterRing, bool grand, bool hamburger) =>
        View.ChangeMode(new HeaderLayout(main, back, characterRing, grand, hamburger));

    /// <summary>Fixes the layout, so that screens which open or close do not change it.</summary>
    public void IsHeaderModeFix(bool isFix) => View.IsHeaderModeFix = isFix;

    // Buttons and counts

    public bool IsMenuOpen => View.IsMenuOpen;

    /// <summary>The object of the side menu while that is open; otherwise null.</summary>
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

    /// <summary>Shows an amount that is not the player's own, until that changes.</summary>
    public void SetMoney(int money) => View.Counters.SetMoney(money);

    public void SetCrystal(int crystal) => View.Counters.SetCrystal(crystal);

    // Ways out of a screen

    /// <summary>Sets the function that decides about every change of section. Null allows all.</summary>
    public static void SetCallBackFuncBeforeHeaderAction(Interception? action)
    {
        if (IsInstance)
            Instance.SetCallBackFuncBeforeHeaderActionCore(action);
    }

    public void SetCallBackFuncBeforeHeaderActionCore(Interception? action) =>
        Sections.CallBackFuncBeforeButtonAction = action;

    /// <summary>
    /// Sets the function that decides whether the back button works. Its second argument is always null.
    /// </summary>
    public static void SetCallBackFuncBeforeBackButtonAction(Interception? action)
    {
        if (IsInstance)
            Instance.SetCallBackFuncBeforeBackButtonActionCore(action);
    }

    public void SetCallBackFuncBeforeBackButtonActionCore(Interception? action) =>
        presenter.CallBackFuncBeforeBackButtonAction = action;

    // Sections

    /// <summary>
    /// Goes to a section as a tap on its button does, or only marks it as the current one. The data are the arguments
    /// for its scene.
    /// </summary>
    public void SetSection(Section newSection, bool isCallOnValueChanged, Dictionary<string, object?>? data = null) =>
        Sections.SetSection(newSection, isCallOnValueChanged, data);

    public Control? ButtonOf(Section section) => Sections.ButtonOf(section)?.Toggle;

    public void RestoreGrandMenuToggles() => Sections.RestoreToggles();

    // Guards, and what the tutorial points at

    public bool IsEmphasisButton => presenter.IsEmphasisButton();

    public bool IsGuarding => presenter.IsGuarding;

    /// <summary>Blocks touches on the header. Switching the guard off also removes its action.</summary>
    public void SetActiveTouchGuard(bool isActive) => View.SetActiveTouchGuard(isActive);

    public void SetTouchGuardButtonAction(Action<Unit>? action) => View.SetTouchGuardButtonAction(action);

    public void EmphasisButton(Scenode? control) => presenter.EmphasisButton(control);

    public void EmphasisToggle(Scenode? control) => presenter.EmphasisToggle(control);

    public void EmphasisActive(bool isCloneActive) => presenter.EmphasisActive(isCloneActive);

    public void EmphasisGuardActive(bool isTouchActive, bool isBgActive) =>
        presenter.EmphasisGuardActive(isTouchActive, isBgActive);

    public void EmphasisTouchGuard(bool isTouchActive) => presenter.EmphasisTouchGuard(isTouchActive);

    /// <summary>Lets the player tap only one section. The action runs after the tap.</summary>
    public void EmphasisGrandMenu(Section section, Action? action, bool mayLeave = false) =>
        Sections.EmphasisGrandMenu(section, action, mayLeave);

    /// <summary>Lets the player use only the back button or the back key.</summary>
    public void EmphasisBackButton() => presenter.EmphasisBackButton();

    public TutorialEmphasisScenode GetHeroineChannelObject() => Ring.TutorialEmphasisObject;

    // The heroine ring

    /// <summary>Adds an action that gets the id of the heroine who is tapped in the ring.</summary>
    public void SetCharacterRingChange(Action<int> action)
    {
        Ring.UpdateHeroineChannel();
        Ring.HeroineChangeEvent.Add(action);
    }

    public void RemoveCharacterRingChange(Action<int> action) => Ring.HeroineChangeEvent.Remove(action);

    public void ClearCharacterRingEvent() => Ring.HeroineChangeEvent.ClearAll();

    public void UpdateRingHeroineLevel() => Ring.UpdateHeroineLevel();

    /// <summary>Marks the heroines who have an unread story, until all handles of this kind are disposed.</summary>
    public ActiveHandle ShowCharacterRingScenarioBadge() => Ring.ShowScenarioBadge(true)!;

    /// <summary>
    /// Disposes a handle. The result is always null, so that the caller can assign it to the handle's field.
    /// </summary>
    public ActiveHandle? HideCharacterRingScenarioBadge(ActiveHandle? handle)
    {
        handle?.Dispose();
        return Ring.ShowScenarioBadge(false);
    }

    /// <summary>Closes the ring and hides it. The action runs when it has closed.</summary>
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

/// <summary>
/// Decides whether the player may leave a screen: it calls the first action to allow that, or the second to refuse.
/// </summary>
public delegate void Interception(Action proceed, Action? failed);
