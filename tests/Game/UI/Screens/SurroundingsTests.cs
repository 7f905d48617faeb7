using System.Numerics;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>What stands around the screens: the back key, the camera, popups and the dialogs' dimming.</summary>
public sealed class SurroundingsTests
{
    [Fact]
    public async Task The_back_key_goes_to_the_newest_claim_unless_it_is_stopped()
    {
        await using var player = await Session.Offline();
        var heard = "";
        BackButtonManager.RegisterBackAction(() => heard += "a");
        var b = BackButtonManager.RegisterBackAction(() => heard += "b");
        await player.Back();

        var (first, second) = (BackButtonManager.CreateStopBackKeyHandle(), BackButtonManager.CreateStopBackKeyHandle());
        first.Dispose();
        first.Dispose();
        await player.Back();
        second.Dispose();
        b.SetActive(false);
        await player.Back();
        b.Dispose();
        await player.Back();
        Assert.Equal("ba", heard);

        foreach (var root in Scenes.Active.Roots)
            root.Destroy();
        await player.Frames();
        await player.Back();
        Assert.Equal("ba", heard);
    }

    [Fact]
    public async Task The_interface_camera_is_the_main_one_only_where_the_scene_has_none()
    {
        await using var player = await Session.Offline();
        var own = UIManager.Instance.UICamera;
        var scene = new Scenode("camera") { Tag = Camera.MainTag }.Add<Camera>();
        await player.Frames(3);
        Assert.Equal((scene, true), (Camera.Main, own.IsOverlay));
        Assert.Equal([own], scene.Stack);

        scene.Node.DestroyNow();
        await player.Frames();
        Assert.Equal((own, false), (Camera.Main, own.IsOverlay));
    }

    [Fact]
    public async Task A_popup_comes_back_from_under_destroyed_ones_and_a_closing_one_answers_no_more()
    {
        await using var player = await Session.Offline();
        var (below, lost, top, answers, closings) = (CommonPopup.Create(), CommonPopup.Create(), CommonPopup.Create(), 0, 0);
        top.SetData("通信に失敗しました", "OK", () =>
        {
            answers++;
            PopupManager.CloseLatest(() => closings++);
        });
        foreach (var popup in new[] { below, lost, top })
            PopupManager.Open(popup);
        lost.Node.DestroyNow();
        await player.Wait(0.3);
        Assert.False(below.Node.ActiveSelf);

        await Task.WhenAll(player.Tap("btnPositive"), player.Tap("btnPositive"));
        await player.Wait(0.3);
        Assert.Equal((1, 1, 1), (answers, closings, PopupManager.StackCount.CurrentValue));
        Assert.Equal((true, false), (below.Node.ActiveSelf, top.Node.ActiveSelf));
    }

    [Fact]
    public async Task Dimming_that_is_opened_again_while_it_fades_stays()
    {
        await using var player = await Session.Offline();
        var (canvas, taps) = (UIManager.Instance.GetDialogCanvas(), 0);
        UIManager.Instance.SetActiveDialogCanvas(true);
        canvas.SetBGClickCallback = () => taps++;
        canvas.OpenBackImage(immediately: false);
        canvas.CloseBackImage();
        canvas.OpenBackImage(immediately: true);
        await player.Wait(0.4);
        await player.TapAt(20, 20);
        Assert.Equal((1, 1f), (taps, canvas.Node.FindBelow("backImage")!.Get<Graphic>()!.Color.A));
    }

    [Fact]
    public async Task A_press_sparkles_where_it_was_and_takes_the_last_sparkle_away()
    {
        await using var player = await Session.Offline();
        var root = UIManager.Instance.Node;
        await player.TapAt(100, 100);
        await player.WaitFor(() => root.Below<ParticleEffect>() is not null, "the first effect");
        var first = root.Below<ParticleEffect>();
        await player.TapAt(1000, 200);
        Assert.True(first.IsGone());

        await player.WaitFor(() => root.Below<ParticleEffect>() is not null, "the second effect");
        var position = UIManager.Instance.UICamera.WorldToScreen(root.Below<ParticleEffect>()!.Transform.Position);
        Assert.Equal((1000, 550), (MathF.Round(position.X), MathF.Round(position.Y)));
    }

    [Theory]
    [InlineData("clockwise", -100)]
    [InlineData("antiClockwise", 100)]
    public async Task A_ring_spreads_its_children_in_its_own_direction(string order, float secondY)
    {
        await using var player = await Session.Offline();
        var ring = Snippet
            .Read($"""<RotateLayoutGroup size="200" eulerAngle="0" orderRule="{order}"><Node each="1..4"/></RotateLayoutGroup>""")
            .Instantiate(UIManager.Instance.GetHeaderTransform().Node);
        await player.Frames();
        Assert.Equal([(100, 0), (0, secondY), (-100, 0), (0, -secondY)],
            ring.Children.Select(child => Vector2.Round(((Quadnode)child.Transform).AnchoredPosition)).Select(position => (position.X, position.Y)));
        Assert.Equal([0, 90, 180, 270], ring.Children.Select(child => child.Get<RotateLayoutElement>()!.EulerAngle));
    }

    [Fact]
    public void Scene_arguments_are_read_by_their_kind()
    {
        var data = new Dictionary<string, object?> { ["StrengthenState"] = 2, ["profile_tab"] = 4 };
        data.AddPvPMock();
        data.AddDatingTab(DateTabMean.RankUpEvent2to3);
        Assert.Equal((true, true, false), (data.IsPvPQuest(), data.IsPvPMock(), data.IsMainQuest()));
        Assert.Equal(StrengthenState.List, data.GetStrengthenState(StrengthenState.List));
        Assert.Equal((HeroineProfileUtility.ContentsType.Voice, DateTabMean.RankUpEvent2to3), (data.GetProfileTab(), data.GetDatingTab()));
        Assert.Equal(0, SendParameter.BattleResult(null));
    }
}
