namespace Nerith.UI;

/// <summary>
/// The marks on a cell. Marks of the player's selection are kept in a <see cref="State"/>, which a list can keep for an
/// entry when the cell is used for another one. Lock and equipment belong to the cell.
/// </summary>
public abstract partial class ListIcon<T>
{
    public static readonly Color DisableColor = new(0.47f, 0.47f, 0.47f);

    static readonly Color mainColor = Color.Parse("#1432B4"), subColor = Color.Parse("#8232FF");

    [Authored] protected readonly ImageEx? lockImage = null, equipImage = null, equipFaceBackImage = null,
        equipTypeImage = null;
    [Authored] protected readonly ImageEx? textSelectedBackGround = null, frontIcon = null;
    [Authored] protected readonly TextEx? textSelected = null;
    [Authored] protected readonly Quadnode? rectTransformEquip = null, rectTransformSelected = null,
        rectTransformMultiSelected = null;
    [Authored] protected readonly Quadnode? rectTransformDisabled = null, rectTransformWarningFrame = null;

    readonly CompositeDisposable stateDisposable = [];
    State iconState = new();

    /// <summary>Whether other code may hold the state, so that it must not be used for another unit.</summary>
    bool isStateShared;

    bool isFollowing;

    public bool IsSelected { get => iconState.isSelected.Value; set => iconState.isSelected.Value = value; }
    public bool IsMultiSelected { get => iconState.isMultiSelected.Value; set => iconState.isMultiSelected.Value = value; }
    public bool IsWarningFrame { get => iconState.isWarningFrame.Value; set => iconState.isWarningFrame.Value = value; }
    public bool IsDisabled { get => iconState.isDisabled.Value; set => iconState.isDisabled.Value = value; }
    public int Count { get => iconState.count.Value; set => iconState.count.Value = value; }

    /// <summary>The name of the small sprite in front of the cell; empty for none.</summary>
    public string IsFrontIcon { get => iconState.isFrontIcon.Value; set => iconState.isFrontIcon.Value = value; }

    public bool IsLock
    {
        get;
        set
        {
            field = value;
            Lock(value);
        }
    }
    public bool IsEquip
    {
        get;
        set
        {
            field = value;
            Equip(value);
        }
    }
    public bool IsEquipMain
    {
        get;
        set
        {
            field = value;
            EquipMain(value);
        }
    }
    public bool IsEquipSub
    {
        get;
        set
        {
            field = value;
            EquipSub(value);
        }
    }

    public virtual void InitState(IState state)
    {
        stateDisposable.Clear();
        isStateShared |= state != iconState;
        iconState = (State)state;
        isFollowing = true;
        iconState.AddSelectEvent(Select, stateDisposable);
        iconState.AddMultiSelectedEvent(MultiSelect, stateDisposable);
        iconState.AddWarningFrameEvent(WarningFrame, stateDisposable);
        iconState.AddCountEvent(SetCount, stateDisposable);
        iconState.AddDisableEvent(Disable, stateDisposable);
        iconState.AddFrontIconEvent(FrontIcon, stateDisposable);
    }

    /// <summary>Replaces the state, and shows the marks of the new one.</summary>
    public virtual void ReplaceState(IState state) => InitState(state);

    public virtual IState GetState()
    {
        isStateShared = true;
        return iconState;
    }

    protected virtual void Select(bool on) => Show(rectTransformSelected, on);

    protected virtual void MultiSelect(bool on) => Show(rectTransformMultiSelected, on);

    protected virtual void WarningFrame(bool on) => Show(rectTransformWarningFrame, on);

    protected virtual void SetCount(int count)
    {
        textSelectedBackGround?.Enabled = count > 0;
        textSelected?.Enabled = count > 0;
        textSelected?.SetText(count);
    }

    protected virtual void Disable(bool on)
    {
        Show(rectTransformDisabled, on);
        baseImage?.Color = on ? DisableColor : Color.White;
        image?.Color = on ? DisableColor : Color.White;
    }

    protected virtual void FrontIcon(string spriteName) => Show(frontIcon, spriteName);

    protected virtual void Lock(bool on) => lockImage?.Enabled = on;

    protected virtual void Equip(bool on) => equipImage?.Enabled = on;

    protected virtual void EquipMain(bool on) => Show(rectTransformEquip, on);

    protected virtual void EquipSub(bool on)
    {
        equipFaceBackImage?.Color = on ? subColor : mainColor;
        equipTypeImage?.ChangeSprite(on ? "IconSmall_EquipmentSub" : "IconSmall_EquipmentMain");
    }

    /// <summary>Begins with a state without marks. The last one is used again unless other code may hold it.</summary>
    void BeginState()
    {
        if (isStateShared || !isFollowing)
        {
            InitState(new State());
            isStateShared = false;
        }
        iconState.Init();
        IsWarningFrame = false;
    }
}
