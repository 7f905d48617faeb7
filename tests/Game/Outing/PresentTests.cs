using Nerith.Api.DataUserDating;
using Nerith.Date;
using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.UI;
using Nerith.UI.Date;
using DateResult = Nerith.UI.Date.DateResult;

namespace Nerith.Game.Tests.Outings;

/// <summary>Presents and results of outings, tested without the scene of an outing.</summary>
public sealed class PresentTests
{
    const int Market = 11, Flowers = 326;

    [Fact]
    public async Task A_developer_can_spend_a_day_without_the_server()
    {
        await using var player = await Session.LoggedIn();
        var forced = DateDevopt.Instance;
        forced.IsSkipGetApi = forced.IsSkipStartApi = forced.IsSkipEndApi = true;
        var share = new Scenode("share").Add<DateShare>();
        share.DateSceneArgument = new(MasterData.GetDatingData(Market));
        await player.WaitFor(DateDataUtility.Api.DateGet());
        await player.WaitFor(DateDataUtility.Api.DateStart(share));
        Assert.Equal((1, 1), (share.DateSpot!.IsPlaying, share.DateSpot.ResultCount()));

        share.ConsumeItemDictionary = new() { [Flowers] = 5 };
        await player.WaitFor(DateDataUtility.Api.DateEnd(share));
        var gain = MasterData.GetDatingData(Market).SpotData;
        Assert.Equal((0, gain.RewardSpotEXP + 5 * 80), (share.DateSpot!.IsPlaying, share.DateSpot.SpotExp));
        Assert.Equal(gain.RewardHeroineEXP, share.DateRewardDataAfter!.HeroineExp - share.DateRewardDataBefore!.HeroineExp);
        Assert.InRange(share.Rank, DateResultRank.A, DateResultRank.S);
        Assert.Contains(share.RewardList, static reward => reward.RewardType == (int)eRewardTypes.Item);
        Assert.Empty(Backstage.Own(static account => account.All<DateSpot>().ToList()));
    }

    [Fact]
    public async Task A_developer_can_go_to_locked_places_and_keep_the_presents()
    {
        const int Lake = 13;
        await using var player = await Session.AtHome(static account =>
        {
            Travel.Before(301)(account);
            account.Give(eRewardTypes.Item, OutingRules.TicketItemId, 10);
            account.Give(eRewardTypes.Item, Flowers, 3);
        });
        var forced = DateDevopt.Instance;
        var held = Backstage.Own(static account => account.Quantity(Flowers));
        forced.IsSkipPresentApi = true;
        var market = await SetOut(Market);
        market.ConsumeItemDictionary = new() { [Flowers] = 3 };
        await player.WaitFor(DateDataUtility.Api.DateEnd(market));
        Assert.Equal(held, Backstage.Own(static account => account.Quantity(Flowers)));

        Assert.True(new DateSpotData(MasterData.GetDatingData(Lake)).IsLock);
        forced.IsPlayableAllDateSpot = true;
        Assert.False(new DateSpotData(MasterData.GetDatingData(Lake)).IsLock);
        var lake = await SetOut(Lake);
        await player.WaitFor(DateDataUtility.Api.DateEnd(lake));
        Assert.Equal([Market], Backstage.Own(static account => account.All<DateSpot>().Select(static spot => spot.Id).ToList()));

        async Task<DateShare> SetOut(int place)
        {
            var share = new Scenode("share").Add<DateShare>();
            share.DateSceneArgument = new(MasterData.GetDatingData(place));
            await player.WaitFor(DateDataUtility.Api.DateStart(share));
            Assert.Equal(1, share.DateSpot!.IsPlaying);
            return share;
        }
    }

    [Fact]
    public async Task The_result_of_a_place_that_is_complete_comes_to_its_end_by_itself()
    {
        await using var player = await Session.AtHome();
        var share = new Scenode("share").Add<DateShare>();
        share.DateSceneArgument = new(MasterData.GetDatingData(Market));
        var highest = MasterData.GetExp(HeroineLevelUtility.GetMaxHeroineLevel(), eExpType.Heroine);
        share.DateRewardDataBefore = share.DateRewardDataAfter = new(DateDataUtility.GetExp(DateDataUtility.MAX_SPOT_LEVEL), highest);
        var result = ResourceLoader.Load<Scenode>("Prefabs/Date/Result")!
            .Instantiate(UIManager.Instance.GetHeaderTransform().Node).Get<DateResult>()!;
        result.SetUp(share, static () => { }, static () => { });
        await player.WaitFor(() => !result.IsAnimating, "the end of the gauges");
        await player.Screenshot("outings/result-of-a-complete-place");
    }

    [Fact]
    public async Task The_earnings_of_presents_are_counted_up_before_the_panel_can_be_closed()
    {
        await using var player = await Session.AtHome();
        var panel = ResourceLoader.Load<Scenode>(PresentResult.Template)!
            .Instantiate(UIManager.Instance.GetHeaderTransform().Node).Get<PresentResult>()!;
        var isClosed = false;
        panel.OnFinish = () => isClosed = true;
        panel.SetUp(new DateSpot { LotResult = "[3,4,S]" }, hearts: 120, points: 300);
        Assert.False(player.CanTap("close"));
        await player.Wait(1.8);
        await player.Screenshot("outings/present-result");
        await player.Read("+2");
        await player.Read("420pt");
        await player.Tap("close");
        Assert.True(isClosed);
    }
}
