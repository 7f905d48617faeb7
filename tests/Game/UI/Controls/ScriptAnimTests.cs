using System.Numerics;
using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class ScriptAnimTests
{
    [Theory]
    [InlineData("delay='.5'", new[] { .3f, .3f }, 10, "")]
    [InlineData("loop='false'", new[] { .5f, .75f, .5f }, 100, "Top Complete")]
    [InlineData("loop='false' timeScale='-1'", new[] { .25f }, 75, "")]
    [InlineData("loop='false' timeScale='-1'", new[] { 1f }, 0, "Bottom Complete")]
    [InlineData("", new[] { 2.5f }, 50, "Top Bottom")]
    [InlineData("", new[] { 1f, .25f }, 25, "Top Bottom")]
    [InlineData("loopType='pingPong'", new[] { 1f }, 100, "Top")]
    [InlineData("loopType='pingPong'", new[] { 1f, 1f }, 0, "Top Bottom next")]
    [InlineData("loopType='pingPong'", new[] { 1.25f, 1f }, 25, "Top Bottom next")]
    [InlineData("loopType='incremental'", new[] { 2.5f }, 250, "Top Bottom")]
    [InlineData("duration='0'", new[] { .1f, .1f }, 100, "Top Complete")]
    [InlineData("pattern='backIn'", new[] { .25f }, 0, "")]
    public async Task A_track_moves_and_tells_its_turns(string settings, float[] frames, float way, string timings)
    {
        await using var player = await Session.Offline();
        var anim = Show<ScriptAnimPosition>(
            $"<Node at='left' offset='20 30' with='ScriptAnimPosition'><data to='0 100' {settings}/></Node>");
        var told = new List<string>();
        anim.Timing.Subscribe(timing => told.Add($"{timing}"));
        anim.SetNextData(() => told.Add("next"));
        Step(frames);
        Near(new(20, 30 + way), anim.Data.Position);
        Assert.Equal(timings, string.Join(' ', told));
    }

    [Theory]
    [InlineData("true", 0.75)]
    [InlineData("false", 0.25)]
    public async Task Enabling_lets_a_loop_go_on_and_plays_any_other_track_anew(string loop, float scale)
    {
        await using var player = await Session.Offline();
        var anim = Show<ScriptAnimScale>($"<Node fill='0' with='ScriptAnimScale'><data from='0' loop='{loop}'/></Node>");
        Step(0.5f);
        anim.Enabled = false;
        Step(0.3f);
        anim.Enabled = true;
        Step(0.25f);
        Assert.Equal(new Vector3(scale, scale, 1), anim.Transform.LocalScale);
    }

    [Fact]
    public async Task A_named_set_plays_alone_and_can_be_played_again_when_it_ends()
    {
        await using var player = await Session.Offline();
        var multi = Show<ScriptAnimMulti>("""
            <Image with="ScriptAnimMulti">
              <tracks>
                <ScriptAnimAlphaData key="Enter" loop="false"/>
                <ScriptAnimRotateData key="Enter" loop="false" to="90" duration=".5"/>
                <ScriptAnimColorData key="Exit" loop="false" to="#000000"/>
              </tracks>
            </Image>
            """);
        var ends = 0;
        multi.Play("Enter", () => ends++);
        Step(0.5f);
        Assert.Equal((1, 0.5f, Color.White), (ends, multi.Node.Get<CanvasGroup>()!.Alpha, multi.Node.Get<Image>()!.Color));
        Assert.Equal(90, multi.Transform.LocalAngles.Z, 0.01f);
        multi.Complete("Enter");
        Assert.Equal((2, 1f), (ends, multi.Node.Get<CanvasGroup>()!.Alpha));

        multi.Play("Exit", () => multi.Play("Exit", () => ends = 10));
        Step(1, 1);
        Assert.Equal((10, Color.Black), (ends, multi.Node.Get<Image>()!.Color));
    }
}
