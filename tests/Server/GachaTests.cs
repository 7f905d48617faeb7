/*
 * Checks the gacha from its drawing rules up to its requests: rates, guarantees, prices, limits,
 * opening conditions, bookkeeping and the trade of points. Statistical tests draw in bulk straight
 * from the player or the master tables and hand the ids to AssertRates, which compares them with
 * the percentages shown to players. The others send gacha/draw, gacha/get or soul/trade through a
 * device and compare the answer with the stored player. The master tables are shared by all tests,
 * while xUnit builds a new instance, and with it a new Testbed, for each test case.
 */
using System.Globalization;
using Nerith.Api.DataUserInventory;
using Nerith.Api.Gacha;
using Nerith.Gacha;
using RequestTrade = Nerith.Api.Soul.RequestTrade;
using ResponseTrade = Nerith.Api.Soul.ResponseTrade;

namespace Nerith.Server.Tests;

public sealed class GachaTests : IDisposable
{
    const int First = 1, Daily = 8, Sure = 9, TicketOne = 21, CrystalOne = 22, PaidOne = 23, TicketTen = 24,
        CrystalTen = 25;
    const int CardsTen = 35, PickupTen = 45;

    readonly Testbed server = new();

    static MasterTables Master => Testbed.Master;

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_hundred_thousand_draws_agree_with_the_rates_that_are_shown()
    {
        var sell = Master.Get<MGachaSell>(PickupTen);
        // One player draws ten prizes 10,000 times inside a single Read, without a request for
        // each. ToList forces the draws to happen there.
        var draws = server.NewPlayer().Read(player => Enumerable.Range(0, 10_000).Select(_ =>
        {
            // The price is refilled and the fragments are emptied before each round, so neither a
            // lack of crystals nor a growing pile from duplicates can influence later rounds.
            player.User.FreeCrystal = sell.Cost;
            foreach (var character in player.Characters)
                character.Fragment = 0;
            return player.Draw(sell).ConvertAll(static shown => shown.ResultData.RewardId);
        }).ToList());

        var pools = Master.PoolsOf(sell);
        // The first nine prizes of a ten-draw come from pools[0] and the tenth from pools[1], so
        // they are judged apart: 90,000 prizes against one, 10,000 against the other.
        AssertRates(pools[0], [.. draws.SelectMany(static ten => ten[..9])]);
        AssertRates(pools[1], [.. draws.Select(static ten => ten[9])]);
        Assert.Equal(["4.00%", "18.00%", "78.00%"], pools[0].ByRarity.Select(pools[0].RateOf));
    }

    [Theory]
    [InlineData(First, 3, "★3")]
    [InlineData(Sure, 3, "★3")]
    [InlineData(CrystalTen, 2, "★2以上")]
    [InlineData(CardsTen, 2, "SR以上")]
    [InlineData(PickupTen, 2, "★2以上")]
    public void The_last_draw_keeps_its_guarantee(int sellId, int rarity, string promise)
    {
        var sell = Master.Get<MGachaSell>(sellId);
        // The seed is fixed by the sell's id, so a run repeats the same draws and cannot fail by
        // chance on one day only.
        var luck = new SystemRandom(new Random(sellId));
        var last = Enumerable.Range(0, 10_000).Select(_ => Master.Draw(sell, luck)[^1]).ToList();
        // The minimum has to equal the promised rarity: a lower one would break the guarantee, and
        // a higher one would mean that the promised rarity never came up in 10,000 draws.
        Assert.Equal(rarity, last.Min(static prize => prize.Type == eRewardTypes.Card
            ? Master.Get<MCard>(prize.Id).Rare
            : Master.Get<MCharacter>(prize.Id).Rare));
        Assert.Equal(promise, Master.PoolsOf(sell)[^1].Guarantee);
        AssertRates(Master.PoolsOf(sell)[^1], last.ConvertAll(static prize => prize.Id));
    }

