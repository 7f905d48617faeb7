namespace Nerith.UI;

/// <summary>
/// The numbers of a paged grid. Pages are numbered from 0, and a setting tells what happens beyond each end.
/// </summary>
public class PageUIBase : Component
{
    public sealed class ChangePageSetting
    {
        /// <summary>
        /// What a step beyond an end does: it stops at the end, goes to the other one, or changes nothing.
        /// </summary>
        public enum Type { Limit, Loop, Num }

        public Type Low { get; set; } = Type.Num;

        public Type High { get; set; } = Type.Num;
    }

    public int CurrentPage { get; set; }

    /// <summary>The page at the last <see cref="PageUpdate"/>.</summary>
    public int PastPage { get; private set; }

    [Authored] public int PageCapacity { get; set; } = 1;

    [Authored] public int ColumnCapacity { get; set; } = 1;

    [Authored] public int RowCapacity { get; set; } = 1;

    public ChangePageSetting Setting { get; } = new();

    public int PageElementCapacity => ColumnCapacity * RowCapacity;

    public int ElementCapacity => PageCapacity * PageElementCapacity;

    public int CurrentStartOrder() => CurrentPage * PageElementCapacity;

    public IEnumerable<int> CurrentPageOrders() => Enumerable.Range(CurrentStartOrder(), PageElementCapacity);

    public bool IsMaxPage() => CurrentPage >= PageCapacity - 1;

    public bool IsStartPage() => CurrentPage < 1;

    public void SetEndPage() => CurrentPage = PageCapacity - 1;

    public void SetStartPage() => CurrentPage = 0;

    public void AddPage() => PageCapacity++;

    public void PageUp() => Turn(IsMaxPage() ? Beyond(Setting.High, PageCapacity - 1, 0) : CurrentPage + 1);

    public void PageDown() => Turn(IsStartPage() ? Beyond(Setting.Low, 0, PageCapacity - 1) : CurrentPage - 1);

    /// <summary>Calls <see cref="OnChangePage"/> if the page has changed.</summary>
    public void PageUpdate()
    {
        if (CurrentPage == PastPage)
            return;
        OnChangePage();
        PastPage = CurrentPage;
    }

    protected virtual void OnChangePage() { }

    int Beyond(ChangePageSetting.Type rule, int end, int otherEnd) =>
        rule switch { ChangePageSetting.Type.Limit => end, ChangePageSetting.Type.Loop => otherEnd, _ => CurrentPage };

    void Turn(int page)
    {
        CurrentPage = page;
        PageUpdate();
    }
}
