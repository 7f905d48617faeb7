namespace Nerith.UI;

/// <summary>The materials that feed one target, a cell for each; the cells are kept for the next target.</summary>
public sealed class StrengthenItemSelect : Component
{
    [Authored] readonly StrengthenItemInfo cloneObj = null!;

    readonly List<StrengthenItemInfo> createdElementList = [];

    public MaterialChoice Choice { get; private set; } = null!;

    /// <summary>An amount has changed, by a button or by one of the methods here.</summary>
    public Action? OnElementClick { get; set; }

    public IEnumerable<StrengthenItemInfo> DisplayElementList => createdElementList.Take(Choice.Stacks.Count);

    /// <summary>Begins anew with nothing chosen, and with what the player holds now.</summary>
    public void Initialize(GrowthTarget target)
    {
        if (target.Curve.Stage(target.MaxLevel) is null)
            Log.Error("該当の経験値テーブルがありません");
        Choice = new(target, MasterData.GetMItemAll(), static item => LocalUser.Instance.GetTUserItemMaterialQuantity(item.Id));
        while (createdElementList.Count < Choice.Stacks.Count)
        {
            var cell = cloneObj.Another();
            cell.Node.Name = $"material{createdElementList.Count}";
            cell.OnClick = Changed;
            createdElementList.Add(cell);
        }
        foreach (var (index, cell) in createdElementList.Index())
        {
            cell.Node.ActiveSelf = index < Choice.Stacks.Count;
            if (index < Choice.Stacks.Count)
                cell.SetItem(Choice, Choice.Stacks[index]);
        }
        Node.Get<ScrollView>()?.VerticalPosition = 1;
    }

    public void ReleaseDictionary()
    {
        Choice.Release();
        Changed();
    }

    /// <summary>Chooses as much as the gap and the gold allow, or tells why it cannot.</summary>
    public void AutoSelect()
    {
        if (Choice.Target.IsLevelMax)
        {
            UIManager.CreateToast(Word.MAX_LEVEL_TOAST);
            return;
        }
        if (!Choice.IsExistSelectableItem)
        {
            UIManager.CreateToast(Word.NO_SELECTABLE_ITEM_TOAST);
            return;
        }
        var isAffordable = Choice.AutoSelect(LocalUser.Instance.Gold.CurrentValue);
        if (isAffordable)
            Changed();
        else
            UIManager.CreateToast(Word.NEED_MONEY_TOAST);
    }

    void Changed()
    {
        foreach (var cell in DisplayElementList)
            cell.UpdateButton();
        OnElementClick?.Invoke();
    }
}
