namespace Nerith.UI;

/// <summary>
/// The popup with which every kind of list is sorted and filtered. Its toggles change the given setting directly.
/// </summary>
public sealed class UnitElementSortView : UIView
{
    [Authored] readonly Toggle sortToggle = null!, refineToggle = null!;
    [Authored] readonly Scenode sortPage = null!, refinePage = null!;
    [Authored] readonly ChoiceGroup sortGroup = null!, refineGroup = null!;
    [Authored] readonly Button filterReleaseButton = null!, decisionButton = null!;

    IReadOnlyList<RefineGroup> groups = [];

    public void Initialize(SortSetting setting, IEnumerable<Choices> keys, IEnumerable<RefineGroup> refines,
        bool isFromSortButton)
    {
        groups = [.. refines.Where(static group => group.Choices.Entries.Count > 0)];
        Add(sortGroup, Choices.Orders, order => setting.IsAscending == (order == 0),
            (order, _) => setting.orderCategory = (SortUtility.OrderCategory)order);
        foreach (var choices in keys.Where(static choices => choices.Entries.Count > 0))
            Add(sortGroup, choices, key => setting.Key == key, (key, _) => setting.UpdateSortParam(key));
        foreach (var (list, choices, _) in groups)
            Add(refineGroup, choices, list.Contains, list.Toggle);

        LockRefine(groups.Count == 0);
        (isFromSortButton || groups.Count == 0 ? sortToggle : refineToggle).IsOn = true;
        ShowPage();
    }

    public void LockRefine(bool isLocked) => refineToggle.Interactable = !isLocked;

    public void EnableDecisionButton(bool enable) => decisionButton.Interactable = enable;

    /// <summary>
    /// Clears all filters, also stored values without a toggle, which the player could not switch off.
    /// </summary>
    public void ReleaseAllFilter()
    {
        foreach (var (list, choices, isPartial) in groups)
            foreach (var value in isPartial ? choices.Entries.Select(static choice => choice.Value) : list.ToArray())
                list.Toggle(value, isOn: false);
        Refresh();
    }

    void Add(ChoiceGroup original, Choices choices, Func<int, bool> isOn, Action<int, bool> tapped)
    {
        var group = original.Another();
        group.Node.Name = choices.Title;
        group.Show(choices, isOn, (value, on) =>
        {
            tapped(value, on);
            Refresh();
        });
    }

    void Refresh()
    {
        foreach (var group in Node.AllBelow<ChoiceGroup>())
            group.Refresh();
    }

    void ShowPage()
    {
        sortPage.ActiveSelf = !refineToggle.IsOn;
        refinePage.ActiveSelf = filterReleaseButton.Node.ActiveSelf = refineToggle.IsOn;
    }
}

/// <summary>One filter of a setting, with its toggles.</summary>
/// <param name="IsPartial">Whether the filter may hold values whose toggles this popup does not show.</param>
public sealed record RefineGroup(RefineList List, Choices Choices, bool IsPartial = false);
