using Nerith.Home;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.Game.Tests.Home.AtHome;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.Home;

/// <summary>The ways from the home into the other features, and back.</summary>
public sealed class HomeWayTests
{
    static UIView? Front => MainCanvas.Instance.CurrentView;

    [Fact]
    public async Task Tiles_banners_and_campaigns_lead_to_their_screens_and_the_way_back_leads_to_a_living_terrace()
    {
        await using var player = await Session.AtHome(Taught);
        SkipTutorials();
        foreach (var (tile, screen) in new[]
        {
            ("mission", "MissionView"), ("beginnerMission", "LimitedMissionView"), ("limitedMission", "LimitedMissionView"),
            ("present", "PresentboxView"), ("news", "NoticeView"), ("battlePass", "BattlePassView")
        })
        {
            await player.Tap($"{tile}Button");
            await Arrive(player, screen);
            await player.Back();
            await Arrive(player, nameof(HomeTopView));
        }

        await TapBanner(player, 7);
        await Arrive(player, nameof(QuestPortalView));
        await GoHome(player);
        await TapBanner(player, 9);
        await player.WaitFor("drawTen");
        await player.Read("PICK UP");
        await GoHome(player, "backButton");

        var sale = new Api.DataCampaign.Campaign { Id = 1, ImageName = "event_9.png", Type = (int)CampaignType.Shop, Value = -3 };
        MainCanvas.AddHomeCampaignView([sale]);
        await player.Wait(1);
        await player.Picture("home/campaign-alone");
        Assert.DoesNotContain(Front!.Node.Below<PageDots>()!.Node.Children, static dot => dot.ActiveSelf);
        await player.Tap("campaignImageButton");
        await Arrive(player, nameof(ShopListView));
        Assert.Equal(ShopListView.ShopTabType.DailyEther, ((ShopListView)Front!).CurrentTabType);
        await GoHome(player);

        Dictionary<string, object?> toShop = [];
        toShop.AddSubView(HomeManager.RestoreView.Shop);
        var former = Manager;
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main, toShop);
        await player.WaitFor(() => !former.IsAlive, "the home to load anew");
        await Arrive(player, nameof(ShopListView));
        await GoHome(player);

        // An event begins with its first scene.
        await TapBanner(player, 2);
        await player.WaitForScene("ADVScenario");
        Assert.Equal(201, ResumeSettings.Instance.WorldMapEpisodeID.Value);
    }

    [Fact]
    public async Task The_boost_is_bought_from_its_button_which_then_counts_it_down()
    {
        await using var player = await Session.AtHome(static account => account.User.PaidCrystal = 500);
        await player.Read("未購入");
        var earned = LocalUser.Instance.ReceiveBeginnerMissionCount.CurrentValue;
        await player.Tap("nurtureButton");
        await player.Tap("btnShop");
        await player.Confirm("個数選択");
        await player.Read("しました！");
        await Arrive(player, nameof(ShopListView));
        await player.Back();
        await Arrive(player, nameof(HomeTopView));
        Assert.Contains(player.Texts(), static text => text is "あと29日" or "あと30日");
        // The purchase has cleared a mission, which the home's tile tells without asking the server.
        Assert.Equal($"{earned + 1}", Front!.Node.FindBelow("beginnerMissionBadge")!.Below<Text>()?.Value);
        await player.TapHeroine(0);
        Assert.Equal(Cast[0], Heroines.FocusedCharaId);
        var home = (await player.WaitFor(Networking.API.MyHomeGet())).Response;
        Assert.Equal((home.ReceiveBeginnerMissionCount, home.ReceiveMissionCount, home.ReceiveLimitedMissionCount),
            (LocalUser.Instance.ReceiveBeginnerMissionCount.CurrentValue, LocalUser.Instance.ReceiveMissionCount.CurrentValue,
                LocalUser.Instance.ReceiveLimitedMissionCount.CurrentValue));
    }

    [Fact]
    public async Task Two_characters_of_one_heroine_stay_apart_and_a_change_of_the_stage_is_hidden()
    {
        const int Finery = 49;
        await using var player = await Session.AtHome(static account => account.Give(eRewardTypes.Character, Finery, 1));
        await player.WaitFor(Networking.API.HeroineCostume(Finery));
        await player.Become(static account => account.Decks[1, 1]!.CharacterId = Finery);
        await player.ComeHome();
        Assert.Equal([1, Finery], Cast.Take(2));

        await player.TapHeroine(0);
        var former = Locator;
        var change = Routine.Start(Manager.LoadStage(Cast[2], isChange: true));
        await player.WaitFor(static () => Loading.IsShown, "the loading screen");
        await player.WaitFor(() => change.IsDone && !Loading.IsShown, "the new stage");
        await player.Wait(0.5);
        Assert.Equal((false, Cast[2]), (former.IsAlive, Manager.CharacterData!.Character_ID));
        await player.TapHeroine(1);
        Assert.Equal(Finery, Heroines.FocusedCharaId);
    }

    [Fact]
    public async Task Rewards_that_wait_are_shown_and_then_the_warning_of_the_server_once_after_the_title()
    {
        await using var player = await Session.AtHome(Taught);
        new Wiretap(player).Answer("api/myhome/get", static () => new Api.Myhome.ResponseGet { WarningText = "名前を変更してください" });
        HomeManager.FromTitle = true;
        LocalUser.Instance.SetQuestRewards([new() { RewardType = (int)eRewardTypes.Money, Quantity = 100 }]);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await Arrive(player, nameof(RewardGetView));
        Front!.Close();
        await player.Confirm("名前を変更してください");
        await player.WaitForHome();

        await player.ComeHome();
        Assert.True(Manager.IsReady);
        Assert.IsType<HomeTopView>(Front);
    }

    [Fact]
    public async Task Payments_are_not_checked_behind_a_question()
    {
        await using var player = await Session.AtHome(Taught);
        var wire = new Wiretap(player);
        int Checks() => wire.Sent<Api.Paxora.RequestCheckTransaction>("api/paxora/check_transaction").Count;
        var former = Manager;
        Dialog.Instance.AddConfirmDialog("", "再ログインが必要です").Subscribe();
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitFor(() => !former.IsAlive, "the home to load anew");
        await Arrive(player, nameof(HomeTopView));
        await player.Wait(3);
        Assert.Equal(0, Checks());
        await player.Confirm("再ログインが必要です");
        await player.WaitFor(() => Checks() == 1, "the check");
    }

    static void Taught(Server.Player account) => account.User.TutorialFlags = -1;

    static void SkipTutorials()
    {
        foreach (var tutorial in Enum.GetValues<TutorialFlag.Local_Flag>().Where(static flag => flag >= 0))
            TutorialFlag.Instance.SaveFlag(tutorial);
    }

    /// <summary>Beside the season, only this event runs, so that its banner is in front.</summary>
    static Task TapBanner(TestPlayer player, int eventId)
    {
        LocalUser.Instance.UpdateEventList([1, eventId]);
        MainCanvas.Instance.DeleteAllView();
        MainCanvas.AddHomeTopView();
        return player.Tap($"Banner{eventId}");
    }

    static Task Arrive(TestPlayer player, string screen) => player.WaitFor(() =>
        Front is { IsAnimation: false } front && front.GetType().Name == screen && !Loading.IsShown, screen);

    static async Task GoHome(TestPlayer player, string button = "homeToggle")
    {
        await player.Tap(button);
        await Arrive(player, nameof(HomeTopView));
        await player.WaitForHome();
        await player.TapHeroine(0);
        Assert.Equal(Cast[0], Heroines.FocusedCharaId);
        await player.TapSky();
    }
}
