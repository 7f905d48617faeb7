using Nerith.Home;
using Nerith.Networking;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Game.Tests.Rewards.Collector;
using static Nerith.General.eMissionCategory;
using static Nerith.UI.AssetPath;

namespace Nerith.Game.Tests.Rewards;

public sealed class MissionRoads
{
    static LocalUser User => LocalUser.Instance;

    static void AssertMirrorIsTrue()
    {
        var (user, items, characters) = Backstage.Own(static account =>
            (account.User, account.Items.ToList(), account.Characters.ToList()));
        Assert.Equal((user.Money, user.FreeCrystal, user.PaidCrystal, user.Tier),
            (User.Gold.CurrentValue, User.FreeCrystal.CurrentValue, User.PaidCrystal.CurrentValue,
                User.TierRank.CurrentValue));
        Assert.Equal(items, User.GetTUserItemInventoryAll().OrderBy(static item => item.Id));
        Assert.Equal(characters, User.GetTUserCharacterInventoryAll().OrderBy(static character => character.Id));
    }

    static async Task Open(TestPlayer player, string button, string screen)
    {
        await player.Tap(button);
        await player.WaitForScreen(screen);
        await player.Wait(0.5);
    }

    static async Task Leave(TestPlayer player)
    {
        await player.Back();
        await player.WaitFor(static () => Front is HomeTopView { IsAnimation: false }, "the home");
    }

    static void Do(Account account, int times, params eMissionCategory[] tasks)
    {
        foreach (var task in tasks)
            account.CountDeed(task, times);
    }

