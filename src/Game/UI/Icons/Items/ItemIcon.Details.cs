namespace Nerith.UI;

/// <summary>The icon's long press, which opens details, and its emphasis by the tutorial.</summary>
public partial class ItemIcon
{
    /// <summary>Visible while the icon is pressed, if it has details.</summary>
    [Authored] readonly Scenode? longClickAnimation = null;

    /// <summary>The action for a long press; null for none.</summary>
    public Action<ItemIcon>? LongClick
    {
        get;
        set
        {
            field = value;
            button?.IsHoldable = value is not null;
        }
    } = SimpleLongClick;

    public static void SimpleLongClick(ItemIcon icon) =>
        SimpleLongClick(icon.ItemID, icon.type, icon.Name, icon.Description);

    public static void SimpleLongClick(int id, int rewardType, int quantity) =>
        SimpleLongClick(id, ConvertItemIconType((eRewardTypes)rewardType));

    public static void SimpleLongClick(int itemID, ItemIconType kind)
    {
        var (_, name, description) = GetNameAndDescription(kind, itemID);
        SimpleLongClick(itemID, kind, name, description);
    }

    public static void SimpleLongClick(int itemID, ItemIconType kind, string name, string description)
    {
        var dialog = IsCharaIcon(kind) || IsCardIcon(kind)
            ? Dialog.Instance.AddUnitDetailDialog(kind, itemID)
            : Dialog.Instance.AddItemInfoDialog(kind, itemID, name, description);
        dialog.Subscribe();
    }

    /// <summary>Opens the details, for templates in which a tap does that. Nothing calls it.</summary>
    public void SimpleOnClick()
    {
        SetItemData();
        var dialog = type == ItemIconType.Card
            ? Dialog.Instance.AddCardInfoDialog(ItemID)
            : Dialog.Instance.AddItemInfoDialog(type, ItemID, Name, Description);
        dialog.Subscribe();
    }

    public void DisableLongClickForSubScription()
    {
        if (type == ItemIconType.SubScription)
            LongClick = null;
    }

    /// <summary>
    /// Shows a copy of the icon with an item above the dialogs or the header, for the tutorial. A tap on the copy
    /// removes it and runs the action.
    /// </summary>
    public ItemIcon? EmphasisClone(int itemId, Action? action, bool isHeader = false)
    {
        if (Node.Get<TutorialEmphasisButton>()?.CreateTutorialClone() is not { } copy)
            return null;
        var icon = copy.Below<ItemIcon>(inactive: true);
        icon?.SetItem(itemId);
        if (isHeader)
            Header.Instance.EmphasisButton(copy);
        else
        {
            UIManager.Instance.SetActiveDialogCanvas(true);
            UIManager.Instance.GetDialogCanvas().EmphasisButton(copy);
        }
        if (copy.Below<TutorialEmphasisButton>() is not { } emphasis)
            return icon;
        emphasis.Node.Get<EmphasisObject>()?.SetHighLightActive(true);
        emphasis.SetHighLight(true);
        emphasis.AddTutorialEmphasisButtonEvent().Subscribe(_ =>
        {
            EndEmphasis(isHeader);
            action?.Invoke();
        });
        return icon;
    }

    static void EndEmphasis(bool isHeader)
    {
        if (isHeader)
        {
            Header.Instance.EmphasisTouchGuard(false);
            Header.Instance.EmphasisButton(null);
            return;
        }
        UIManager.Instance.GetDialogCanvas().EmphasisTouchGuard(false);
        UIManager.Instance.GetDialogCanvas().EmphasisButton(null);
    }

    void LongClickInternal(bool active)
    {
        if (!active || ItemID < 0 || !SetItemData() || LongClick is not { } open)
            return;
        HideAnim();
        button?.PlayEnabled();
        open(this);
    }

    void SetLongClickAnim()
    {
        if (button is null || longClickAnimation is null)
            return;
        var pointer = button.Node.GetOrAdd<PointerTrigger>();
        pointer.WentDown.Subscribe(_ => SetAnim()).AddTo(this);
        pointer.WentUp.Subscribe(_ => HideAnim()).AddTo(this);
    }

    void SetAnim() => longClickAnimation?.ActiveSelf = LongClick is not null;

    void HideAnim() => longClickAnimation?.ActiveSelf = false;
}
