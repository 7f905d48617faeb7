/*
 * Draws a cell for a unit or for a special purpose, and answers its taps and long presses. Set
 * hides the parts and resets the marks through BeginState; the special cells go through ShowEmpty,
 * which hides the parts too and then turns on a frame and a ground picture. Input is bound
 * separately: both forms of OnAwake store their action and call Listen, and Answer reads the
 * stored fields at the moment of the press. Dispose ends the subscriptions, and a later Set and
 * OnAwake make them again.
 */
namespace Nerith.UI;

/// <summary>
/// A cell in a list of units that the player owns. While a list scrolls, its cells are bound to other units, so binding
/// allocates no memory. All parts are optional in the template.
/// </summary>
[OnQuad]
public abstract partial class ListIcon<T> : Component, IListIcon where T : class, IInventoryData
{
    [Authored] protected readonly ButtonEx? button = null;
    [Authored] protected readonly RawImageEx? image = null, equipFaceImage = null;
    [Authored] protected readonly TextEx? nameText = null, textLv = null, textUnReleaseLoveRate = null;
    [Authored] protected readonly RarityIcon? rarityIcon = null;
    [Authored] protected readonly LimitBreakIcon? limitBreakIcon = null, limitBreakIconUnRelease = null;
    [Authored] protected readonly ImageEx? setEffetIcon = null, elementImage = null, frameImage = null, baseImage = null;
    [Authored] protected readonly Quadnode? rectTransformUnRelease = null;
    [Authored] protected readonly UISwitch? uiSwitch = null;

    /// <summary>
    /// Written by Set as well as by OnAwake, so after Set alone the action bound earlier receives
    /// the new unit.
    /// </summary>
    protected T? data;

    IDisposable? btnTriggerDisposables;
    Action<T>? onUnit;
    Action? onEmpty;
    /// <summary>
    /// Tells which form of OnAwake came last. A null onUnit cannot tell it, because with unit input
    /// that means a tap opens the details.
    /// </summary>
    bool hasUnitInput;

    public virtual int InventoryID { get; private set; }

    public virtual Scenode Scenode => Node;

    public bool Interactable
    {
        get => button?.Interactable == true;
        set => button?.Interactable = value;
    }

    public ObservableLongPointerDownTrigger? btnTrigger =>
        field ??= button?.Node.GetOrAdd<ObservableLongPointerDownTrigger>();

    /// <summary>Binds the cell to a unit and removes all marks. Derived classes then show the unit.</summary>
    public virtual void Set(T data)
    {
        this.data = data;
        // Changes the parts directly and not the state behind the marks, so BeginState must follow
        // to clear the old unit's selection, count and other marks.
        SetActive(false);
        BeginState();
        InventoryID = data.InventoryID;
    }

    /// <summary>
    /// Keeps the unit, so that a tap can still pass it to the action bound with OnAwake. The other
    /// special cells drop it.
    /// </summary>
    public virtual void SetDetach() => ShowEmpty(data, "Frame_EdgeBlack", "Button_Remove");

    public virtual void SetEmpty() => ShowEmpty(null, "Frame_Blank", "EMPTY");

    public virtual void SetPlus()
    {
        ShowEmpty(null, "Frame_Blank", "CharacterIcon_Plus");
        BeginState();
    }

    public virtual void SetUnRelease(int value)
    {
        ShowEmpty(null, "Frame_Blank", "");
        // These parts were just hidden by ShowEmpty, so they can only be turned on after it.
        Show(rectTransformUnRelease, true);
        textUnReleaseLoveRate?.SetEnabled(true);
        textUnReleaseLoveRate?.SetText(value);
        limitBreakIconUnRelease?.SetEnabled(true);
        limitBreakIconUnRelease?.SetLimitBreak(value, true);
    }

    public virtual void SetActive(bool active)
    {
        IsLock = active;
        IsEquip = active;
        IsEquipMain = active;
        IsEquipSub = active;
        foreach (var graphic in (ReadOnlySpan<Graphic?>)[image, nameText, setEffetIcon, textLv, elementImage,
            textUnReleaseLoveRate, textSelected, textSelectedBackGround, frameImage, baseImage, frontIcon])
            graphic?.Enabled = active;
        foreach (var row in (ReadOnlySpan<PipRow?>)[rarityIcon, limitBreakIcon, limitBreakIconUnRelease])
            row?.SetEnabled(active);
        foreach (var panel in (ReadOnlySpan<Quadnode?>)[rectTransformUnRelease, rectTransformSelected,
            rectTransformMultiSelected, rectTransformWarningFrame, rectTransformDisabled])
            Show(panel, active);
    }

    /// <summary>
    /// Binds the input to a unit: a tap runs the action, a long press opens the unit's details. Without an action, so
    /// does a tap.
    /// </summary>
    public virtual void OnAwake(T data, Action<T>? action)
    {
        this.data = data;
        onUnit = action;
        onEmpty = null;
        hasUnitInput = true;
        Listen();
    }

    public virtual void OnAwake(Action? action)
    {
        onUnit = null;
        onEmpty = action;
        hasUnitInput = false;
        Listen();
    }

    public virtual void Dispose()
    {
        stateDisposable.Clear();
        btnTriggerDisposables?.Dispose();
        btnTriggerDisposables = null;
        // Makes the next BeginState subscribe to a new state, since the old one no longer drives
        // the marks.
        isFollowing = false;
        GC.SuppressFinalize(this);
    }

    protected abstract void AddDetailView(T data);

    /// <summary>
    /// Passes the cell's own state, which therefore does not count as shared, and the first Set can
    /// reuse it.
    /// </summary>
    protected override void OnCreate() => InitState(iconState);

    protected override void OnDestroy() => Dispose();

    /// <summary>An empty name hides the image.</summary>
    protected static void Show(ImageEx? part, string spriteName)
    {
        part?.Enabled = spriteName.Length > 0;
        if (spriteName.Length > 0)
            part?.ChangeSprite(spriteName);
    }

    static void Show(Quadnode? panel, bool on) => panel?.Node.ActiveSelf = on;

    void ShowEmpty(T? kept, string frame, string ground)
    {
        data = kept;
        // Must precede the two Show calls below, because it also turns off the frame and the
        // ground.
        SetActive(false);
        InventoryID = Parameter.REMOVAL_INVENTORY_ID;
        image?.Texture = null;
        equipFaceImage?.Texture = null;
        Show(frameImage, frame);
        Show(baseImage, ground);
    }

    void Listen()
    {
        // Subscribes once until Dispose. Binding again only changes fields, which keeps a tap from
        // being answered twice and needs no new delegates.
        if (btnTriggerDisposables is null && btnTrigger is { } trigger)
            btnTriggerDisposables = Disposable.Combine(
                trigger.OnClickAsObservable().Subscribe(_ => Answer(isLong: false)),
                trigger.OnLongPointerDownAsObservable().Where(static isDown => isDown).Subscribe(_ => Answer(isLong: true)));
    }

    void Answer(bool isLong)
    {
        if (button?.TakesInput != true)
            return;
        // Without a unit, only a tap does something, and only if onEmpty is set. After OnAwake
        // with a unit and then SetEmpty, a tap therefore does nothing.
        if (!hasUnitInput || data is null)
        {
            if (!isLong)
                onEmpty?.Invoke();
        }
        else if (isLong || onUnit is null)
            AddDetailView(data);
        else
            onUnit(data);
    }
}
