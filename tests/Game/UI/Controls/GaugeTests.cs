using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class GaugeTests
{
    [Theory]
    [InlineData(0.2f, 0.7f, true, 0, false, 0.5)]
    [InlineData(0.5f, 0.3f, true, 2, false, 0.6)]
    [InlineData(0.5f, 1, true, 2, true, 0.75)]
    [InlineData(0, 1, true, 160, true, 1.05)]    // several levels a frame
    [InlineData(0.8f, 0, false, 1, false, 0.9)]
    [InlineData(0.4f, 0.4f, true, 0, false, 0)]
    public async Task A_run_tells_each_level_and_its_progress_only_rises(
        float start, float end, bool rises, int levels, bool isMax, double seconds)
    {
        await using var player = await Session.Offline();
        var gauge = Show<AnimationSliderEx>("<Gauge/>");
        var told = gauge.SetUpdateValue(start, end, 1, rises, levels, isMax).ToLiveList();
        gauge.StartAnimation();
        var progress = new List<float>();
        while (!told.IsCompleted && progress.Count < 200)
        {
            Step(0.01f);
            progress.Add(gauge.Progress);
        }
        Assert.Equal((levels, end, 1f), (told.Count, gauge.Value, progress[^1]));
        Assert.Equal(seconds, progress.Count / 100.0, 0.04);
        Assert.Equal(progress.Order(), progress);
        Assert.True(seconds == 0 || progress[0] is > 0 and < 0.05f);
        Assert.Equal(end > 0, gauge.Fill!.Node.ActiveSelf);
        Assert.False(gauge.Skip());
    }

    [Fact]
    public async Task The_trail_of_a_loss_waits_for_the_bar_and_then_follows()
    {
        await using var player = await Session.Offline();
        var gauge = Show<AnimationSliderEx>("<Gauge/>");
        var trail = Find<Quadnode>("retentionFill");
        gauge.SetUpdateValue(0.9f, 0.6f, 1, false, 0, false);
        gauge.StartRetentionAnimation(0.5f);
        Step(0.2f, 0.2f);
        Near(new(0.6f, 0.9f), new(gauge.Value, trail.AnchorMax.X));
        Step(0.25f);
        Assert.Equal(0.75f, trail.AnchorMax.X, 0.001f);
        Assert.True(gauge.Skip());
        Assert.Equal(0.6f, trail.AnchorMax.X);
    }

    [Theory]
    [InlineData("none", 0.3f)]
    [InlineData("hold", 1)]
    public async Task A_led_bar_wraps_or_holds_and_counts_full_bars(string mode, float end)
    {
        await using var player = await Session.Offline();
        var gauge = Show<SliderGauge>($"<Gauge with='SliderGauge' wrapMode='{mode}'/>");
        gauge.ChangeGauge(0, 0, false);
        Assert.Equal(0, gauge.GetGaugeValue);
        var (bars, ends) = (new List<float>(), 0);
        gauge.ChangeGauge(0.5f, false).SetOnUpdate(bars.Add).SetOnComplete(() => ends++).ChangeGauge(2.3f, true);
        await player.Wait(1.1);
        Assert.Equal([0, 1, 2], bars.Distinct());
        Assert.Equal(end, gauge.GetGaugeValue, 0.001f);
        Assert.Equal(1, ends);
    }

    [Fact]
    public async Task Experience_takes_a_lap_for_each_level()
    {
        await using var player = await Session.LoggedIn();
        var gauge = Show<AnimationSliderEx>("<Gauge/>");
        var (type, exp) = (eExpType.Character, 1);
        while (MasterData.GetLevel(exp, type, 1) < 3)
            exp++;
        var told = gauge.SetUpdateValue(0, exp + 1, type, rare: 1, time: 1, isMax: false).ToLiveList();
        gauge.StartAnimation();
        await player.WaitFor(() => told.IsCompleted, "the run");
        Assert.Equal((2, MasterData.GetExpRate(exp + 1, type, 1)), (told.Count, gauge.Value));
    }
}
