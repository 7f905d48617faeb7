using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>
/// Sorts a list of characters, cards or weapons by a stored setting, which the player changes with a sort bar.
/// </summary>
public sealed class SavedUnitSort : SavedSort<SortParam>
{
    readonly ListManager.DisplayType type;
    readonly List<InventoryData> baseList, sortList;
    readonly Action<bool> changed;

    /// <param name="baseList">All units. Call <see cref="Arrange"/> after changing it.</param>
    /// <param name="sortList">Is filled with the units that pass the filter, sorted.</param>
    /// <param name="changed">Runs with true if the player has reversed the order, with false after the popup has
    /// closed.</param>
    public SavedUnitSort(SortToggleManager bar, ListManager.DisplayType type, string keyFormat,
        List<InventoryData> baseList, List<InventoryData> sortList, Action<bool> changed, SortParam? preset = null)
        : base(bar, keyFormat, preset ?? new(),
            setting => SortCategoryName(setting.basicSortCategory, new DisplayCategory(type).SortType == SortType.Weapon))
    {
        this.type = type;
        this.baseList = baseList;
        this.sortList = sortList;
        this.changed = changed;
        Arrange();
    }

    /// <summary>The popup is about to open: true from the sort button, false from the filter's.</summary>
    public event Action<bool>? Opening;

    public void Arrange()
    {
        sortList.Clear();
        sortList.AddRange(UnitSort.Arrange(baseList, Setting));
    }

    /// <summary>
    /// Sorts by another key than the stored one, for a tutorial. It is stored only if the player changes the setting
    /// later.
    /// </summary>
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
        return MainCanvas.AddUnitElementSortView(new(sortList, baseList, Setting, new DisplayCategory(type),
            isFromSortButton));
    }

    /// <summary>Reverses the list itself if needed; the popup has sorted it already.</summary>
    protected override void OnChanged(bool isFlip)
    {
        if (isFlip)
            sortList.Reverse();
        changed(isFlip);
    }
}