    [Fact]
    public async Task Eight_days_bring_their_stamps_and_the_days_and_weeks_missions_begin_anew()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.HaveReachedEvents();
            Do(account, 20, OrderClearQuest);
        });
        for (var day = 1; day <= 8; day++)
        {
            Session.Clock.Advance(TimeSpan.FromDays(1));
            Road.HaveReadTheNews();
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            var isShown = day is 3;
            // The event's card is full after seven days; the regular one begins again.
            foreach (var card in day <= 7 ? [VIEW_LOGINBONUS_NOMAL_TOP, VIEW_LOGINBONUS_EVENT_TOP] : new[] { VIEW_LOGINBONUS_NOMAL_TOP })
            {
                await player.WaitForScreen(card);
                Assert.Equal($"{(day - 1) % 7 + 1}", Front!.Node.AllBelow<LoginBonusIcon>()
                    .Single(static slot => slot.Node.Get<UISwitch>()!.Mode == SwitchMode.PatternD)
                        .Node.FindBelow("days")!.Get<Text>()!.Value);
                if (isShown)
                {
                    // The reward comes by itself a moment later, so the picture waits for nothing else.
                    await player.Wait(0.6);
                    await player.Picture($"missions/{card}-stamp");
                    await player.Admire(VIEW_GET_LOGINBONUS_NOMAL, $"{card}-get");
                    await player.Screenshot($"missions/{card}-after");
                }
                await player.Tap("buttonEx");
            }
            await player.WaitForHome();
            AssertMirrorIsTrue();

            // Monday is the fifth day.
            await Open(player, "missionButton", VIEW_MISSION_TOP);
            await player.Read("0 / 3");
            await player.Tap("UI_parts_missionTab2");
            await player.Read(day < 5 ? "20 / 20" : "0 / 20");
            await Leave(player);
        }
        Assert.Equal(5, User.ReceivePresentCount.CurrentValue);
    }

    [Fact]
    public async Task Missions_are_received_one_by_one_or_all_at_once_and_their_links_lead_on()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.User.Xp = 900;
            account.User.Level = 16;
            account.Give(eRewardTypes.Item, account.Realm.Master.Get<Master.MasterData2.Types.MMission>(101).RewardId,
                GameDefine.ITEM_LIMIT_CAPACITY);
            Do(account, 12, OrderClearQuest, OrderClearDungeon, DrawGacha, CharacterGrow, GenerateWeapon, DoDate);
        });
        var waiting = User.ReceiveMissionCount.CurrentValue;
        await Open(player, "missionButton", VIEW_MISSION_TOP);
        await player.Screenshot("missions/daily");

        await player.TapAt(1090, 205);
        await player.Wait(0.4);
        await player.Picture("missions/daily-stamp");
        await player.Read("一部報酬はプレゼントボックスに送られました");
        Assert.False(Front!.Node.Below<RewardRow>()!.Hurry());
        await player.Admire(VIEW_MISSION_CLEAR, "gain-boxed");
        await player.Admire(VIEW_BATTLEPASS_TIER_GET_ANIM, "tier", "close");
        await player.WaitUntilFree("collectiveReceipt");
        Assert.Equal(waiting - 1, User.ReceiveMissionCount.CurrentValue);

        await player.Tap("collectiveReceipt");
        await player.Admire(VIEW_MISSION_CLEAR, "gain");
        await player.WaitUntilFree("UI_parts_missionTab3");
        Assert.False(player.CanTap("collectiveReceipt"));
        await player.Screenshot("missions/daily-received");
        AssertMirrorIsTrue();

        await player.Tap("UI_parts_missionTab3");
        await player.Screenshot("missions/normal");
        await player.Tap("collectiveReceipt");
        await player.WaitForScreen(VIEW_MISSION_CLEAR);
        var popup = Front!;
        await player.Tap($"{popup.Node.Name}/buttonEx");
        Assert.Equal((4, false), (popup.Node.AllBelow<RewardCell>().Count(), popup.IsClosing));
        await player.Admire(VIEW_MISSION_CLEAR);
        await player.WaitUntilFree("UI_parts_missionTab2");
        AssertMirrorIsTrue();

        // The second row is that of the player's level.
        await player.TapAt(1090, 301);
        await player.WaitForScene("Quest");
    }

    [Fact]
    public async Task A_link_says_what_opens_its_place_until_that_is_open_and_then_leads_there()
    {
        await using var player = await Session.AtHome();
        foreach (var (task, quest) in new[]
            { (OrderClearDungeon, "01-01"), (DoDate, "01-03"), (CompleteLesson, "01-04"), (UnlockSphere, "01-05") })
        {
            MasterData.MissionTransition(task);
            await player.Read($"メインクエスト{quest}をクリアすると解放されます");
        }
        (eMissionCategory, string)[] places =
            [(OrderFormation, VIEW_FORMATION_TOP), (CharacterGrow, VIEW_STRENGTHEN_UNIT_LIST), (DrawGacha, VIEW_GACHA_TOP)];
        foreach (var (task, screen) in places)
        {
            MasterData.MissionTransition(task);
            await player.WaitForScreen(screen);
            await player.HearGuide();
        }
    }

    [Fact]
    public async Task A_completed_beginners_panel_brings_its_prize_and_opens_the_second()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.Pass(TutorialDefine.eTutorialIds.FRIEND_ASSIST_12);
            account.Pass(TutorialDefine.eTutorialIds.SEASONPASS_TIER1_22);
            account.HaveReachedEvents();
            Do(account, 2, OrderClearQuest, DrawGacha, OrderFormation);
        });
        await Open(player, "beginnerMissionButton", VIEW_LIMITED_MISSION_TOP);
        await player.TapAt(1040, 128);
        await player.Read("入門編コンプ報酬受け取り後にアクセス可能です");
        await player.Screenshot("missions/beginner");
        await player.TapAt(560, 240);
        await player.Admire(VIEW_MISSION_CLEAR);
        await player.WaitUntilFree("allReceive");
        Assert.Equal(1, User.ReceiveBeginnerMissionCount.CurrentValue);
        await Leave(player);

        await Open(player, "limitedMissionButton", VIEW_LIMITED_MISSION_TOP);
        await player.Screenshot("missions/event");
        await Leave(player);
        Assert.Equal(1, User.ReceiveBeginnerMissionCount.CurrentValue);

        Backstage.Change(Backstage.OwnCode, static account =>
        {
            account.User.Level = 8;
            Do(account, 2, GrowCard, BuyShop, OrderClearDungeon, UnlockSphere, GenerateWeapon, GrowWeapon);
        });
        await Open(player, "beginnerMissionButton", VIEW_LIMITED_MISSION_TOP);
        await player.Screenshot("missions/beginner-cleared");
        await player.Tap("allReceive");
        await player.Admire(VIEW_MISSION_CLEAR, "gain-many");
        await player.WaitForScreen(VIEW_MISSION_ALL_CLEAR);
        await player.Wait(0.5);
        await player.Picture("missions/all-clear-banner");
        await player.Admire(VIEW_MISSION_ALL_CLEAR, "all-clear");
        await player.Admire(VIEW_BATTLEPASS_TIER_GET_ANIM, button: "close");
        await player.HearGuide("シーズンパスへの遷移");
        await player.WaitFor(static () =>
            TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.SEASONPASS_36), "the end of the tutorial");
        await player.Screenshot("missions/beginner-done");
        AssertMirrorIsTrue();
        await Leave(player);
        await Open(player, "beginnerMissionButton", VIEW_LIMITED_MISSION_TOP);
        Assert.Equal(1, ((LimitedMissionView)Front!).CurrentTabType);
    }

    [Fact]
    public async Task The_gold_pass_brings_the_gold_rewards_of_the_tiers_already_reached()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.User.PaidCrystal = GameDefine.SPECIAL_BATTLE_PASS_PRICE;
            account.GainTierXp(13_400);
        });
        await Open(player, "battlePassButton", VIEW_BATTLEPASS_TOP);
        await player.HearGuide("パスLvの上げ方");
        await player.Screenshot("missions/pass");
        await Open(player, "mission", VIEW_MISSION_TOP);
        await player.Back();
        await Open(player, "buy_pass", VIEW_BATTLEPASS_PURCHASE_TOP);
        await player.Screenshot("missions/pass-purchase");
        await player.Tap("buy");
        await player.Admire(VIEW_BATTLEPASS_BUY_ANIM, "pass-bought");
        await player.WaitForScreen(VIEW_BATTLEPASS_ACQUIRED_ANIM);
        await player.Wait(1.5);
        await player.Screenshot("missions/pass-rewards");
        await player.Tap("next");
        Assert.Equal(5, Front!.Node.AllBelow<BattlePassTierRewardSheet>().Count());
        await player.Admire(VIEW_BATTLEPASS_ACQUIRED_ANIM, button: "close");
        await player.Screenshot("missions/pass-gold");
        Assert.False(player.CanTap("buy_pass"));
        Assert.Equal(0, User.PaidCrystal.CurrentValue);
        AssertMirrorIsTrue();
        await Leave(player);
    }

    [Fact]
    public async Task A_day_and_a_season_that_end_under_open_screens_give_way_to_the_new_ones_and_cost_nothing()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.HaveReachedEvents();
            account.User.PaidCrystal = GameDefine.SPECIAL_BATTLE_PASS_PRICE;
            account.GainTierXp(5000);
            Do(account, 3, OrderClearQuest);
        });
        var season = HomeTopView.GetHoldTierSeason();
        await Open(player, "battlePassButton", VIEW_BATTLEPASS_TOP);
        await player.HearGuide("パスLvの上げ方");
        await Open(player, "mission", VIEW_MISSION_TOP);
        Session.Clock.Advance(TimeSpan.FromDays(1));
        await player.TapAt(1090, 301);
        await player.Confirm("ミッションが更新されました");
        await player.WaitFor(() => player.Texts().Count(static text => text == "受け取る") == 1, "the new day's missions");
        await player.WaitUntilFree("collectiveReceipt");
        await player.Back();

        await Open(player, "buy_pass", VIEW_BATTLEPASS_PURCHASE_TOP);
        Session.Clock.Advance(TimeSpan.FromDays(21));
        Road.HaveReadTheNews();
        await player.Tap("buy");
        await player.Confirm("シーズンが終了しました");
        await player.WaitForScreen(VIEW_LOGINBONUS_NOMAL_TOP);
        await player.Tap("buttonEx");
        await player.Admire(VIEW_GET_LOGINBONUS_NOMAL);
        await player.WaitForScreen(VIEW_LOGINBONUS_EVENT_TOP);
        await player.Screenshot("missions/login-harvest");
        await player.Tap("buttonEx");
        await player.WaitForHome();
        Assert.Equal((season + 1, 0, GameDefine.SPECIAL_BATTLE_PASS_PRICE),
            (HomeTopView.GetHoldTierSeason(), User.TierRank.CurrentValue, User.PaidCrystal.CurrentValue));
    }

    [Fact]
    public async Task Too_few_crystals_for_the_pass_lead_to_the_store_and_an_events_mission_to_its_shop()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.Pass(TutorialDefine.eTutorialIds.FRIEND_ASSIST_12);
            account.HaveReachedEvents();
            account.User.PaidCrystal = GameDefine.SPECIAL_BATTLE_PASS_PRICE - 1;
        });
        await Open(player, "battlePassButton", VIEW_BATTLEPASS_TOP);
        await player.HearGuide("パスLvの上げ方");
        await Open(player, "buy_pass", VIEW_BATTLEPASS_PURCHASE_TOP);
        await player.Tap("buy");
        await player.Read("Varciteが足りません");
        await player.Tap("okButton");
        await player.WaitFor("product4");
        await player.Tap("backButtonForOverlay");
        await player.WaitForScreen(VIEW_BATTLEPASS_PURCHASE_TOP);
        await player.WaitUntilFree("buy");
        await player.Back();
        await player.WaitForScreen(VIEW_BATTLEPASS_TOP);
        await Leave(player);

        await Open(player, "limitedMissionButton", VIEW_LIMITED_MISSION_TOP);
        // The seventh piece asks for a purchase.
        await player.TapAt(560, 550);
        await player.WaitFor("goods2201");
        await player.Wait(1);
        await Leave(player);
    }

    [Fact]
    public async Task New_rare_things_are_introduced_between_the_gains_and_the_tiers_where_the_pass_can_be_bought()
    {
        await using var player = await Session.AtHome(static account => account.User.PaidCrystal = 2000);
        var answer = Backstage.Own(static account =>
        {
            account.Give(eRewardTypes.Character, 50, 1);
            account.Give(eRewardTypes.Card, 169, 1);
            account.GainTierXp(12_000);
            var answer = account.Answer<Api.Mission.ResponseReceive>();
            answer.TierRewardList.Add(account.Announced<TierReached>().Skip(9).Select(static news => news.Rewards));
            return answer;
        });
        var handover = new Handover(answer);
        var showing = Routine.Start(handover.Show(handover.OpenGains));
        await player.Admire(VIEW_MISSION_CLEAR, "gain-two-lines");
        await player.Admire(VIEW_CARD_GET_ANIM, "new-card");
        await player.Admire(VIEW_CHARACTER_GET_ANIM, "new-character");
        await player.Read("パスLv. 12");
        await player.Wait(2);
        await player.Tap("prev");
        await player.Read("パスLv. 11");
        await player.Screenshot("missions/tier-pages");

        await Open(player, "buyBattlePassButton", VIEW_BATTLEPASS_PURCHASE_TOP);
        await player.Tap("buy");
        await player.Admire(VIEW_BATTLEPASS_BUY_ANIM);
        await player.Admire(VIEW_BATTLEPASS_ACQUIRED_ANIM, button: "close");
        await player.WaitFor(() => showing.IsDone, "the end of the handover");
        Assert.True(User.IsBattlePass());
        AssertMirrorIsTrue();
    }

    [Fact]
    public async Task Plans_long_cards_and_empty_lists_can_be_shown()
    {
        await using var player = await Session.AtHome(static account => account.CountDeed(OrderClearEventQuest, times: 3, subject: 2));
        MainCanvas.AddMissionPlanSelectView((await player.WaitFor(API.MissionGet(isBeginner: false, eventId: 2))).Response);
        await player.WaitForScreen(VIEW_MISSION_PLAN_SELECT);
        await player.Screenshot("missions/plans");
        await player.TapAt(667, 260);
        await player.WaitForScreen(VIEW_MISSION_PLAN);
        await player.TapAt(1000, 205);
        await player.WaitFor(static () => User.TierXp.CurrentValue > 0, "the reward");
        await player.Screenshot("missions/plan");
        AssertMirrorIsTrue();
        await player.TapRow(0, "BTN_Info");
        await player.Confirm("ミッション詳細は未実装です");
        MainCanvas.Instance.DeleteAllOverlayView();

        MainCanvas.AddLimitedMissionView(new(4, [], eMissionType.low));
        await player.WaitForScreen(VIEW_LIMITED_MISSION_TOP);
        await player.Screenshot("missions/event-empty");
        await Leave(player);

        var days = Enumerable.Range(1, 14).Select(static day =>
            new Api.Myhome.Bonus { Days = day, ItemType = (int)eRewardTypes.Crystal, ItemQuantity = 10 * day,
                IsReceipt = 1 }).ToList();
        MainCanvas.AddLoginBonusView(new(new Api.Myhome.LoginBonus
        {
            Type = LoginBonusPresenter.CompletionType, Days = 14, BonusList = { days }, LastBonus = days[^1]
        }));
        await player.Admire(VIEW_GET_LOGINBONUS_ALL_COMPLETE_ANIM, "login-complete");
        await player.Screenshot("missions/login-long");
        var strip = Front!.Node.Below<ScrollView>()!;
        Assert.Equal(1, strip.HorizontalPosition, 0.01);
        await player.Tap("prev");
        Assert.Equal(6 / 7f, strip.HorizontalPosition, 0.01);
        await player.Tap("buttonEx");

        MainCanvas.Instance.Load(CanvasLayer.Overlay, AnniversaryLoginBonusView.Template,
            new LoginBonusPresenter.AwakeData(new Api.Myhome.LoginBonus()));
        await player.WaitForScreen("UI_view_LoginBonusAnniversary");
        await player.Screenshot("missions/login-anniversary");
        await Leave(player);
        MainCanvas.AddSerialGetView(new());
        await player.Admire(VIEW_SERIAL_GET, "serial-code");

        var sample = ResourceLoader.Load<Scenode>(MissionModel.Template)!.Instantiate(Front!.Node);
        sample.Get<MissionModel>()!.Set("<b>アオバ");
        await player.Read("<b>アオバ");
    }
}