    /// <summary>
    /// In the first case a price of 150 takes all 100 free crystals and 50 of the 60 paid ones,
    /// leaving 10. The PaidOne cases show that 999 free crystals do not help when 49 paid ones fall
    /// short of 50.
    /// </summary>
    [Theory]
    [InlineData(CrystalOne, 100, 60, 0, "0 10 0")]    // free crystals go first
    [InlineData(CrystalTen, 1499, 0, 10, null)]
    [InlineData(PaidOne, 999, 50, 0, "999 0 0")]
    [InlineData(PaidOne, 999, 49, 0, null)]
    [InlineData(TicketOne, 999, 0, 1, "999 0 0")]
    [InlineData(TicketTen, 9999, 0, 9, null)]
    [InlineData(Sure, 9999, 0, 9, null)]              // there is no record of that ticket at all
    public void A_draw_takes_its_price_or_nothing(int sell, int free, int paid, int tickets, string? left)
    {
        var device = server.NewPlayer(player =>
            (player.User.FreeCrystal, player.User.PaidCrystal, Ticket(player).Quantity) = (free, paid, tickets));
        var refusal = device.Refusal("gacha/draw", new RequestDraw { GachaSellId = sell });
        // A shortage of tickets is reported with the same code as a shortage of crystals.
        Assert.Equal(left is null ? ErrorCode.ChargedStonesAreRunningShort : null, refusal?.Code);
        // After a refusal the three amounts must be what they were before.
        Assert.Equal(left ?? $"{free} {paid} {tickets}",
            device.Read(static player => $"{player.User.FreeCrystal} {player.User.PaidCrystal} {Ticket(player).Quantity}"));

        static TUserGachaTicketInventory Ticket(Player player) => player.All<TUserGachaTicketInventory>().First();
    }

    [Fact]
    public void What_has_reached_its_limit_is_neither_offered_nor_drawn_until_the_limit_is_lifted()
    {
        // Clearing the flags first lets the later comparison prove that the draws set the one
        // tutorial bit and no other.
        var device = server.NewPlayer(static player => player.User.TutorialFlags = 0);
        foreach (var sell in new[] { First, Daily })
        {
            Assert.Contains(sell, Offered(device));
            // The answer to the draw itself must already leave the exhausted offer out, not just
            // the next gacha/get.
            Assert.DoesNotContain(Draw(device, sell).GachaList, offer => offer.GachaSellId == sell);
            Assert.NotNull(device.Refusal("gacha/draw", new RequestDraw { GachaSellId = sell }));
        }
        Assert.Equal(TutorialDefine.BitOf(TutorialDefine.eTutorialIds.GACHA_DRAW_3), device.User.TutorialFlags);
        // Seventeen hours carry the clock past the daily reset, which brings Daily back, while
        // First stays used up.
        server.Now += TimeSpan.FromHours(17);
        Assert.Equal([Daily], Offered(device).Intersect([First, Daily]));
    }

    [Fact]
    public void A_gacha_is_open_only_on_its_conditions()
    {
        var device = server.NewPlayer();
        var forBeginners = new MGacha { Id = 9, ConditionType = (int)eGachaConditionType.Limited, ConditionValue = 3600 };
        // Three reasons to be closed, one in each row: disabled, tied to event 3, and waiting for
        // quest 102, which a new player has not cleared.
        MGacha[] closed =
        [
            new() { Id = 9, Disable = 1 }, new() { Id = 9, EventId = 3 },
            new() { Id = 9, ConditionType = (int)eGachaConditionType.Quest, ConditionValue = 102 }
        ];
        Assert.Equal((true, false), device.Read(player => (player.IsOpen(forBeginners), closed.Any(player.IsOpen))));
        // The limit is 3600 seconds, so a player who is exactly one hour old is already too late.
        server.Now += TimeSpan.FromHours(1);
        Assert.False(device.Read(player => player.IsOpen(forBeginners)));
    }

    [Fact]
    public void The_banner_of_an_event_s_gacha_comes_and_goes_with_the_event()
    {
        var calendar = new EventCalendar(Master);
        // The two dates lie three weeks apart. At both, event 9 must end together with the event
        // that gacha 4 belongs to.
        Assert.All([0, 21], days =>
        {
            var tables = calendar.At(new DateTime(2026, 6, 10).AddDays(days));
            Assert.Equal(tables.Get<MEvent>(tables.Get<MGacha>(4).EventId).EndAt, tables.Get<MEvent>(9).EndAt);
        });
    }

