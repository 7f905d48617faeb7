using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserInventory;
using Nerith.Date;
using Nerith.Game.Tests.Heroine;
using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.UI;
using Nerith.UI.Date;
using static Nerith.Date.DateStateManager;
using static Nerith.General.TutorialDefine;
using static Nerith.Server.Inventory;
using static Nerith.Server.Unlocks;

namespace Nerith.Game.Tests.Outings;

/// <summary>Whole outings, from the list of a heroine's places to their results and back.</summary>
public sealed class OutingRoadTests
{
    const int Bread = 320, Book = 323, Flowers = 326, Riese = 1, Mireille = 2, Market = 11, MireillesMarket = 21;

    [Fact]
    public async Task A_day_with_presents_raises_the_place_and_the_heroine_and_leads_back_to_her()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Traveller(account);
            account.All<DateSpot>().Add(new() { Id = Market, SpotExp = 600 });
            account.Heroines.First(static heroine => heroine.HeroineId == Riese).Exp = 150;
        });
        await player.SetOut(Riese, "灯り市場");
        await player.ReadStory(StateType.DateTop);
        await player.Screenshot("outings/top");
        await player.Tap("btnPresent");
        await player.WaitForState(StateType.Present);
        await player.Screenshot("outings/presents");
        await player.Choose(Bread, 2);
        await player.Choose(Flowers, 2);
        var flowers = Scenes.FindAll<PresentSelectItem>().First(static cell => cell.Icon.ItemID == Flowers);
        await player.TapMiddle(flowers.AddButton);
        Assert.Equal(3, flowers.Icon.Quantity);
        await player.Screenshot("outings/presents-chosen");
        await player.Choose(Book, 0, isFull: true);
        var before = Backstage.Own(Items);

        await player.Tap("presentButton");
        await player.Wait(1.5);
        await player.Picture("outings/giving");
        await player.Wait(2.5);
        await player.Picture("outings/given");
        Assert.True(LovedPresents.IsKnown(Riese, Bread));
        await player.TapAt(300, 300);

        await player.ReadStory(StateType.Result);
        await player.Picture("outings/result-running");
        var gains = Backstage.Own(Items).ToDictionary(static item => item.Key, item => item.Value - before.GetValueOrDefault(item.Key));
        Assert.Equal(from gain in gains where gain.Value > 0 orderby gain.Key select gain,
            from reward in Outing.Share.RewardList.Concat(Outing.Share.HeroineLevelUpReward)
            where reward.RewardType == (int)eRewardTypes.Item
            group reward.Quantity by reward.RewardId into item
            orderby item.Key
            select KeyValuePair.Create(item.Key, item.Sum()));
        var celebrated = await player.SeeResult("outings/result");
        Assert.Equal([nameof(DateSpotRankUpPresenter), nameof(DateSpotOpenPresenter), nameof(HeroineLvUpPresenter)], celebrated.Take(3));
        Assert.Equal((3, 1100), Backstage.Own(static account => (account.Heroines.First().Level, account.All<DateSpot>()[Market].SpotExp)));
        await player.Read("おでかけシナリオが解放されました");
        await player.Tap("btnOk");
        await player.WaitFor("confirmButton");
        await player.Screenshot("outings/rank-up-story");
        await player.Tap("confirmButton");
        await player.WaitFor(static () => LevelManager.Instance.CurrentSceneType == LevelManager.SceneType.ADVScenario, "the story");
        await player.WaitForLine();
        await player.Picture("outings/rank-up-story-begins");
        await player.ReadToEnd();
        await player.WaitFor("scenarioListButton");
        await player.Screenshot("outings/back-at-her-places");
    }

    [Fact]
    public async Task The_stories_of_a_rank_lie_behind_its_tab_and_lead_back_to_it()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Traveller(account);
            account.All<DateSpot>().Add(new() { Id = Market, SpotExp = 600 });
        });
        await player.Visit(Riese);
        await player.Tap("dateButton");
        await player.WaitFor("rank4");
        await player.Screenshot("outings/places");
        await player.Tap("rank4");
        await player.Leave("灯り市場", isPossible: false);
        await player.Read("スポットRank4をクリアすると解放されます");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");

        await player.Tap("rank1");
        await player.Read("巡回ではありません");
        await player.Screenshot("outings/stories-of-a-rank");
        await player.Leave("灯り市場", isPossible: false);
        await player.WaitFor("confirmButton");
        await player.Tap("confirmButton");
        await player.WaitForLine();
        await player.ReadToEnd();
        await player.WaitFor("rank1");
        await player.Read("巡回ではありません");
    }

    [Fact]
    public async Task An_outing_that_was_broken_off_goes_on_after_a_restart_or_gives_way_to_another()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(Traveller);
        await player.SetOut(Riese, "灯り市場");
        await player.ReadStory(StateType.DateTop);
        Assert.Equal(9, Tickets);

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.SetOut(Riese, "灯り市場", goesOn: true);
        await player.Read("中断中のおでかけを再開します");
        await player.Tap("btnOk");
        // The story of the way there was read before. Only its last line comes again.
        await player.WaitForLine();
        Assert.Single(await player.ReadToEnd());
        await player.WaitForState(StateType.DateTop);
        Assert.Equal(9, Tickets);

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.SetOut(Mireille, "灯り市場");
        await player.Read("中断したおでかけが存在します");
        await player.Picture("outings/another-is-under-way");
        await player.Tap("btnCancel");
        await player.WaitForLine();
        await player.SkipScenario();
        await player.WaitForState(StateType.DateTop);
        Assert.Equal((8, MireillesMarket), (Tickets, UnderWay));
        Assert.False(ADV.Unfinished.IsOutingWith(Riese));

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.Tap("heroineToggle");
        await player.WaitForHeroine(Mireille);
        await player.Tap("showToggle");
        await player.WaitFor($"{Mireille}/scenarioBadge");
        await player.Wait(0.4);
        Assert.Contains("つづき", player.Texts());
        await player.Back();
        await player.SetOut(Mireille, "灯り市場", goesOn: true);
        await player.Read("中断中のおでかけを再開します");
        await player.Tap("btnOk");
        // What was skipped does not come again.
        await player.WaitForState(StateType.DateTop);
        await player.Wait(1);
        await player.Screenshot("outings/top-mireille");
    }

    [Fact]
    public async Task The_way_leads_back_to_an_outing_that_was_broken_off_at_its_first_line()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(Traveller);
        await player.SetOut(Mireille, "灯り市場");
        await player.WaitForLine();
        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.Read("つづきから");
        await player.Tap("heroineToggle");
        await player.WaitForHeroine(Mireille);
    }

    [Fact]
    public async Task An_outing_that_was_broken_off_on_the_way_home_goes_on_there_and_shows_its_result()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(static account =>
        {
            Traveller(account);
            account.All<DateSpot>().Add(new() { Id = Market, SpotExp = 600 });
        });
        await player.SetOut(Riese, "灯り市場");
        await player.ReadStory(StateType.DateTop);
        await player.Back();
        await player.Read("このままおでかけを終了してよろしいですか");
        await player.Tap("btnOk");
        await player.WaitForState(StateType.EndingEvent);
        for (var lines = 0; lines < 3; lines++)
        {
            await player.WaitForLine();
            await player.TapPicture();
        }
        var line = await player.WaitForLine();
        var ended = Describe();

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.Wait(1.5);
        await player.Screenshot("outings/home-tells-of-the-way-home");
        await player.SetOut(Riese, "灯り市場", goesOn: true);
        await player.Read("中断中のおでかけを再開します");
        await player.Tap("btnOk");
        Assert.Equal(line, await player.WaitForLine());
        await player.Picture("outings/way-home-goes-on");
        await player.ReadStory(StateType.Result);
        Assert.Equal(ended, Describe());
        await player.SeeResult("outings/result-after-a-restart");
        await player.Read("おでかけシナリオが解放されました");
        await player.Tap("btnCancel");
        await player.WaitFor("scenarioListButton");
        await player.Wait(1);
        Assert.Equal(9, Tickets);
        await player.Leave("灯り市場");
        await player.ReadStory(StateType.DateTop);
        Assert.Equal(8, Tickets);

        static string Describe()
        {
            var share = Outing.Share;
            return $"{share.Rank} {share.DateRewardDataBefore} {share.DateRewardDataAfter} {share.Memorabilia?.Id} {share.RankUpScenarioID} "
                + string.Join(' ', share.RewardList.Concat(share.HeroineLevelUpReward));
        }
    }

    [Fact]
    public async Task An_outing_needs_a_ticket_and_presents_can_be_bought_on_the_way()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Traveller(account);
            account.Take(eRewardTypes.Item, OutingRules.TicketItemId, account.Quantity(OutingRules.TicketItemId));
            account.Take(eRewardTypes.Item, Book, account.Quantity(Book));
            account.Give(eRewardTypes.Money, 0, 10_000);
            account.CountForPedlar(LimitedShop.StaminaPerVisit);
        });
        await player.SetOut(Riese, "灯り市場", isPossible: false);
        await player.Read("おでかけチケット");
        await player.Screenshot("outings/no-ticket");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the hint to close");
        await player.Wait(0.5);

        await player.Become(static account => account.Give(eRewardTypes.Item, OutingRules.TicketItemId, 1));
        await player.Leave("灯り市場");
        await player.ReadStory(StateType.DateTop);
        await player.Tap("btnPresent");
        await player.WaitForState(StateType.Present);
        await player.Wait(1);
        await player.Choose(Bread, 2);
        await player.Tap("btnShop");
        await player.WaitForFront<Nerith.UI.SHOP.ShopListView>();
        await player.Screenshot("outings/shop");
        await player.Tap("limitedShopBannerObject");
        await player.WaitForFront<Nerith.UI.SHOP.LimitedTimeShopView>();
        Assert.False(player.CanTap("homeToggle"));
        await player.Back();
        await player.WaitForFront<Nerith.UI.SHOP.ShopListView>();
        await player.Back();
        await player.WaitFor("presentButton");
        await player.Wait(1);
        Assert.Equal(2, Outing.Share.ConsumeItemDictionary![Bread]);
        await player.Screenshot("outings/back-from-the-shop");
        await player.Back();
        await player.WaitForState(StateType.DateTop);
        await player.Wait(1);

        await player.Back();
        await player.Read("このままおでかけを終了してよろしいですか");
        await player.Tap("btnOk");
        await player.ReadStory(StateType.Result);
        await player.SeeResult("outings/result-without-presents", isLeftByKey: true);
        await player.WaitFor("scenarioListButton");
        Assert.Equal(5, Backstage.Own(static account => account.Quantity(Bread)));
    }

    [Fact]
    public async Task Presents_that_the_server_refuses_are_kept_and_the_outing_can_still_be_left()
    {
        await using var player = await Session.AtHome(Traveller);
        await player.SetOut(Riese, "灯り市場");
        await player.ReadStory(StateType.DateTop);
        await player.Tap("btnPresent");
        await player.WaitForState(StateType.Present);
        await player.Wait(1);
        await player.Choose(Bread, 1);
        Backstage.Change(Backstage.OwnCode, static account => account.All<DateSpot>()[Market].IsPlaying = 0);

        await player.Tap("presentButton");
        await player.Wait(2);
        await player.TapAt(300, 300);
        await player.Read("このおでかけは行われていません");
        await player.Tap("btnOk");
        await player.Wait(1);
        await player.Read("このおでかけは行われていません");
        await player.Picture("outings/refused");
        await player.Tap("btnCancel");
        await player.WaitForState(StateType.DateTop);
        await player.Wait(1);
        await player.Screenshot("outings/top-after-a-refusal");
        Assert.Equal(5, Backstage.Own(static account => account.Quantity(Bread)));

        await player.Back();
        await player.Read("このままおでかけを終了してよろしいですか");
        await player.Tap("btnOk");
        await player.Read("このおでかけは行われていません");
        await player.Tap("btnCancel");
        await player.WaitFor("scenarioListButton");
    }

    [Fact]
    public async Task A_heroine_answers_as_many_greetings_as_the_day_has()
    {
        await using var player = await Session.AtHome(Traveller);
        await player.SetOut(Riese, "灯り市場");
        await player.ReadStory(StateType.DateTop);
        Scenes.FindFirst<DateTopState>()!.Node.ActiveSelf = Scenes.FindFirst<Nerith.UI.Date.DateTopButton>()!.Node.ActiveSelf = false;
        Scenes.FindFirst<DateStateManager>()!.Enter(StateType.Greeting);
        await player.WaitForState(StateType.Greeting);
        await player.Wait(1);
        await player.HearGuide();
        for (var greeting = 1; greeting <= OutingRules.Greetings; greeting++)
        {
            await player.TapAt(667, 380);
            await player.Wait(0.6);
            Assert.Equal(greeting, Outing.Share.GreetingNum);
            await player.Picture($"outings/greeting-{greeting}");
            await player.Wait(1.2);
        }
        await player.TapAt(667, 380);
        await player.Read("スキンシップの残り回数がありません");
        await player.Tap("btnOk");
        await player.WaitForState(StateType.DateTop);
    }

    [Fact]
    public async Task The_guide_leads_a_new_player_through_the_first_outing()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Traveller(account);
            foreach (var step in (eTutorialIds[])[eTutorialIds.DATE_SELECT_SPOT_19, eTutorialIds.DATE_PRESENT_20])
                account.User.TutorialFlags &= ~TutorialDefine.BitOf(step);
        });
        var pointed = await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView?.Presenter is Nerith.UI.Date.PresentForYouPresenter);
        Assert.Contains("dateButton", pointed);
        Assert.Contains("btnPresent", pointed);
        Assert.Equal("presentButton", pointed[^1]);
        await player.Wait(3);
        await player.TapAt(300, 300);
        await player.ReadStory(StateType.Result);
        Assert.True(Backstage.Own(static account => account.HasPassed(eTutorialIds.DATE_PRESENT_20)));
    }

    static Dictionary<int, int> Items(Account account) =>
        account.All<TUserItemInventory>().ToDictionary(static item => item.ItemId, static item => item.Quantity);

    static int Tickets => Backstage.Own(static account => account.Quantity(OutingRules.TicketItemId));

    static int UnderWay => Backstage.Own(static account => account.All<DateSpot>().Single(static spot => spot.IsPlaying == 1).Id);

    static void Traveller(Account account)
    {
        Travel.Before(301)(account);
        account.Give(eRewardTypes.Item, OutingRules.TicketItemId, 10 - account.Quantity(OutingRules.TicketItemId));
        foreach (var present in (int[])[Bread, 321, 322, Book])
            account.Give(eRewardTypes.Item, present, 5);
    }
}
