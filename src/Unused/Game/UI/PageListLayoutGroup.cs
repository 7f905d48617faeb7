using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// Rows of elements in a scroll view, which show a list page by page. The elements are made once, and the owner fills
/// them for each page.
/// </summary>
[OnQuad]
public sealed class PageListLayoutGroup : Component
{
    public enum OutOfRangeActionType { Stop, OtherSide }

    /// <summary>The template of the scroll view, if there is none among the children.</summary>
    [Authored] readonly Scenode? scrollView = null;
    [Authored] readonly Text? pageText = null, maxPageText = null;
    [Authored] readonly OutOfRangeActionType actionType = OutOfRangeActionType.Stop;
    [Authored] Scenode? prefab;

    // The layout of new rows.
    [Authored] readonly int rowWidth = 100;
    [Authored] readonly Insets horizontalRectOffset = default;
    [Authored] readonly float horizontalSpacing = 0;
    [Authored] readonly Alignment horizontalTextAnchor = Alignment.UpperLeft;

    readonly List<HorizontalLayout> horizontalLayoutGroups = [];
    readonly List<Scenode> elements = [];
    int? dataNum;

    [Authored] public int Column { get; set; } = 1;

    [Authored] public int Row { get; set; } = 1;

    /// <summary>The number of the page, from 0.</summary>
    public int Page { get; private set; }

    /// <summary>The number of pages; there is always one.</summary>
    public int MaxPage => ElementNum > 0 && dataNum > 0 ? (dataNum.Value - 1) / ElementNum + 1 : 1;

    [Authored] public string PageFormat { get; set; } = "{0}";

    /// <summary>Runs after a change, with the old and the new page.</summary>
    public Action<int, int>? OnChangePage { get; set; }

    public int ElementNum => Column * Row;

    public int PageTopNo => Page * ElementNum;

    public int PageEndNo => PageTopNo + ElementNum - 1;

    public IReadOnlyList<Scenode> Elements() => elements;

    /// <summary>
    /// Calls an action for each element with the number of its item. Afterwards, rows without an active element are
    /// hidden.
    /// </summary>
    public void ForEach(Action<int, Scenode>? action)
    {
        for (var i = 0; i < elements.Count; i++)
            action?.Invoke(PageTopNo + i, elements[i]);
        RowEnable();
    }

    public void ForEach(Action<Scenode>? action) => ForEach((_, element) => action?.Invoke(element));

    public void NextPage() => JumpPage(Page + 1);

    public void BackPage() => JumpPage(Page - 1);

    public void JumpPage(int jumpPage)
    {
        if (actionType == OutOfRangeActionType.Stop)
            ChangePage(Math.Clamp(jumpPage, 0, MaxPage - 1));
        else if (jumpPage < 0)
            ChangePage(MaxPage - 1);
        else
            ChangePage(jumpPage >= MaxPage ? 0 : jumpPage);
    }

    /// <summary>Sets the number of items. If the present page does not exist any more, the last one is shown.</summary>
    public void SetDataNum(int count)
    {
        dataNum = count;
        ChangePage(Math.Min(Page, MaxPage - 1));
    }

    /// <summary>Creates missing elements of the grid, and removes surplus ones.</summary>
    public void UpdateUI()
    {
        RepairRows();
        elements.Clear();
        if (prefab is not null)
            foreach (var row in horizontalLayoutGroups)
                RepairElements(row.Node, prefab);
        ShowPage();
    }

    /// <summary>Removes all elements. The next <see cref="UpdateUI"/> makes new ones from this template.</summary>
    public void ChangeElement(Scenode? template)
    {
        if (template == prefab)
            return;
        prefab = template;
        elements.ForEach(static element => element.Parent?.DestroyNow());
        elements.Clear();
    }

    public void SetHorizontalLayouts(Insets padding, float spacing, Alignment anchor)
    {
        RepairRows();
        foreach (var row in horizontalLayoutGroups)
        {
            row.Padding = padding;
            row.Spacing = spacing;
            row.Alignment = anchor;
        }
    }

    /// <summary>Sets the height of the present rows.</summary>
    public void SetRowWidth(int height) => horizontalLayoutGroups.ForEach(row => row.Quad.Height = height);

    protected override void OnStart() => UpdateUI();

    void ChangePage(int next)
    {
        var old = Page;
        Page = next;
        ShowPage();
        if (next != old)
            OnChangePage?.Invoke(old, next);
    }

    void ShowPage()
    {
        pageText?.Value = string.Format(CultureInfo.InvariantCulture, PageFormat, Page + 1);
        maxPageText?.Value = string.Format(CultureInfo.InvariantCulture, PageFormat, MaxPage);
    }

    void RowEnable()
    {
        foreach (var (index, row) in horizontalLayoutGroups.Index())
            row.Node.ActiveSelf = elements.Skip(index * Column).Take(Column).Any(element => element.ActiveSelf);
    }

    Scenode? Content()
    {
        var view = Transform.FindComponentInChildren<ScrollView>();
        if (view is null && scrollView?.Instantiate(Node) is { Transform: Quadnode quad } made)
        {
            quad.Stretch();
            view = made.Get<ScrollView>();
        }
        return view?.Content.Node;
    }

    void RepairRows()
    {
        horizontalLayoutGroups.Clear();
        if (Content() is not { } content)
            return;
        if (content.Get<VerticalLayout>() is null)
            content.GetOrAdd<SizeFitter>().Height = Fit.Preferred;
        var lines = content.GetOrAdd<VerticalLayout>();
        lines.ControlsWidth = lines.ExpandsWidth = true;
        content.KeepChildren(Row, () =>
        {
            var row = new Scenode("Row", content).Add<HorizontalLayout>();
            row.Padding = horizontalRectOffset;
            row.Spacing = horizontalSpacing;
            row.Alignment = horizontalTextAnchor;
            row.Quad.Height = rowWidth;
        });
        foreach (var row in content.Children)
        {
            horizontalLayoutGroups.Add(row.GetOrAdd<HorizontalLayout>());
            row.Name = $"Row{horizontalLayoutGroups.Count}";
        }
    }

    /// <summary>
    /// Adds missing elements. Each has a parent of the same size, which keeps its place in the row while the element is
    /// hidden.
    /// </summary>
    void RepairElements(Scenode row, Scenode template)
    {
        row.KeepChildren(Column, () => template.Instantiate(new Scenode("Element", row)).ActiveSelf = true);
        foreach (var holder in row.Children)
        {
            if (holder.Children is [{ Transform: Quadnode quad } element, ..])
            {
                elements.Add(element);
                ((Quadnode)holder.Transform).SizeDelta = quad.Rect.Size;
            }
            holder.Name = $"Element{elements.Count}";
        }
    }
}
