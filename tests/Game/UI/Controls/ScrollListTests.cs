using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class ScrollListTests
{
    sealed record Owned(int InventoryID) : IInventoryData
    {
        public bool IsInventory => true;

        public IDisposable SetLock(bool isLock) => Disposable.Empty;
    }

    sealed class OwnedCell : ListIcon<Owned>
    {
        protected override void AddDetailView(Owned data) { }
    }

    [Fact]
    public async Task A_unit_has_one_cell_and_no_unit_gets_a_new_one_each_time()
    {
        await using var player = await Session.Offline();
        var grid = Show<RestrictedScroll>("""
            <ScrollView size="350 300">
              <OwnedCell name="original"/>
              <RestrictedScroll name="content" at="top left" size="* *" direction="vertical" cellLayout="grid"
                                itemWidth="100" itemHeight="100"/>
            </ScrollView>
            """);
        var list = new ScrollList(new(Find<OwnedCell>("original").Node, grid.Node, grid));
        var cell = list.Add(new Owned(7));
        Assert.Same(cell, list.Add(new Owned(7)));
        Assert.NotSame(list.Add<Owned>(null), list.Add<Owned>(null));
        Assert.Null(list.Replace(new Owned(8)));
        list.Replace(cell.Node, new Owned(8));
        Assert.Same(cell, list.GetView(new Owned(8)));

        list.SetContentSize(30);
        list.OnStart();
        // Three to a row; the full tenth row is followed by room for another.
        Assert.Equal((3, 12, 20 + 11 * 110f), (grid.ItemList.Count, grid.InstantateItemCount, grid.Quad.Height));
    }
}
