/*
 * Takes a player on outings through the dating requests and checks costs, rewards and refusals.
 * The constructor prepares one player for each test, with the story cleared far enough and ten of
 * each item needed. An outing goes from dating/start, which takes a ticket and draws a result, to
 * dating/end, which takes the presents and pays, or to dating/cancel. One outing can be open at a
 * time, so the order of these calls matters in each test.
 */
using Nerith.Api.DataUserDating;
using Nerith.Api.Dating;
using Nerith.Date;

namespace Nerith.Server.Tests;

public sealed class OutingTests : IDisposable
{
    /// <summary>
    /// Forest comes after Market and opens by its level. The prepared player may start
    /// OthersMarket, but not StrangersMarket.
    /// </summary>
    const int Market = 11, Forest = 12, Lake = 13, OthersMarket = 21, StrangersMarket = 41;
    const int Bread = 320, Book = 323, Flowers = 326, Silver = 501, Gold = 502;

    readonly Testbed server = new();
    readonly Device device;

    public OutingTests() => device = server.NewPlayer(static player =>
    {
        player.ClearAllBefore(BattleCategory.MainQuest, 301);
        // Gives what is missing to ten, so the tests can count down from ten whatever a new player
        // owns.
        foreach (var item in (int[])[OutingRules.TicketItemId, Bread, Book, Flowers])
            player.Give(eRewardTypes.Item, item, 10 - player.Quantity(item));
    });

    public void Dispose() => server.Dispose();

    [Fact]
    public void An_outing_costs_its_tickets_once_and_brings_what_its_rows_say()
    {
        var start = Start(Market);
        // While the outing runs, the result holds three numbers parted by commas; after its end it
        // holds a single one.
        Assert.Equal((1, 3), (start.DateSpotList.IsPlaying, start.DateSpotList.LotResult.Split(',').Length));
        Assert.Equal(9, start.TUserItemInventoryList.Single().Quantity);
        // Starting the open outing again resumes it: no item changes, so no second ticket is
        // taken.
        Assert.Empty(Start(Market).TUserItemInventoryList);
        var money = device.User.Money;
        var silver = Held(Silver);
        var gold = Held(Gold);

        var end = device.Call<ResponseEnd>("dating/end", Presents(Market, (Bread, 1), (Flowers, 2)));

        // The first heroine loves all of these.
        var spot = end.DateSpotList.Single();
        // The outing gives 100 and each of the three presents 80, so 340. The place began at zero,
        // so its total equals the gain.
        Assert.Equal((0, 100 + 3 * 80, 100 + 3 * 80), (spot.IsPlaying, spot.SpotExp, end.DateResult.SpotExp));
        Assert.InRange(int.Parse(spot.LotResult), 0, 4);
        Assert.Equal(money + 1000, end.UserData.Money);
        Assert.Equal(3,
            end.DateResult.ResultDataList.Count(static reward => reward.RewardId == Silver && reward.Quantity == 1));
        // At least, not exactly, since the drawn rewards may bring more of the same.
        Assert.True(Held(Silver) >= silver + 3 && Held(Gold) >= gold + 2);
        Assert.Equal((9, 8, 10), (Held(Bread), Held(Flowers), Held(Book)));
        var heroine = end.TUserHeroineInventoryList.Single();
        Assert.Equal((100, GameDefine.POINT_DATING_COUNT), (heroine.Exp, heroine.DatingScore));
    }

    [Fact]
    public void The_next_place_opens_at_a_level_of_the_one_before_and_a_full_place_grows_no_more()
    {
        Assert.NotNull(Refused("start", new RequestStart { DatingId = Forest }));
        // Exactly the experience of the needed level, so the lowest sufficient value is tested.
        device.Change(static player => player.All<DateSpot>().Add(new() { Id = Market, SpotExp = ExpOf(OutingRules.LevelForNextSpot) }));
        device.Change(static player => player.All<DateSpot>().Add(new() { Id = Forest, SpotExp = ExpOf(OutingRules.TopSpotLevel) }));

        Start(Forest);
        var end = device.Call<ResponseEnd>("dating/end", Presents(Forest, (Flowers, 5)));

        // The outing and five presents would add experience, but the place stays at the top
        // level's value.
        Assert.Equal(ExpOf(OutingRules.TopSpotLevel), end.DateSpotList.Single().SpotExp);
        Assert.Equal([OutingRules.TopSpotLevel], Get().GetCharmLvList);
        // Places without any visit are listed too.
        Assert.Equal(Testbed.Master.Rows<MDating>().Count, Get().DateSpotList.Count);
    }