    [Fact]
    public void All_that_an_answer_shows_belongs_to_the_player_and_a_call_that_is_sent_again_is_booked_once()
    {
        var device = server.NewPlayer(static player => player.User.FreeCrystal = 99_000);
        var owned = new HashSet<(int, int)>(device.Read(Units));
        var before = device.Read(Pieces);
        // The visitor identifies the call. Used twice, it makes the second draw a repetition,
        // which gets the first answer again and costs nothing: 99,000 less one price of 1,500 is
        // 97,500.
        var visitor = device.Visit();
        var first = Draw(device, CrystalTen, visitor);
        Assert.Equal(first, Draw(device, CrystalTen, visitor));
        Assert.Equal(97_500, device.User.FreeCrystal);

        // Prepending the first draw keeps the 21 draws in the order in which they happened, on
        // which the check of IsNew depends. ToList sends the requests here, once.
        var shown = Enumerable.Repeat(CardsTen, 20).Select(sell => Draw(device, sell)).Prepend(first).ToList()
            .SelectMany(static draw => draw.ResultList).Select(static result => Assert.Single(result.DisplayList)).ToList();
        foreach (var prize in shown)
            Assert.Equal(owned.Add((prize.ResultData.RewardType, prize.ResultData.RewardId)), prize.IsNew == 1);
        Assert.Equal(owned.Order(), device.Read(Units).Order());

        // A lookup gives an empty sequence for a type that did not occur, so the sums below need
        // no check for missing keys.
        var extras = shown.SelectMany(static prize => prize.ExtendsDataList)
            .ToLookup(static extra => (eRewardTypes)extra.RewardType);
        Assert.Equal(10, extras[eRewardTypes.Fragment].Count());
        Assert.NotEmpty(extras[eRewardTypes.Item]);
        // What duplicates turned into is added to the earlier totals. Fragments and items add
        // their quantities, whereas a card entry stands for one broken limit and a scenario entry
        // for one episode.
        Assert.Equal(
            (before.Own + extras[eRewardTypes.Fragment].Sum(static extra => extra.Quantity),
                before.General + extras[eRewardTypes.Item].Sum(static extra => extra.Quantity),
                before.Breaks + extras[eRewardTypes.Card].Count(),
                before.Stories + extras[eRewardTypes.Scenario].Count()),
            device.Read(Pieces));
        Assert.NotEmpty(first.MissionList);

        static List<(int, int)> Units(Player player) =>
        [
            .. player.Characters.Select(static owned => ((int)eRewardTypes.Character, owned.CharacterId)),
            .. player.Cards.Select(static owned => ((int)eRewardTypes.Card, owned.CardId))
        ];

        static (int Own, int General, int Breaks, int Stories) Pieces(Player player) => (
            player.Characters.Sum(static owned => owned.Fragment), player.Quantity(GameDefine.GENERAL_PIECE_ITEM_ID),
            player.Cards.Sum(static owned => owned.LimitBreakTimes), player.All<TUserScenarioInventory>().Count());
    }

    [Fact]
    public void Points_stop_at_their_cap_and_buy_what_their_own_gacha_offers()
    {
        // Starting at 995, the ten-draw would pass 1000, so the cap cuts the gain down to 5.
        var device = server.NewPlayer(static player => player.State<GachaLedger>().Points[2] = 995);
        Assert.Equal(1000, Draw(device, CrystalTen).GachaList.First(static offer => offer.GachaId == 2).SoulPoint);

        // The rows name a target that the gacha does not offer, or none at all, or too many.
        // Targets 2 and 3 together cost 400 below, so six at that price would need 1,200 of the
        // 1,000 points.
        RequestTrade[] refused =
        [
            new() { GachaId = 3, TargetNo = { 3 } }, new() { GachaId = 5, TargetNo = { 1 } },
            new() { GachaId = 2, TargetNo = { 4 } }, new() { GachaId = 2 },
            new() { GachaId = 2, TargetNo = { 1, 1, 1, 1, 1, 3 } }
        ];
        Assert.All(refused, request => Assert.NotNull(device.Refusal("soul/trade", request)));

        // The balance falls from 1,000 to 600, which also shows that the refused trades took
        // nothing.
        var trade = device.Call<ResponseTrade>("soul/trade", new RequestTrade { GachaId = 2, TargetNo = { 2, 3 } });
        Assert.Equal(600, trade.GachaList.First(static offer => offer.GachaId == 2).SoulPoint);
        Assert.Equal([52, 53], trade.TUserCharacterInventoryList.Select(static owned => owned.CharacterId).Order());
    }

