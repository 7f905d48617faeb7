namespace Nerith.UI;

/// <summary>
/// Shows the number of the page and of its two neighbours, and marks if there are more pages beyond them.
/// </summary>
[OnQuad]
public sealed class PageIcon : Component
{
    public enum PageType { PrevMore, PrevPage, NowPage, NextPage, NextMore }

    /// <summary>One for each <see cref="PageType"/>.</summary>
    [Authored] readonly List<Scenode> pageList = [];

    public void Setup(int pageIndex, int pageMax)
    {
        Entry(PageType.PrevMore)?.ActiveSelf = pageIndex > 2;
        Entry(PageType.NextMore)?.ActiveSelf = pageMax - pageIndex > 1;
        for (var type = PageType.PrevPage; type <= PageType.NextPage; type++)
            SetPageIndex(Entry(type), pageIndex + (type - PageType.NowPage), pageMax);
    }

    static void SetPageIndex(Scenode? entry, int index, int pageMax)
    {
        entry?.ActiveSelf = index >= 1 && index <= pageMax;
        entry?.Below<TextEx>(inactive: true)?.SetText(index);
    }

    Scenode? Entry(PageType type) => pageList.ElementAtOrDefault((int)type);
}