    [Fact]
    public void A_memento_is_given_for_the_best_days_and_only_once()
    {
        var given = new List<int>();
        // The clock stands still; a "day" is one more outing, with its ticket and flowers replaced
        // first. At least one of the forty has to go well, or the list below stays empty.
        for (var day = 0; day < 40; day++)
        {
            device.Change(static player => player.Give(eRewardTypes.Item, Flowers, 5));
            device.Change(static player => player.Give(eRewardTypes.Item, OutingRules.TicketItemId, 1));
            Start(Market);
            var end = device.Call<ResponseEnd>("dating/end", Presents(Market, (Flowers, 5)));
            // The result counts ranks upwards from D, so the distance from D to A is the lowest
            // best day.
            var isBest = int.Parse(end.DateSpotList.Single().LotResult) >= (int)(DateResultRank.A - DateResultRank.D);
            if (end.DateResult.MemorabiliaFlagNo != Mementos.None)
                given.Add(end.DateResult.MemorabiliaFlagNo);
            // A memento demands a best day, but a best day may come without one, as it does once
            // the memento is owned.
            Assert.True(isBest || end.DateResult.MemorabiliaFlagNo == Mementos.None);
        }
        Assert.Equal([1], given);
        Assert.Equal("1", device.Read(static player => player.Heroines.First(static heroine => heroine.HeroineId == 1).MemorabiliaFlag));
    }

    [Fact]
    public void Who_gives_up_an_outing_is_free_for_the_next_and_has_no_ticket_back()
    {
        Start(Market);
        Assert.NotNull(Refused("start", new RequestStart { DatingId = OthersMarket }));

        var left = device.Call<ResponseCancel>("dating/cancel", new RequestCancel { DatingId = Market }).DateSpotList;

        Assert.Equal((0, ""), (left.IsPlaying, left.LotResult));
        Assert.Equal(1, Start(OthersMarket).DateSpotList.IsPlaying);
        // Two starts cost two of the ten tickets; giving up returned none.
        Assert.Equal(8, Held(OutingRules.TicketItemId));
    }

    [Fact]
    public void Nothing_is_taken_on_trust()
    {
        Assert.NotNull(Refused("start", new RequestStart { DatingId = StrangersMarket }));
        Assert.NotNull(Refused("start", new RequestStart { DatingId = 9 }));
        // Neither giving up nor ending works before an outing has started.
        Assert.NotNull(Refused("cancel", new RequestCancel { DatingId = Market }));
        Assert.NotNull(Refused("end", Presents(Market)));
        Start(Market);
        // In turn: a place that is not the open one, counts of zero, below zero and far above what
        // is held, six presents where five are accepted, one item named twice, items that are
        // refused as presents, and an item without a count. The outing stays open through these
        // refusals.
        Assert.All((RequestEnd[])
        [
            Presents(OthersMarket), Presents(Market, (Bread, 0)), Presents(Market, (Bread, -1)), Presents(Market, (Bread, int.MaxValue)),
            Presents(Market, (Bread, 3), (Flowers, 3)), Presents(Market, (Bread, 1), (Bread, 1)), Presents(Market, (Silver, 1)),
            Presents(Market, (321, 5)), new() { DatingId = Market, ItemIdList = { Bread } }
        ], request => Assert.NotNull(Refused("end", request)));

        // With nothing left, the open outing can still end without presents, but a new one lacks
        // its ticket.
        device.Change(static player => player.Items.ToList().ForEach(static item => item.Quantity = 0));
        device.Call<ResponseEnd>("dating/end", Presents(Market));
        Assert.NotNull(Refused("start", new RequestStart { DatingId = Market }));
        Assert.NotNull(server.NewPlayer().Refusal("dating/start", new RequestStart { DatingId = Market }));
    }

    /// <summary>
    /// The experience at which a level begins, read from the same table as the server's, so the
    /// tests hold no copied numbers.
    /// </summary>
    static int ExpOf(int level) => Testbed.Master.Curve(eExpType.Dating).Stage(level)!.Exp;

    /// <summary>
    /// Items and counts are two lists matched by position. Without presents both are empty.
    /// </summary>
    static RequestEnd Presents(int outing, params (int Item, int Count)[] presents) => new()
    {
        DatingId = outing, ItemIdList = { presents.Select(static given => given.Item) },
        ItemQuantityList = { presents.Select(static given => given.Count) }
    };

    ResponseGet Get() => device.Call<ResponseGet>("dating/get", new RequestGet());

    ResponseStart Start(int outing) =>
        device.Call<ResponseStart>("dating/start", new RequestStart { DatingId = outing });

    /// <summary>
    /// Gives null when the request was accepted, and then its effects stay.
    /// </summary>
    GameError? Refused(string path, Google.Protobuf.IMessage request) => device.Refusal($"dating/{path}", request);

    int Held(int item) => device.Read(player => player.Quantity(item));
}
