namespace Nerith.UI;

/// <summary>
/// Buttons that turn pages: to the neighbours, whose numbers are shown, by three pages, and to the first and last page.
/// Pages are numbered from 1.
/// </summary>
[OnQuad]
public sealed class PageInfo : Component
{
    public const int MinPage = 1;

    /// <summary>How many pages the buttons for a wide step turn.</summary>
    public const int DisplayPageNum = 3;

    [Authored] readonly ButtonEx? initButton = null, prevButton = null, prevNumButton = null;
    [Authored] readonly ButtonEx? nextNumButton = null, nextButton = null, termButton = null;
    [Authored] readonly TextEx? prevPage = null, currentPage = null, nextPage = null;

    /// <summary>Take the place of a neighbour that does not exist.</summary>
    [Authored] readonly Scenode? prevSpacer = null, nextSpacer = null;

    Action? updatePageAction;

    /// <summary>The number of pages.</summary>
    [Authored] public int PageLimit { get; set; } = 1;

    [Authored] public int PageNum { get; private set; } = MinPage;

    /// <summary>Sets the action that runs after every change, except those by <see cref="SetPage"/>.</summary>
    public void SetUpdatePageAction(Action? action) => updatePageAction = action;

    public void RefreshPageInfo(int pageLimit, int pageNum)
    {
        PageLimit = pageLimit;
        UpdatePage(pageNum, false);
    }

    public void UpdatePage(int pageNum, bool isRelative)
    {
        SetPage(pageNum, isRelative);
        updatePageAction?.Invoke();
    }

    /// <summary>Shows a page, or the nearest that exists, without running the update action.</summary>
    public void SetPage(int pageNum, bool isRelative)
    {
        if (isRelative)
            pageNum += PageNum;
        PageNum = pageNum < MinPage ? MinPage : Math.Min(pageNum, PageLimit);
        ShowSide(PageNum > MinPage, prevButton, prevNumButton, prevSpacer);
        ShowSide(PageNum < PageLimit, nextButton, nextNumButton, nextSpacer);
        initButton?.Node.ActiveSelf = PageNum > MinPage + 1;
        termButton?.Node.ActiveSelf = PageNum < PageLimit - 1;
        prevPage?.SetText(PageNum - 1);
        nextPage?.SetText(PageNum + 1);
        currentPage?.SetText(PageNum);
        currentPage?.Node.Parent!.ActiveSelf = PageNum != 0;
    }

    public void FirstPage() => UpdatePage(MinPage, false);

    public void LastPage() => UpdatePage(PageLimit, false);

    public void PrevPage() => UpdatePage(-1, true);

    public void NextPage() => UpdatePage(1, true);

    public void PrevPageList() => UpdatePage(-DisplayPageNum, true);

    public void NextPageList() => UpdatePage(DisplayPageNum, true);

    protected override void OnCreate()
    {
        (ButtonEx? Button, Action Turn)[] handlers =
        [
            (initButton, FirstPage), (prevButton, PrevPageList), (prevNumButton, PrevPage),
            (nextNumButton, NextPage), (nextButton, NextPageList), (termButton, LastPage)
        ];
        foreach (var (button, turn) in handlers)
            button?.Clicked.Subscribe(_ => turn()).AddTo(this);
        SetPage(PageNum, false);
    }

    static void ShowSide(bool hasPages, ButtonEx? wideStep, ButtonEx? neighbour, Scenode? spacer)
    {
        wideStep?.Interactable = hasPages;
        neighbour?.Node.ActiveSelf = hasPages;
        spacer?.ActiveSelf = !hasPages;
    }
}
