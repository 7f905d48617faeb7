using Nerith.Home;
using Nerith.UI;
using static Nerith.Game.Tests.Home.AtHome;
using static Nerith.General.GameDefine;
using static Nerith.General.TutorialDefine;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.Home;

/// <summary>Arriving at home, and arranging it.</summary>
public sealed class HomeRoadTests
{
    const int Adele = 52, Ball = 170;

    static UIView? Front => MainCanvas.Instance.CurrentView;

    static string ShownCampaign => Front!.Node.FindBelow("campaignImage")!.Get<Image>()!.Sprite?.Texture.Name ?? "";

    [Fact]
    public async Task The_first_arrival_brings_the_prologue_then_news_campaigns_and_a_greeting_and_the_next_one_nothing()
    {
        await using var player = await Session.As(Backstage.HaveReachedEvents);
        foreach (var key in new[] { "Pev2", sKEY_NOTICE_DAYCOUNT, KEY_DISP_CAMPAIGN })
            Preferences.Game.Delete(key);
        Preferences.Game.Set(sKEY_NOTICE_TRANSITION, 1);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForScene("ADVScenario");
        await player.WaitForLine();
        await player.SkipScenario();

        await player.WaitFor(static () => Front is NoticeView, "the news");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Front is CampaignView { IsAnimation: false } && ShownCampaign != "", "the campaigns");
        await player.Picture("home/campaigns");
        var newest = ShownCampaign;
        await player.Tap("leftArrowButton");
        await player.Wait(0.6);
        Assert.NotEqual(newest, ShownCampaign);
        await player.Drag("campaignImageButton", -200, 0);
        await player.Wait(0.6);
        Assert.Equal(newest, ShownCampaign);
        // Whatever a campaign leads to, one that is locked says what opens it.
        var steps = LocalUser.Instance.TutorialFlags.CurrentValue;
        LocalUser.Instance.UpdateTutorialFlags(0);
        await player.Drag("campaignImageButton", -160, 0);
        await player.Read("クリアすると解放されます");
        LocalUser.Instance.UpdateTutorialFlags(steps);
        await player.Tap("closeButton");
        await player.WaitFor("messageObject");

        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main));
        await player.Wait(0.2);
        await player.WaitFor(static () => HomeManager.IsInstance && Manager.IsReady && !Loading.IsShown, "home");
        Assert.IsType<HomeTopView>(Front);
    }

    [Fact]
    public async Task Campaigns_wait_until_the_guide_has_spoken()
    {
        await using var player = await Session.As(static account =>
        {
            Backstage.HaveReachedEvents(account);
            account.User.TutorialFlags &= ~BitOf(eTutorialIds.AUTO_AROUND_27);
        });
        Preferences.Game.Delete(KEY_DISP_CAMPAIGN);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.Read("使えるようになったよ");
        await player.Wait(2);
        Assert.IsType<HomeTopView>(Front);
        await player.HearGuide();
        Assert.IsType<HomeTopView>(Front);
        await player.WaitFor(static () => Front is CampaignView, "the campaigns");
    }

    [Fact]
    public async Task When_the_loading_screen_goes_the_terrace_is_there()
    {
        await using var player = await Session.LoggedIn();
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitFor(static () => HomeManager.IsInstance && Manager.CharacterData is not null && !Loading.IsShown, "the home");
        Assert.Null(Scenes.FindFirst<Transition.RuleTransitionImage>());
    }

    [Fact]
    public async Task The_news_come_again_after_the_title_on_another_day_which_begins_at_nine()
    {
        await using var player = await Session.LoggedIn();
        Assert.False(AfterTitle(hours: 20.9));
        Assert.Equal(0, Preferences.Game.GetInt(sKEY_NOTICE_TRANSITION));
        Session.Clock.Advance(TimeSpan.FromHours(0.2));
        Assert.False(HomeManager.IsShowNotice());
        Assert.True(AfterTitle(hours: 0));

        static bool AfterTitle(double hours)
        {
            Session.Clock.Advance(TimeSpan.FromHours(hours));
            Preferences.Game.Set(sKEY_NOTICE_TRANSITION, 1);
            return HomeManager.IsShowNotice();
        }
    }

    [Fact]
    public async Task Members_are_chosen_swapped_and_removed_and_stand_on_the_terrace_also_after_a_restart()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(static account =>
        {
            account.Give(eRewardTypes.Character, Adele, 1);
            account.Give(eRewardTypes.Card, Ball, 1);
        });
        await player.Tap("homeSettingButton");
        await player.Wait(0.5);
        Assert.False(player.CanTap("chara1/icon"));
        await player.Picture("home/members-of-the-party");
        await player.Tap("applyFormationToggle");

        // The rarest comes first.
        await Pick("chara1/icon", "cell0/icon");
        await player.Tap("chara2/icon");
        await player.Tap("cell0/icon");
        await player.Confirm("はキャラ1に設定中です。\nキャラ2と入れ替えますか？");
        await player.Wait(1);
        await player.Picture("home/member-picker");
        Assert.Empty(Legibility.Faults());
        await Agree();
        await Pick("card1/placeholder", "cell1/icon");
        await player.Tap("card3/placeholder");
        await player.Tap("cell0/icon");
        await player.Wait(1);
        await player.Picture("home/card-picker");
        Assert.Empty(Legibility.Faults());
        await Agree();
        await Pick("card1/icon", "removeButton");
        await player.Picture("home/members");
        Assert.Empty(Legibility.Faults());
        var former = Manager;
        await player.Tap("okButton");
        await player.WaitFor(() => !former.IsAlive, "the home to load anew");
        await player.WaitForHome();
        AssertArranged();

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        AssertArranged();

        static void AssertArranged()
        {
            Assert.Equal([2, Adele, 3, 1, 8, 5, 6, 7], Cast);
            Assert.Equal([0, 0, Ball, 0], LocalUser.Instance.HomeMemberCardList);
            Assert.Equal(4, Heroines.Get(Adele)!.Figure!.HeroineId);
        }

        async Task Pick(string slot, string choice)
        {
            await player.Tap(slot);
            await player.Tap(choice);
            await Agree();
        }

        async Task Agree()
        {
            await player.Tap("okButton");
            await player.WaitFor(static () => Front is HomeLayoutSettingView, "the slots");
            await player.Wait(0.3);
        }
    }

    [Fact]
    public async Task Members_that_the_server_refuses_change_nothing_and_a_party_with_gaps_leaves_places_empty()
    {
        await using var player = await Session.AtHome(static account =>
            account.Decks[1, 0]!.CharacterId = account.Decks[1, 2]!.CharacterId = 0);
        Assert.Equal([0, 2, 0, 1, 8, 5, 6, 7], Cast);
        await player.TapHeroine(1);
        await player.Swipe(1);
        Assert.Equal(1, Heroines.FocusedCharaId);

        LocalUser.Instance.UpdateHomeMember([1, 2, 3, 8], []);
        await player.Tap("homeSettingButton");
        await player.Tap("applyFormationToggle");
        await player.Tap("okButton");
        await player.Read("所持していないものは配置できません");
        Assert.True(HomeCharacterManager.AppliesFormation);
    }

    [Fact]
    public async Task A_player_who_is_to_form_a_party_is_pointed_there()
    {
        await using var player = await Session.AtHome(static account =>
            account.User.TutorialFlags = BitOf(eTutorialIds.FORMATION_5) - BitOf(eTutorialIds.FIRST_SCENARIO_CLEAR_1));
        Assert.True(Header.Instance.IsEmphasisButton);
        Assert.False(player.CanTap("missionButton"));
        await player.TapHeroine(0);
        Assert.Equal(-1, Heroines.FocusedCharaId);
        await player.Tap("formationToggle(Clone)");
        await player.WaitForScene("Formation");
    }
}
