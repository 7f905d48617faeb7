namespace Nerith.UI;

/// <summary>
/// The sort bar above a list: three controls for the sort key, the order and the filter. Only taps run their actions,
/// not the setters.
/// </summary>
public sealed class SortToggleManager : Component
{
    [Authored] readonly Button sortToggle = null!;
    [Authored] readonly ToggleEx orderToggle = null!, filterToggle = null!;
    [Authored] readonly Text sortName = null!;

    Action? sortAction, orderAction, filterAction;

    public void SetSortAction(Action? action) => sortAction = action;

    public void SetOrderAction(Action? action) => orderAction = action;

    public void SetFilterAction(Action? action) => filterAction = action;

    public void ResetToggle() => sortAction = orderAction = filterAction = null;

    public void SetSortName(string name) => sortName.Value = name;

    public void SetOrderState(bool isAscending) => Show(orderToggle, !isAscending);

    public void SetFilterState(bool isFilterOn) => Show(filterToggle, isFilterOn);

    public void SetState(SortSetting setting, string keyName)
    {
        SetSortName(keyName);
        SetOrderState(setting.IsAscending);
        SetFilterState(setting.IsRefined());
    }

    public void SetDefaultState() =>
        SetState(new SortUtility.SortParam(), SortUtility.SortCategoryName(SortUtility.SortCategory.GetTime));

    protected override void OnCreate()
    {
        sortToggle.Clicked.Subscribe(_ => sortAction?.Invoke()).AddTo(this);
        orderToggle.Changed.Subscribe(_ => orderAction?.Invoke()).AddTo(this);
        filterToggle.Changed.Subscribe(_ => filterAction?.Invoke()).AddTo(this);
    }

    static void Show(ToggleEx toggle, bool isOn)
    {
        toggle.SetQuietly(isOn);
        toggle.SetInactive();
    }
}
