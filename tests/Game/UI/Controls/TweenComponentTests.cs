using System.Numerics;
using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class TweenComponentTests
{
    const string Entering = "with='TweenFirst' offset='10 0' posMoveRel='0 -0.5' enableDoFade='true' durationAlpha='.5'";

    [Fact]
    public async Task An_entrance_is_unseen_until_it_starts_and_ends_at_rest()
    {
        await using var player = await Session.Offline();
        var tween = Show<TweenFirst>($"<Node {Entering} angleRot='90' ratioScale='2 2'/>");
        var (quad, group, ends) = ((Quadnode)tween.Transform, tween.Node.Get<CanvasGroup>()!, 0);
        tween.OnComplete = () => ends++;
        Assert.Equal(0, group.Alpha);
        Step(0.1f, 0.1f, 0.25f);
        Near(new(10, -375 * 0.75f), quad.AnchoredPosition);
        Assert.Equal((0.5f, TweenFirstState.start), (group.Alpha, tween.TweenFirstState));
        Step(1, 1);
        Near(new(10, 0), quad.AnchoredPosition);
        Assert.Equal((1, TweenFirstState.end, Vector3.One), (ends, tween.TweenFirstState, quad.LocalScale));
        Assert.Equal(0, Math.IEEERemainder(quad.LocalAngles.Z, 360), 0.01);

        tween.Restart();
        Step(0.1f, 0.1f, 0.25f);
        tween.Enabled = false;
        Near(new(10, 0), quad.AnchoredPosition);
        Assert.Equal((1, 1f), (ends, group.Alpha));
    }

    [Fact]
    public async Task An_exit_is_seen_fading_and_leaves_from_rest_however_often_it_is_restarted()
    {
        await using var player = await Session.Offline();
        var tween = Show<TweenFirst>($"<Node {Entering} isFadeIn='false'/>");
        Step(0.1f, 0.1f, 0.25f);
        Assert.Equal(0.5f, tween.Node.Get<CanvasGroup>()!.Alpha);
        tween.Restart();
        await player.Wait(2);
        Near(new(10, -375), ((Quadnode)tween.Transform).AnchoredPosition);
    }

    [Fact]
    public async Task Restarted_loops_replace_the_old_ones_and_rest_while_disabled()
    {
        await using var player = await Session.Offline();
        var tween = Show<TweenAlways>(
            "<Node with='TweenAlways' enableJump='true' endPosJump='40 0' enableScale='true' scalingRatio='2 2'/>");
        var quad = (Quadnode)tween.Transform;
        Step(0.1f, 0.1f, 0.5f);
        tween.RestartAnimation();
        Step(0.1f, 1.5f);
        tween.Enabled = false;
        Step(0.3f);
        Near(new(20, 0), quad.AnchoredPosition);
        Assert.Equal(new Vector3(1.5f, 1.5f, 1), quad.LocalScale);
    }

    [Theory]
    [InlineData("true", 0.9f)]
    [InlineData("false", 1)]
    public async Task A_usable_control_shrinks_while_it_is_held(string interactable, float scale)
    {
        await using var player = await Session.Offline();
        var button = Show($"<Button with='TweenScale' rectTransform='.' interactable='{interactable}'/>");
        Input.Feed(new(DeviceEventKind.PointerDown, Position: new(667, 375)));
        await player.Wait(0.3);
        Assert.Equal(scale, button.Transform.LocalScale.X, 0.001f);
        Input.Feed(new(DeviceEventKind.PointerUp, Position: new(667, 375)));
        await player.Wait(0.3);
        Assert.Equal(1, button.Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public async Task A_schedule_and_a_change_of_size_run_by_themselves()
    {
        await using var player = await Session.Offline();
        var node = Show("""
            <Node with="ActiveAnim TweenSizeDelta" changedSizeDelta="300 50">
              <targetObjects>
                <TargetObjects target="lamp"><Setting second=".5" active="false"/><Setting second="1"/></TargetObjects>
              </targetObjects>
              <Node name="lamp"/>
            </Node>
            """);
        Step(0.1f, 0.5f);
        Assert.False(node.Children[0].ActiveSelf);
        Near(new(200, 75), ((Quadnode)node.Transform).SizeDelta);
        node.Get<TweenSizeDelta>()!.Enabled = false;
        Near(new(300, 50), ((Quadnode)node.Transform).SizeDelta);
        Step(0.5f);
        Assert.True(node.Children[0].ActiveSelf);
    }
}
