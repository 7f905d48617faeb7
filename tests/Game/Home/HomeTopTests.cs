using Nerith.Home;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Game.Tests.Home.AtHome;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Home;

public sealed class HomeTopTests
{
    static HomeTopView Top => (HomeTopView)MainCanvas.Instance.GetBottomContentView()!;

    static HomeBannerController Strip(string name) => Top.Node.FindBelow(name)!.Get<HomeBannerController>()!;

    static void Veteran(Server.Player account)
    {
        var user = account.User;
        (user.Name, user.Level, user.Tier) = ("ながいなまえのたびびと", 56, 24);
        user.Exp = account.Realm.Master.Rows<Master.MasterData2.Types.MGrowthExp>()
            .First(static row => row is { Type: 1, Level: 57 }).Exp - 240;
        user.BattleLimitAt = user.AccelerationLimitAt = account.Realm.Now + 12 * GameDefine.SECOND_OF_DAY + 60;
        user.TutorialFlags |= BitOf(eTutorialIds.DUNGEON_QUEST_PREPARATION_10) | BitOf(eTutorialIds.FRIEND_ASSIST_12);
        account.HaveReachedEvents();
    }

    [Fact]
    public async Task The_top_screen_tells_how_the_player_stands_and_every_button_answers()
    {
        await using var player = await Session.AtHome(Veteran);
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.BATTLE_PASS);
        LocalUser.Instance.UpdateHomeBadge(beginnerMissions: 2, missions: 12, gachaNews: 1, presents: 5);
        Top.BeginnerMissionButton.Node.ActiveSelf = true;
        Top.SetRankingOrder(12);
        Top.ReturnUpdate();
        Heroines.Greet();
        await player.Wait(1);
        Assert.Superset(new HashSet<string> { "56", "240", "SEASON 15", "パスLv. 24", "GOLD", "あと12日", "12位", "リーゼ" },
            player.Texts().ToHashSet());
        await player.Picture("home/top");
        Assert.Empty(Legibility.Faults());
        await player.Hold("playerLevelButton");
        await player.Read("累計経験値");

        foreach (var button in "mission present news beginnerMission limitedMission ranking battlePass homeSetting displaySwitch".Split(' '))
        {
            UIManager.DestroyToast();
            await player.Tap($"{button}Button");
            await player.WaitFor(static () =>
                MainCanvas.Instance.CurrentView != Top || Scenes.FindFirst<ToastComponent>() is not null,
                $"an answer to {button}");
            await player.Wait(0.5);
            if (MainCanvas.Instance.CurrentView != Top)
                await player.Back();
            await player.WaitFor(static () => MainCanvas.Instance.CurrentView == Top, $"home after {button}");
        }

        Session.Clock.Advance(TimeSpan.FromDays(13));
        await player.Read("期限切れ");
        await player.Tap("nurtureButton");
        await player.Tap("btnShop");
        await player.Confirm("アイテム個数選択", "btnCancel");
        await player.Back();
        await player.WaitFor(static () => MainCanvas.Instance.CurrentView == Top, "home after the shop");
    }

    [Fact]
    public async Task The_interface_hides_until_a_touch_or_the_back_key_neither_of_which_reaches_the_stage()
    {
        await using var player = await Session.AtHome();
        await player.TapHeroine(0);
        var texts = player.Texts();
        foreach (var restore in new Func<Task>[] { player.TapSky, player.Back })
        {
            await player.Tap("hideUIButton");
            await player.Wait(0.5);
            Assert.Empty(player.Texts());
            await restore();
            await player.Wait(0.5);
            Assert.Equal(texts.Order(), player.Texts().Order());
            Assert.Equal(Cast[0], Heroines.FocusedCharaId);
        }
    }

    [Fact]
    public async Task Banners_turn_by_themselves_and_by_a_drag_without_end_and_one_that_was_tapped_is_no_longer_new()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.ClearUpTo(BattleCategory.MainQuest, StoryUnlocks.Quests[eTutorialIds.RANKMATCH_PREPARATION_32]);
            account.HaveReachedEvents();
        });
        var strip = Strip("leftUnderBanner");
        Assert.Equal((6, 10), (strip.Shown!.Id, Strip("rightUpBanner").Shown!.Id));
        await player.Wait(11);
        Assert.Equal(4, strip.Shown.Id);
        foreach (var (direction, id) in new[] { (1, 6), (1, 2), (-1, 6) })
        {
            await player.DragAt(200 - direction * 150, 630, direction * 500, 0);
            await player.Wait(1);
            Assert.Equal((id, 0), (strip.Shown.Id, Locator.BaseCameraPos));
        }

        await player.Tap("Banner6");
        await player.WaitForScene("Quest");
        await player.WaitFor(static () => !Loading.IsShown, "the matches");
        await player.ComeHome();
        Assert.Equal((false, true), (IsNew("Banner6"), IsNew("Banner4")));

        static bool IsNew(string banner) => Top.Node.FindBelow(banner)!.FindBelow("notice")!.ActiveSelf;
    }

    [Fact]
    public async Task With_one_event_or_two_or_none_the_strips_are_still_right()
    {
        await using var player = await Session.AtHome();
        LocalUser.Instance.UpdateEventList([1, 2, 9, 10]);
        await Reopen();
        await player.Wait(11);
        Assert.Equal((2, 9), (Strip("leftUnderBanner").Shown!.Id, Strip("rightUpBanner").Shown!.Id));
        Assert.True(player.CanTap("Banner2"));

        LocalUser.Instance.UpdateEventList([]);
        await Reopen();
        await player.Read("SEASON 0");
        Assert.False(Strip("leftUnderBanner").IsActive || Strip("rightUpBanner").IsActive);

        Task Reopen()
        {
            MainCanvas.Instance.DeleteAllView();
            MainCanvas.AddHomeTopView();
            return player.Wait(0.5);
        }
    }

    [Fact]
    public async Task The_point_rewards_show_the_tiers_and_in_an_event_quest_the_points_too()
    {
        await using var player = await Session.LoggedIn();
        var screen = MainCanvas.AddPointRewardView(0);
        await player.Read("LV2");
        await player.Wait(0.5);
        Assert.False(player.CanTap("eventRewardTab"));
        await player.Back();
        await player.WaitFor(() => screen.IsGone(), "the screen to close");

        (ResumeSettings.Instance.questType.Value, ResumeSettings.Instance.EventID.Value) =
            (ResumeSettings.QuestType.EventQuest, 2);
        MainCanvas.AddPointRewardView(450);
        await player.Tap("eventRewardTab");
        await player.Read("1,000pt");
        await player.Wait(0.3);
        Assert.Equal(2, player.Texts().Count(static text => text == "達成"));
        await player.Picture("home/point-rewards");
        await player.Tap("tierRewardTab");
        await player.Read("LV2");
    }
}
