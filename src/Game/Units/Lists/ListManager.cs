using Nerith.Api.DataUserInventory;
using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>Lists the player's units of one kind, a page at a time, with a sort bar.</summary>
public sealed class ListManager : Component
{
    /// <summary>
    /// <see cref="SelectedWeapon"/> lists only the weapons that
    /// <see cref="Open(IReadOnlyCollection{TUserWeaponInventory}, string)"/> gets, on one page.
    /// </summary>
    public enum DisplayType { None = -1, Character, Card, Weapon, SelectedWeapon }

    [Authored] readonly ListElementInfo cloneTarget = null!;
    [Authored] readonly Text? num = null, notPossessed = null;

    readonly List<InventoryData> baseList = [], sortList = [];
    readonly List<ListElementInfo> elementList = [];
    SavedUnitSort? sort;

    [Authored] public SortToggleManager SortToggleManager { get; } = null!;

    [Authored] public PageInfo? PageInfo { get; }

    /// <summary>The number of cells on a page.</summary>
    [Authored] public int DisplayElementNum { get; private set; } = Parameter.MAX_LIST_ICON;

    public DisplayType ElementType { get; private set; } = DisplayType.None;

    public IReadOnlyList<InventoryData> BaseList => baseList;

    public IReadOnlyList<InventoryData> SortList => sortList;

    public IReadOnlyList<ListElementInfo> ElementList => elementList;

    public SortParam SortParameter => Sort.Setting;

    public Action<ListElementInfo>? OnClickElement { get; set; }

    public Action<ListElementInfo>? OnLongClickElement { get; set; }

    /// <summary>
    /// Runs whenever the cells have been filled, without marks. Mark the chosen and the disabled ones here.
    /// </summary>
    public Action? Drawn { get; set; }

    SavedUnitSort Sort =>
        sort ?? throw new InvalidOperationException($"{this} shows nothing yet; call {nameof(Open)} first.");

    /// <summary>
    /// Shows the first page, sorted by the setting that is stored under a key format such as "CharaListSettings{0}".
    /// </summary>
    public void Open(DisplayType type, string keyFormat, SortParam? preset = null) =>
        Open(type, OwnedUnitLists.Of(type), keyFormat, preset);

    public void Open(IReadOnlyCollection<TUserWeaponInventory> selectedWeaponList, string keyFormat)
    {
        DisplayElementNum = selectedWeaponList.Count;
        Open(DisplayType.SelectedWeapon, selectedWeaponList.Select(static owned => new WeaponData(owned)), keyFormat,
            preset: null);
    }

    /// <summary>
    /// Reads the inventory again. The list stays on its page, or goes to the last one if there are fewer now.
    /// </summary>
    public void RefleshList()
    {
        if (ElementType != DisplayType.SelectedWeapon)
            SetBaseList(OwnedUnitLists.Of(ElementType));
        Sort.Arrange();
        RefreshPageInfo(PageInfo?.PageNum ?? PageInfo.MinPage);
    }

    /// <summary>Sorts by another key than the stored one, and shows the first page. The filter stays.</summary>
    public void Impose(SortCategory key, OrderCategory order)
    {
        Sort.Impose(key, order);
        TurnTo(null);
    }

    public int GetPageLimit() =>
        DisplayElementNum == 0 ? 1 : Math.Max(1, (sortList.Count + DisplayElementNum - 1) / DisplayElementNum);

    public void RefreshPageInfo(int pageIndex)
    {
        PageInfo?.PageLimit = GetPageLimit();
        PageInfo?.SetPage(pageIndex, isRelative: false);
        UpdateList();
    }

    public void UpdateList()
    {
        var page = sortList.Skip(DisplayElementNum * (PageInfo?.PageNum - 1 ?? 0)).Take(DisplayElementNum).ToList();
        while (elementList.Count < page.Count)
            CreateClone();
        foreach (var (index, cell) in elementList.Index())
        {
            cell.Node.ActiveSelf = index < page.Count;
            if (index >= page.Count)
                continue;
            cell.SetData(page[index]);
            cell.ChangeInfo(SortParameter.basicSortCategory);
            cell.SetEquipMark();
        }
        notPossessed?.Node.Parent!.ActiveSelf = sortList.Count == 0;
        Drawn?.Invoke();
    }

    public void ResetScroll() => cloneTarget.Node.Above<ScrollView>()?.VerticalPosition = 1;

    void Open(DisplayType type, IEnumerable<InventoryData> units, string keyFormat, SortParam? preset)
    {
        ElementType = type;
        SetBaseList(units);
        sort = new SavedUnitSort(SortToggleManager, type, keyFormat, baseList, sortList,
            isFlip => TurnTo(isFlip ? PageInfo?.PageNum : null), preset);
        PageInfo?.SetUpdatePageAction(() => TurnTo(PageInfo.PageNum));
        TurnTo(null);
    }

    void TurnTo(int? page)
    {
        RefreshPageInfo(page ?? PageInfo.MinPage);
        ResetScroll();
    }

    void SetBaseList(IEnumerable<InventoryData> units)
    {
        baseList.Clear();
        baseList.AddRange(units);
        num?.Value = $"{baseList.Count}";
        var kind = ElementType switch { DisplayType.Character => "キャラクター", DisplayType.Card => "サポートカード", _ => "武器" };
        notPossessed?.Value = baseList.Count == 0 ? $"所持している{kind}はありません" : $"該当する{kind}はありません";
    }

    void CreateClone()
    {
        var cell = cloneTarget.Another();
        cell.Node.Name = $"cell{elementList.Count}";
        cell.OnClick = tapped => OnClickElement?.Invoke(tapped);
        cell.OnLongClick = held => OnLongClickElement?.Invoke(held);
        elementList.Add(cell);
    }
}