    [Fact]
    public void Featured_prizes_are_likelier_than_others_of_their_rarity_and_can_be_bought_with_points()
    {
        foreach (var gacha in Master.Rows<MGacha>().Where(static gacha => gacha.Id != GachaRules.BeginnerGachaId))
        {
            var featured = Master.Rows<MGachaFeatured>().Where(row => row.GachaId == gacha.Id)
                .Select(static row => row.PickupTargetId).ToHashSet();
            // Subset checks that the second set lies within the first: each featured prize must be
            // among the bonuses, though a bonus need not be featured.
            if (gacha.GachaBonusId != 0)
                Assert.Subset(Master.BonusesOf(gacha.Id).Select(static bonus => bonus.Id).ToHashSet(), featured);
            var pools = Master.SellsOf(gacha.Id).SelectMany(Master.PoolsOf)
                .Where(static pool => pool.Kind != GachaItemType.Titem);
            foreach (var peers in pools.SelectMany(static pool => pool.ByRarity).Where(peers => peers.Any(prize => featured.Contains(prize.Id))))
            {
                // Max needs at least one prize that is not featured in the group; a rarity made up
                // of featured prizes alone would end in an exception here.
                var common = peers.Where(prize => !featured.Contains(prize.Id)).Max(static prize => prize.Weight);
                Assert.All(peers.Where(prize => featured.Contains(prize.Id)),
                    prize => Assert.True(prize.Weight >= 2 * common, $"{gacha.Id}: {prize}"));
            }
        }
    }

    [Fact]
    public void A_bonus_keeps_the_number_of_its_slot_and_is_found_by_the_gacha_s_bonus_id()
    {
        // The clone keeps the changes below away from the master tables that other tests share.
        var tables = Master.File2.Clone();
        tables.MGacha.First(static row => row.Id == 2).GachaBonusId = 3;
        // Slot 1 becomes a gacha ticket, which is not among the expected bonuses. The cards in
        // slots 2 and 3 must keep those numbers instead of moving up to 1 and 2, since a trade
        // names its target by number.
        tables.MGachaBonus.First(static row => row.Id == 3).RewardType1 = (int)eRewardTypes.GachaTicket;
        var bonuses = new MasterTables((Master.File0, Master.File1, tables)).BonusesOf(2);
        Assert.Equal([(2, eRewardTypes.Card), (3, eRewardTypes.Card)],
            bonuses.Select(static bonus => (bonus.TargetNo, bonus.RewardType)));
    }

    /// <summary>Each prize, and each rarity, within four and a half standard deviations of what players read.</summary>
    static void AssertRates(GachaPool pool, List<int> drawn)
    {
        // Chunk(1) makes a group of each single prize, so the same check serves whole rarities and
        // single prizes.
        foreach (var prizes in pool.ByRarity.Select(static rarity => rarity.ToArray()).Concat(pool.Prizes.Chunk(1)))
        {
            var shown = double.Parse(pool.RateOf(prizes).TrimEnd('%'), CultureInfo.InvariantCulture) / 100;
            var expected = drawn.Count * shown;
            // This is the binomial deviation. At 4.00% and 90,000 draws, 3,600 are expected and
            // the slack is about 264, so 3,336 to 3,864 pass. At 100% the slack is zero and every
            // drawn id must be in the group.
            var slack = 4.5 * Math.Sqrt(drawn.Count * shown * (1 - shown));
            Assert.InRange(drawn.Count(id => prizes.Any(prize => prize.Id == id)), expected - slack, expected + slack);
        }
    }

    /// <summary>
    /// Without a visitor each call is a draw of its own; pass the same visitor again to repeat a
    /// call.
    /// </summary>
    static ResponseDraw Draw(Device device, int sell, Visitor? visitor = null) =>
        device.Call<ResponseDraw>("gacha/draw", new RequestDraw { GachaSellId = sell }, visitor);

    static IEnumerable<int> Offered(Device device) =>
        device.Call<ResponseGet>("gacha/get", new RequestGet()).GachaList.Select(static offer => offer.GachaSellId);
}
