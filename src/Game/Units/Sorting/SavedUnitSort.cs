using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>The order of a list of characters, cards or weapons.</summary>
public sealed class SavedUnitSort : SavedSort<SortParam>
{
    readonly ListManager.DisplayType type;
    readonly List<InventoryData> baseList, sortList;
    readonly Action<bool> changed;

    /// <param name="baseList">All units; its owner calls <see cref="Arrange"/> after changing it.</param>
    /// <param name="sortList">Is kept filled with those that pass, in their order.</param>
    /// <param name="changed">The player has flipped the order (true) or closed the popup (false).</param>
    public SavedUnitSort(SortToggleManager bar, ListManager.DisplayType type, string keyFormat,
        List<InventoryData> baseList, List<InventoryData> sortList, Action<bool> changed, SortParam? preset = null)
        : base(bar, keyFormat, preset ?? new(),
            setting => SortCategoryName(setting.basicSortCategory, new DisplayCategory(type).SortType == SortType.Weapon))
    {
        this.type = type;
        (this.baseList, this.sortList, this.changed) = (baseList, sortList, changed);
        Arrange();
    }

    /// <summary>The popup is about to open: from the sort button (true) or the filter's.</summary>
    public event Action<bool>? Opening;

    public void Arrange()
    {
        sortList.Clear();
        sortList.AddRange(UnitSort.Arrange(baseList, Setting));
    }

    /// <summary>Sorts in another way than is stored, for a lesson. It is saved only if the player changes the setting afterwards.</summary>
    public void Impose(SortCategory key, OrderCategory order)
    {
        Setting.basicSortCategory = key;
        Setting.orderCategory = order;
        Arrange();
        ShowSetting();
    }

    protected override UIView? OpenPopup(bool isFromSortButton)
    {
        Opening?.Invoke(isFromSortButton);
        return MainCanvas.AddUnitElementSortView(new(sortList, baseList, Setting, new DisplayCategory(type), isFromSortButton));
    }

    /// <summary>The popup has filled the list itself.</summary>
    protected override void OnChanged(bool isFlip)
    {
        if (isFlip)
            sortList.Reverse();
        changed(isFlip);
    }
}
