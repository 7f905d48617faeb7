using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

/// <summary>The small components that only templates use.</summary>
public sealed class LayoutHelperTests
{
    [Theory]
    [InlineData(1.1f, false, "objOff")]
    [InlineData(1.25f, false, "objOn")]
    [InlineData(0.7f, true, "objOff objOn")]
    public async Task A_press_that_scales_far_enough_swaps_two_faces(float scale, bool both, string shown)
    {
        await using var player = await Session.Offline();
        var pair = Show<UI.Pairs.UISwitcher>(
            $"<Node with='Nerith.UI.Pairs.UISwitcher' scale='{scale}'><Node each='objOff, objOn' name='{{each}}'/></Node>");
        pair.State = both;
        await player.Frames();
        Assert.Equal(shown, string.Join(' ', pair.Node.Children.Where(face => face.ActiveSelf).Select(face => face.Name)));
    }

    [Fact]
    public async Task A_grid_tells_when_it_outgrows_its_window_and_slides_aside_as_a_whole()
    {
        await using var player = await Session.Offline();
        var setting = Show<ScrollContentPivotSetting>("""
            <ScrollView size="300 200" with="ScrollContentPivotSetting ContentSlider" pivotValue=".5 .5" distance="120">
              <RectangleMask fill="0">
                <GridLayout name="content" at="top" size="300 170" cellSize="300 80" spacing="0 10"><Node each="1..2"/></GridLayout>
              </RectangleMask>
            </ScrollView>
            """);
        await player.Frames();
        Assert.False(setting.IsContentHeightGreaterViewportHeight());
        var content = (Quadnode)setting.Node.FindBelow("content")!.Transform;
        setting.SetPivotValue();
        Near(new(0.5f, 0.5f), content.Pivot);
        content.Node.Children[0].Clone();
        Assert.True(setting.IsContentHeightGreaterViewportHeight());
        setting.SetDefaultPivotValue();
        Near(new(0.5f, 1), content.Pivot);

        setting.Node.Get<ContentSlider>()!.Slide(isToLeft: true);
        await player.Wait(1.1);
        Near(new(-120, 0), ((Quadnode)setting.Transform).AnchoredPosition);
    }
}
