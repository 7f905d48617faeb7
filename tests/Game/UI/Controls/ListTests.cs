using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class ListTests
{
    const string Grid = """<List name="list" size="500 400" columns="0" padding="8" empty="なし"><Text size="100 80"/></List>""";

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(16)]
    [InlineData(23)]
    [InlineData(10_000)]
    public async Task Wherever_a_list_stands_every_item_in_view_has_its_cell(int count)
    {
        await using var player = await Session.Offline();
        var list = Show<CellList>(Grid);
        list.Show<Text>(count, static (cell, item) => cell.Value = $"{item}");
        var content = list.Content;
        var random = new Random(1);
        for (var i = 0; i < 200; i++)
        {
            var way = i % 10 == 0 ? random.NextSingle() * content.ViewSize : content.Quad.AnchoredPosition.Y + random.Next(-250, 250);
            way = i switch { 100 => content.ViewSize + 150, 101 => -150, _ => Math.Clamp(way, 0, content.ViewSize) };
            content.Quad.AnchoredPosition = new(0, way);
            content.LateUpdate();

            // Four cells of 116 to a row, rows of 96, all 8 from the edge.
            var cells = content.ItemList.Where(cell => cell.Node.ActiveSelf).ToDictionary(cell => int.Parse(cell.Node.Get<Text>()!.Value));
            Assert.All(cells, cell => Near(new(18 + cell.Key % 4 * 116, -8 - cell.Key / 4 * 96), cell.Value.AnchoredPosition));
            Assert.All(cells, cell => Assert.Equal(cell.Key, list.ItemOf(cell.Value.Node)));
            Assert.All(cells.Keys, item => Assert.InRange(item, 0, count - 1));
            var inView = Enumerable.Range(0, count).Where(item => item / 4 * 96 + 88 > way && item / 4 * 96 + 8 < way + 400);
            Assert.Empty(inView.Except(cells.Keys));
        }
        await player.Frames();
        Assert.Equal((count == 0, count > 16), (Find<Text>("noneText").IsActive, Find<ScrollBar>("verticalBar").IsActive));
    }

    [Fact]
    public async Task A_jump_fills_each_cell_once_and_a_larger_window_gets_more_cells()
    {
        await using var player = await Session.Offline();
        var list = Show<CellList>(Grid);
        var filled = new List<int>();
        list.Show<Text>(10_000, (_, item) => filled.Add(item));
        filled.Clear();
        list.Content.ScrollTo(8000);
        await player.Frames();
        Assert.Equal(Enumerable.Range(8000, 24), filled);

        ((Quadnode)list.Transform).Height = 600;
        await player.Frames();
        Assert.Equal(32, list.Content.ItemList.Count);
        Assert.InRange(list.Content.CurrentItemNo, 1995, 2000);
    }

    [Theory]
    [InlineData("center", -149, "")]
    [InlineData("center", -151, "3")]
    [InlineData("center", -900, "3 4 5")]
    [InlineData("center", 460, "-1 -2")]
    [InlineData("left", -299, "")]
    [InlineData("left", 1, "-1")]
    [InlineData("right", -1, "3")]
    public async Task An_endless_list_hands_on_cells_at_its_thresholds(string alignment, float way, string items)
    {
        await using var player = await Session.Offline();
        var scroll = Carousel(alignment);
        var told = new List<int>();
        scroll.OnItemPositionChange.Subscribe(change => told.Add(change.Item));
        scroll.Quad.AnchoredPosition = new(way, 0);
        await player.Frames();
        Assert.Equal(items, string.Join(' ', told));
    }

    [Theory]
    [InlineData(-140, 6, "", 0)]    // short and slow: back
    [InlineData(-140, 0.5, "", 1)]  // a flick
    [InlineData(-160, 6, "", 1)]
    [InlineData(160, 6, "", -1)]
    [InlineData(160, 6, "useEdgeRestrict='true'", 0)]
    [InlineData(-500, 1, "", 1)]
    [InlineData(-500, 1, "moveOnePage='false'", 2)]
    [InlineData(-140, 0.5, "moveOnePage='false' minMovePage='0'", 0)]
    public async Task A_drag_ends_on_a_whole_page(float distance, double seconds, string settings, int page)
    {
        await using var player = await Session.Offline();
        var snap = Show<SnapScroll>($"<Node fill='0'><Carousel name='pages' width='300' height='200' {settings}/></Node>");
        var changes = 0;
        snap.OnPageChanged += () => changes++;
        await player.Frames(2);
        await player.Drag("pages", distance, 0, seconds);
        await player.Wait(1);
        await player.Wheel("pages", 3);
        await player.Wait(1);
        Assert.Equal((page, 1), (snap.Page, changes));
        Near(new(-300 * page, 0), snap.Node.Get<ScrollView>()!.Content.AnchoredPosition);
    }

    [Fact]
    public async Task A_scroll_view_tells_once_that_it_was_taken_hold_of_and_once_that_it_rests()
    {
        await using var player = await Session.Offline();
        var scroll = Show<ScrollRectEx>("""
            <ScrollRectEx name="list" size="300 200"><Node name="content" at="top left" size="300 900"/></ScrollRectEx>
            """);
        var told = new List<string>();
        using var begin = scroll.OnBeginScrollAsObservable().Subscribe(_ => told.Add("held"));
        using var fix = scroll.OnFixScrollAsObservable().Subscribe(_ => told.Add("at rest"));
        await player.Drag("list", 0, -100);
        await player.Wait(8);
        Assert.Equal(["held", "at rest"], told);
    }

    static InfiniteScroll Carousel(string alignment)
    {
        var scroll = Show<InfiniteScroll>($"""
            <ScrollView size="300 200" limit="none">
              <InfiniteScroll name="content" fill="0" cellLayout="horizontal" alignment="{alignment}"
                              itemWidth="290" instantateItemCount="3">
                <Node each="1..3"/>
              </InfiniteScroll>
            </ScrollView>
            """);
        foreach (var cell in scroll.Node.Children)
            scroll.ItemList.AddLast((Quadnode)cell.Transform);
        scroll.StartScroll();
        scroll.Reposition();
        return scroll;
    }

    [Theory]
    [InlineData("horizontal", 1)]
    [InlineData("grid", 2)]
    public async Task A_list_that_runs_sideways_follows_the_finger_and_reaches_its_last_item(string layout, int rows)
    {
        await using var player = await Session.Offline();
        var list = Show<CellList>($"""
            <ScrollView name="list" size="500 200" vertical="false" with="CellList">
              <RectangleMask fill="0">
                <RestrictedScroll name="content" at="top left" size="* *" direction="horizontal" cellLayout="{layout}"
                                  spacing="10" padding="8" hasSpareLine="false"><Text size="100 80"/></RestrictedScroll>
              </RectangleMask>
            </ScrollView>
            """);
        list.Show<Text>(100, static (cell, item) => cell.Value = $"{item}");
        await player.Drag("list", right: -400, down: 0);
        await player.Wait(2);
        Assert.InRange(InView()[0], 3 * rows, 50);
        Assert.InRange(InView().Count, 4 * rows, 5 * rows);

        list.Content.ScrollTo(99);
        await player.Frames(2);
        Assert.Equal(Enumerable.Range(100 - 4 * rows, 4 * rows), InView());

        List<int> InView() => [.. list.Content.ItemList
            .Where(cell => cell.Node.ActiveSelf && cell.AnchoredPosition.X + list.Content.Quad.AnchoredPosition.X is >= 0 and < 500)
            .Select(cell => int.Parse(cell.Node.Get<Text>()!.Value)).Order()];
    }
}
