using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>
/// Keeps a screen's list of units in the order that the player chooses on its sort bar, now and after a restart.
/// </summary>
public sealed class SavedUnitSort
{
    readonly SortToggleManager bar;
    readonly ListManager.DisplayType type;
    readonly string keyFormat;
    readonly List<InventoryData> baseList, sortList;
    readonly Action<bool> changed;

    /// <param name="baseList">All units; its owner calls <see cref="Arrange"/> after changing it.</param>
    /// <param name="sortList">Is kept filled with those that pass, in their order.</param>
    /// <param name="changed">The player has flipped the order (true) or closed the popup (false).</param>
    /// <param name="preset">Counts as far as nothing is stored.</param>
    public SavedUnitSort(SortToggleManager bar, ListManager.DisplayType type, string keyFormat,
        List<InventoryData> baseList, List<InventoryData> sortList, Action<bool> changed, SortParam? preset = null)
    {
        (this.bar, this.type, this.keyFormat) = (bar, type, keyFormat);
        (this.baseList, this.sortList, this.changed) = (baseList, sortList, changed);
        Setting = preset ?? new SortParam();
        Setting.LocalLoad(keyFormat);
        bar.SetSortAction(() => OpenPopup(isFromSortButton: true));
        bar.SetFilterAction(() => OpenPopup(isFromSortButton: false));
        bar.SetOrderAction(Flip);
        Arrange();
        ShowSetting();
    }

    /// <summary>The popup is about to open: from the sort button (true) or the filter's.</summary>
    public event Action<bool>? Opening;

    public SortParam Setting { get; private set; }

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

    void Flip()
    {
        Setting.FlipOrder();
        sortList.Reverse();
        Keep(isFlip: true);
    }

    void OpenPopup(bool isFromSortButton)
    {
        // The tap has switched the filter's toggle, which is to say whether the list is refined.
        ShowSetting();
        Opening?.Invoke(isFromSortButton);
        var popup = MainCanvas.AddUnitElementSortView(new(sortList, baseList, Setting, new DisplayCategory(type),
            isFromSortButton));
        popup?.AddCloseBeforCallback = () =>
        {
            Setting = popup.Node.Get<UnitElementSortPresenter>()!.GetSortParam();
            Keep(isFlip: false);
        };
    }

    void Keep(bool isFlip)
    {
        Setting.LocalSave(keyFormat);
        ShowSetting();
        changed(isFlip);
    }

    void ShowSetting() =>
        bar.SetState(Setting,
            SortCategoryName(Setting.basicSortCategory, new DisplayCategory(type).SortType == SortType.Weapon));
}
