using Nerith.UI;

namespace Nerith.Game.Tests.Overlays;

public sealed class LoadingTests
{
    static void FinishTutorial() => GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.FinishTutorial, 1);

    static string ScreensUp() => string.Join(' ', Loading.Instance.Node.AllBelow<LoadingScreen>().Select(screen => screen.Node.Name));

    static string TextOf(string screen, string label) => Loading.Instance.Node.FindBelow(screen)!.FindBelow(label)!.Get<Text>()!.Value;

    [Theory]
    [InlineData("+Tips +Connecting", "movie mini")]
    [InlineData("+Tips +Connecting -Connecting", "movie")]
    [InlineData("+Tips +Loading -Tips", "mini")]
    [InlineData("+Connecting +Connecting -Fake", "")]   // nothing is counted
    [InlineData("+LuxuryTips", "movie tips")]
    [InlineData("+LuxuryTips -Movie", "")]
    [InlineData("+Curtain -Connecting", "")]   // the curtain alone keeps nothing up
    [InlineData("+Curtain -Connecting +Fake", "curtain mini")]
    [InlineData("+Curtain +Tips +Fake -Scenario", "")]
    [InlineData("!Tips +Connecting -Connecting", "")]   // what has ended under a cover is gone with it
    [InlineData("!Tips +Curtain +Connecting -None", "")]
    [InlineData("!Tips +Connecting", "mini")]
    public async Task Each_type_shows_and_hides_its_own_screens(string steps, string up)
    {
        await using var player = await Session.Offline();
        FinishTutorial();
        IDisposable? cover = null;
        foreach (var step in steps.Split(' '))
        {
            var type = Enum.Parse<LoadingType>(step[1..]);
            if (step[0] == '!')
                cover = Loading.Instance.ForceShow(type);
            else
                (step[0] == '+' ? (Action<LoadingType>)Loading.Instance.Show : Loading.Instance.Hide)(type);
        }
        cover?.Dispose();
        Assert.Equal((up, up != ""), (ScreensUp(), Loading.IsShown));
    }

    [Fact]
    public async Task A_forced_screen_stays_and_keeps_the_back_key_until_its_handle_goes()
    {
        await using var player = await Session.Offline();
        var backs = 0;
        var forced = Loading.Instance.ForceShow(LoadingType.LuxuryTips);
        BackButtonManager.RegisterBackAction(() => backs++);
        Loading.Instance.Hide();
        await player.Back();
        Assert.Equal(("tutorial", 0), (ScreensUp(), backs));
        await player.Picture("loading/tutorial");
        forced.Dispose();
        await player.Back();
        Assert.Equal((false, 1), (Loading.IsShown, backs));
    }

    [Fact]
    public async Task An_illustration_comes_back_after_a_short_break_and_another_after_a_long_one()
    {
        await using var player = await Session.Offline();
        FinishTutorial();
        var titles = new List<string>();
        foreach (var pause in new[] { 0.5, 1.5, 0 })
        {
            Loading.Instance.Show(LoadingType.LuxuryTips);
            titles.Add(TextOf("illust", "title"));
            await player.Wait(0.5);
            await player.Picture("loading/illustration");
            Loading.Instance.Hide();
            await player.Wait(pause);
        }
        Assert.Equal(titles[0], titles[1]);
        Assert.NotEqual(titles[1], titles[2]);
    }

    [Fact]
    public async Task The_label_follows_the_progress_and_never_runs_backwards()
    {
        await using var player = await Session.Offline();
        FinishTutorial();
        Loading.Instance.Show(LoadingType.Tips);
        Expect((3, 0, "0.00%"), (5, 8, "62.50%"), (1, 6, "62.50%"));
        // The next scene's manager shows what is up already.
        Loading.Instance.Show(LoadingType.Tips);
        Expect((2, 8, "62.50%"), (9, 8, "100.00%"));
        Loading.Instance.Hide();
        Loading.Instance.Show(LoadingType.Tips);
        Expect((5, 8, "62.50%"));
        await player.Wait(0.5);
        await player.Picture("loading/tips");

        static void Expect(params (int Current, int Total, string Text)[] steps)
        {
            foreach (var (current, total, text) in steps)
            {
                Loading.Instance.SetLoadProgress(current, total);
                Assert.Equal(text, TextOf("movie", "progress"));
            }
        }
    }

    [Fact]
    public async Task The_fake_sign_shows_late_and_the_real_one_guards_at_once()
    {
        await using var player = await Session.Offline();
        UIManager.Instance.BackGround.Node.ActiveSelf = true;
        var sign = Loading.Instance.Node.FindBelow("mini")!;
        (float, bool) Look() => (sign.Get<CanvasGroup>()!.Alpha, sign.FindBelow("touchGuard")!.ActiveSelf);
        Loading.Instance.Show(LoadingType.Fake);
        await player.Wait(0.8);
        Assert.Equal((0, false), Look());
        await player.Wait(0.4);
        Assert.Equal((1, false), Look());
        Loading.Instance.Show(LoadingType.Connecting);
        Assert.Equal((1, true), Look());
        UIManager.CreateToast("スタミナが不足しています", ToastComponent.Type.Warning);
        await player.Wait(0.5);
        await player.Picture("loading/connecting");
    }

    [Fact]
    public async Task The_curtain_signals_when_it_is_closed_and_when_it_is_open()
    {
        await using var player = await Session.Offline();
        await player.WaitFor(Loading.Instance.CloseCurtain(), "the curtain to close");
        await player.Picture("loading/curtain");
        await player.WaitFor("left");
        await player.WaitFor(Loading.Instance.OpenCurtain(), "the curtain to open");
        await player.WaitUntilGone("left");
    }

    [Fact]
    public async Task A_dialog_that_waits_for_the_loading_screen_is_neither_seen_nor_answered_under_it()
    {
        await using var player = await Session.Offline();
        var answers = new List<bool>();
        Loading.Instance.Show(LoadingType.Connecting);
        Dialog.Instance.AddOpenLimitedShopDialog("", "開店しました。", "", "").Subscribe(answers.Add);
        await player.Wait(1);
        await player.Back();
        await player.WaitUntilGone("btnOk");
        Loading.Instance.Hide();
        await player.Tap("btnOk");
        await player.Wait(0.5);
        Assert.Equal([true], answers);
    }

    [Theory]
    [InlineData(LoadingScenarioType.Main, 1, "chapterNoText", "01")]
    [InlineData(LoadingScenarioType.Chara, 0, "episodeNo", "03")]
    [InlineData(LoadingScenarioType.Dating, 1, "dateSpotLv", "01")]
    [InlineData(LoadingScenarioType.Gacha, 171, "cardNoText", "171")]
    [InlineData(LoadingScenarioType.Event, 0, "episodeNoText", "03")]
    public async Task A_title_card_stays_until_its_entrance_is_over(LoadingScenarioType type, int picture, string label, string number)
    {
        await using var player = await Session.LoggedIn();
        var outing = MasterData.GetMDatingAll().First(row => row.HeroineId == 2);
        Loading.Instance.ShowScenario(new()
        {
            Type = type, Chapter = type == LoadingScenarioType.Main ? "CASE1.霧の谷に灯る光" : "星降る夜の灯籠祭", Episode = "湖畔で交わした約束",
            EpisodeNo = 3, CharacterID = 2, BGID = picture, DateID = outing.Id,
            ScenarioID = type == LoadingScenarioType.Dating
                ? MasterDataUtil.CommaSeparatedStringToIntArray(outing.RankupScenarioId)[0]
                : MasterData.GetMHeroineScenario(int.Parse(MasterData.GetMCard(171)!.HeroineStoryId1))!.ScenarioNo
        });
        Loading.Instance.Hide();
        Assert.False(Loading.Instance.HideScenario(waitAnim: true));
        await player.WaitFor("nowLoading");
        await player.Wait(2);
        await player.Picture($"loading/card-{type}");
        Assert.Equal(number, TextOf("scenario", label));
        Assert.True(Loading.Instance.HideScenario(waitAnim: true));
        Assert.False(Loading.IsShown);

        // The card must be gone when the service is shown for something else.
        await player.Wait(0.5);
        Assert.Null(Loading.Instance.Node.Below<LoadingScenarioViewBase>(inactive: true));
    }

    [Theory]
    [InlineData("CASE3.霧の谷", 3, "霧の谷")]
    [InlineData("CASE3.霧の谷.前編", 3, "霧の谷")]
    [InlineData("CASEX.霧の谷", 0, "霧の谷")]
    [InlineData("CASE3", 6, "CASE3")]
    [InlineData("第六章.霧の谷", 6, "第六章　霧の谷")]
    public void A_chapter_takes_its_number_from_its_title_or_its_id(string chapter, int number, string title) =>
        Assert.Equal((number, title), LoadingScenarioViewMain.ReadChapter(chapter, chapterId: 7));
}
