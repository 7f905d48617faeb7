using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class PageTests
{
    [Theory]
    [InlineData(1, "nextNumButton", "prevButton 1 2 3 nextButton termButton")]
    [InlineData(4, "nextButton", "initButton prevButton 4 5")]
    [InlineData(2, "prevButton", "1 2 nextButton termButton")]
    [InlineData(2, "termButton", "initButton prevButton 4 5")]
    [InlineData(5, "prevNumButton", "initButton prevButton 3 4 5 nextButton")]
    [InlineData(3, "initButton", "1 2 nextButton termButton")]
    public async Task The_page_indicator_offers_what_leads_somewhere(int page, string button, string offered)
    {
        await using var player = await Session.Offline();
        var info = Show<PageInfo>("<PageInfo/>");
        info.RefreshPageInfo(5, page);
        var changes = 0;
        info.SetUpdatePageAction(() => changes++);
        await player.Tap(button);
        Assert.Equal(1, changes);
        Assert.Equal(offered, string.Join(' ', info.Node.Tree().Where(node => node.ActiveInHierarchy)
            .Select(node => node.Get<Text>()?.Value
                ?? (node.Get<Button>() is { Interactable: true } && node.Below<Icon>() is not null ? node.Name : null))
            .OfType<string>()));
    }

    [Fact]
    public async Task A_paged_grid_hides_empty_rows_and_never_stands_on_a_page_that_is_gone()
    {
        await using var player = await Session.Offline();
        var grid = Show<PageListLayoutGroup>("""
            <PageListLayoutGroup size="400 400" column="3" row="4" actionType="otherSide">
              <Image name="prefab" size="80" active="false"/>
              <Text name="pageText"/>
              <ScrollList fill="0"/>
            </PageListLayoutGroup>
            """);
        await player.Frames();
        grid.SetDataNum(25);
        grid.BackPage();
        grid.ForEach((item, element) => element.ActiveSelf = item < 25);
        Assert.Equal((24, 35, "3"), (grid.PageTopNo, grid.PageEndNo, Find<Text>("pageText").Value));
        Assert.Equal([true, false, false, false], Find<Quadnode>("content").Node.Children.Select(row => row.ActiveSelf));

        (grid.Column, grid.Row) = (1, 1);
        grid.UpdateUI();
        grid.SetDataNum(0);
        grid.BackPage();
        Assert.Equal((0, 1, 1), (grid.Page, grid.MaxPage, grid.Elements().Count));
    }

    [Fact]
    public async Task A_page_layout_keeps_its_rows_and_cells()
    {
        await using var player = await Session.Offline();
        var layout = Show<PageLayoutGroup>("<Node fill='0'><Image name='cell'/><PageLayoutGroup prefab='cell' row='5' column='3'/></Node>");
        await player.Frames();
        (layout.Row, layout.Column) = (2, 4);
        await player.Frames();
        Assert.Equal([4, 4], layout.Node.Children.Select(row => row.Children.Count));
    }

    sealed class Book : PageBase
    {
        protected override void Initialize() { }

        protected override void Clear() { }
    }

    [Theory]
    [InlineData(false, new[] { 1, 2, 2, 1, 0, 0 }, 4)]
    [InlineData(true, new[] { 1, 2, 0, 2, 1, 0 }, 6)]
    public async Task Beyond_an_end_pages_stop_or_go_round(bool loops, int[] pages, int changes)
    {
        await using var player = await Session.Offline();
        var book = Show<Book>("<Book maxPage='2' with='PageUIBase' pageCapacity='3'/>");
        var (counter, told) = (book.Node.Get<PageUIBase>()!, book.OnChangePage.ToLiveList());
        book.PageOverflowAction = loops ? PageOverflowAction.OtherSide : PageOverflowAction.Keep;
        counter.Setting.Low = counter.Setting.High =
            loops ? PageUIBase.ChangePageSetting.Type.Loop : PageUIBase.ChangePageSetting.Type.Limit;
        foreach (var (step, page) in pages.Index())
        {
            (step < 3 ? book.NextPage + (Action)counter.PageUp : book.PreviousPage + (Action)counter.PageDown)();
            Assert.Equal((page, page), (book.Page, counter.PastPage));
        }
        Assert.Equal(changes, told.Count);
    }
}
