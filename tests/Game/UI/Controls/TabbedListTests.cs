using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class TabbedListTests
{
    sealed class TabbedListUnderTest : ToggleGroupListView
    {
        public List<int> Prepared { get; } = [];

        public IReadOnlyList<Scenode> Rows => detailList;

        protected override void Preparation(int tabType)
        {
            Prepared.Add(tabType);
            base.Preparation(tabType);
        }

        protected override void CreateDetail(int aIndex, Transform transform)
        {
            var row = defaultDetailButton!.Instantiate(transform.Node);
            row.ActiveSelf = true;
            AddToDetailList(row);
        }
    }

    [Theory]
    [InlineData("true", "1 2 0")]
    [InlineData("false", "0 2 0")]
    public async Task Only_another_tab_builds_the_list_anew(string startsOnSecond, string prepared)
    {
        await using var player = await Session.Offline();
        var view = Show<TabbedListUnderTest>($"""
            <TabbedListUnderTest fill="0">
              <Tabs name="toggleGroupEx" at="top">
                <Tab name="UI_parts_missionTab1"/><Tab name="UI_parts_missionTab2" isOn="{startsOnSecond}"/><Tab name="UI_TGL_TABnormal"/>
              </Tabs>
              <ScrollView name="scrollRect" size="600 400">
                <VerticalLayout name="content" at="top" spacing="8"><Button size="600 120" active="false"/></VerticalLayout>
              </ScrollView>
            </TabbedListUnderTest>
            """);
        view.OnAwake();
        view.Open();
        await player.Wait(1);
        await player.Tap("UI_TGL_TABnormal");
        await player.Tap("UI_TGL_TABnormal");
        await player.Tap("UI_parts_missionTab1");

        var content = Find<Quadnode>("content");
        Assert.Equal(prepared, string.Join(' ', view.Prepared));
        Assert.Equal(content.Node.Children.Skip(1), view.Rows);
        Assert.Equal((10, 1280f), (view.Rows.Count, content.Height));
        Assert.Equal(4, view.FindIndexFromDataList(view.Rows[4].Get<ButtonEx>()!));
    }
}
