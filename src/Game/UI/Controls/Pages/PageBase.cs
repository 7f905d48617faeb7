namespace Nerith.UI;

/// <summary>
/// The base of panels that show their elements page by page. Derived classes make the elements and fill them.
/// </summary>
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

    /// <summary>The number of the first page. A change does not turn the page.</summary>
    [Authored] public int MinPage { get; set; }

    [Authored] public int MaxPage { get; set; }

    /// <summary>The number of elements on a page.</summary>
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

    /// <summary>Removes all elements and makes them again.</summary>
    public void Remake()
    {
        Clear();
        Make();
    }

    protected abstract void Initialize();

    protected abstract void Clear();

    protected override void OnCreate() => Make();

    int OverflowAction(int threshold, int otherSide) =>
        PageOverflowAction == PageOverflowAction.Keep ? threshold : otherSide;

    void Make()
    {
        Initialize();
        OnChangePage.Invoke();
    }
}

/// <summary>What happens when a page beyond the first or last is asked for: the end is shown, or the other end.</summary>
public enum PageOverflowAction { Keep, OtherSide }
