namespace Nerith.UI;

/// <summary>A panel that shows its elements a page at a time. Those built on it make the elements and fill them.</summary>
public abstract class PageBase : Component
{
    [Authored] int page;

    /// <summary>Raised when the page has changed, and when the elements have been made.</summary>
    [Authored] public AuthoredEvent OnChangePage { get; private set; } = new();

    public int Page
    {
        get => page;
        set => SetPage(value);
    }

    /// <summary>Changing an end leaves the page as it is.</summary>
    [Authored] public int MinPage { get; set; }

    [Authored] public int MaxPage { get; set; }

    /// <summary>The elements of one page.</summary>
    [Authored] public int ElementNum { get; set; }

    [Authored] public PageOverflowAction PageOverflowAction { get; set; }

    public void SetPage(int nextPage)
    {
        if (nextPage == page)
            return;
        if (IsOverflowMaxPage(nextPage))
            nextPage = OverflowAction(MaxPage, MinPage);
        if (IsOverflowMinPage(nextPage))
            nextPage = OverflowAction(MinPage, MaxPage);
        if (nextPage == page)
            return;
        page = nextPage;
        OnChangePage.Invoke();
    }

    public void NextPage() => SetPage(page + 1);

    public void PreviousPage() => SetPage(page - 1);

    public bool IsMaxPage() => page == MaxPage;

    public bool IsMinPage() => page == MinPage;

    public bool IsOverflowMaxPage(int currentPage) => currentPage > MaxPage;

    public bool IsOverflowMinPage(int currentPage) => currentPage < MinPage;

    /// <summary>Makes the elements anew.</summary>
    public void Remake()
    {
        Clear();
        Make();
    }

    protected abstract void Initialize();

    protected abstract void Clear();

    protected override void OnCreate() => Make();

    int OverflowAction(int threshold, int otherSide) => PageOverflowAction == PageOverflowAction.Keep ? threshold : otherSide;

    void Make()
    {
        Initialize();
        OnChangePage.Invoke();
    }
}

/// <summary>What becomes of a page beyond an end: it stays at that end, or goes to the other.</summary>
public enum PageOverflowAction { Keep, OtherSide }
