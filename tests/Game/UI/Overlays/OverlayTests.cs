using Nerith.UI;
using MissionData = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.Game.Tests.Overlays;

public sealed class OverlayTests
{
    readonly List<string> seen = [];

    [Fact]
    public async Task A_fade_that_is_turned_back_lets_both_who_wait_go_on()
    {
        await using var player = await Session.Offline();
        Fade.Instance.FadeIn().Subscribe(_ => seen.Add("in"));
        await player.Wait(0.2);
        var clearing = Fade.Instance.FadeOut();
        await player.Wait(1);
        clearing.Subscribe(_ => seen.Add("out"));
        Assert.Equal(["in", "out"], seen);
        Assert.Equal(0, Fade.Instance.Node.Below<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public async Task A_toast_takes_the_place_of_the_last_and_ends_by_itself()
    {
        await using var player = await Session.Offline();
        UIManager.CreateToast("ひとつめ", action: () => seen.Add("first"));
        await player.Wait(2);
        UIManager.CreateToast("ふたつめ", action: () => seen.Add("second"));
        await player.Wait(2);
        Assert.Empty(seen);
        await player.WaitUntilGone("toastText");
        await player.Wait(0.2);
        Assert.Equal(["second"], seen);
    }

    [Fact]
    public async Task The_touch_guard_keeps_taps_even_from_dialogs()
    {
        await using var player = await Session.Offline();
        Dialog.Instance.AddConfirmDialog("確認", "お知らせです。").Subscribe(_ => seen.Add("answered"));
        foreach (var (guard, answers) in new (Action, int)[] { (TouchGuard.Show, 0), (TouchGuard.Hide, 1) })
        {
            guard();
            await player.Wait(0.5);
            await player.TapAt(40, 400);
            await player.Wait(0.5);
            Assert.Equal(answers, seen.Count);
        }
    }

    [Fact]
    public async Task Cleared_missions_are_told_in_order_and_later_ones_join_the_end()
    {
        await using var player = await Session.LoggedIn();
        UIManager.Instance.BackGround.Node.ActiveSelf = true;
        var id = MasterData.GetMMissionAll().FirstOrDefault()?.Id ?? 0;
        MissionData Mission(int value, int isClear = 1) => new() { MissionId = id, Value = value, IsClear = isClear };
        Achievement.Instance.AddMission([Mission(9, isClear: 0)]);
        Assert.False(Achievement.IsShown);

        Achievement.Instance.AddMission([Mission(1), Mission(9, isClear: 0), Mission(2)]);
        UIManager.CreateToast("編成を保存しました");
        await player.Wait(0.7);
        await player.Picture("loading/mission-clear");
        Achievement.Instance.AddMission([Mission(3)]);
        var progress = Achievement.Instance.Node.FindBelow("missionPerText")!.Get<Text>()!;
        await player.WaitFor(() =>
        {
            seen.Add(progress.Value.Split(" / ")[0]);
            return !Achievement.IsShown;
        }, "the popups to end");
        Assert.Equal(["1", "2", "3"], seen.Distinct());
    }

    [Fact]
    public async Task Cleared_missions_are_told_under_dialogs_and_told_again_when_loading_cuts_them_short()
    {
        await using var player = await Session.LoggedIn();
        var id = MasterData.GetMMissionAll().FirstOrDefault()?.Id ?? 0;
        using var dialog = Dialog.Instance.AddConfirmDialog("確認", "お知らせです。").Subscribe();
        await player.Wait(0.5);
        Achievement.Instance.AddMission([new() { MissionId = id, Value = 1, IsClear = 1 }]);
        await player.WaitFor(static () => Achievement.IsShown, "the news");
        Loading.Instance.Show(LoadingType.Tips);
        await player.WaitFor(static () => !Achievement.IsShown, "the news to give way");
        Achievement.Instance.AddMission([new() { MissionId = id, Value = 2, IsClear = 1 }]);
        await player.Wait(1);
        Assert.False(Achievement.IsShown);
        Loading.Instance.Hide(LoadingType.Tips);
        await player.WaitFor(static () => Achievement.IsShown, "the news to come back");
        var progress = Achievement.Instance.Node.FindBelow("missionPerText")!.Get<Text>()!;
        await player.WaitFor(() =>
        {
            seen.Add(progress.Value.Split(" / ")[0]);
            return !Achievement.IsShown;
        }, "the popups to end");
        Assert.Equal(["1", "2"], seen.Distinct());
    }

    [Fact]
    public async Task Cleared_missions_wait_until_a_story_is_over()
    {
        await using var player = await Story.Play("TALK ||||いちばんめのせりふ");
        Achievement.Instance.AddMission([new() { MissionId = MasterData.GetMMissionAll()[0].Id, Value = 1, IsClear = 1 }]);
        await player.Wait(3);
        Assert.False(Achievement.IsShown);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForHome();
        await player.WaitFor(static () => Achievement.IsShown, "the news");
    }
}
