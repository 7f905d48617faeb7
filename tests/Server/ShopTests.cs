/*
 * Checks what the shop and the piece exchange sell, at which price and how often, and that the
 * master data offers no way to trade in a circle for a gain. Most tests buy through "shop/buy" as
 * a player made by Rich, and look at the goods with Find, which asks the server again on each
 * call. Days and hours pass by moving server.Now. The circle test needs no server calls: it works
 * on the list from EndlessOffers.
 */
using Nerith.Api.Piece;
using Nerith.Api.Shop;

namespace Nerith.Server.Tests;

public sealed class ShopTests : IDisposable
{
    /// <summary>
    /// These are ids of goods in the shop, except IronItem, which is the item that Iron gives.
    /// </summary>
    const int Iron = 304, IronItem = 150, SkipTickets = 3, WelcomeOffer = 501, PedlarsDew = 511;

    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    static RequestBuy Buying(int goods, int count = 1) => new() { ShopId = goods, BuyCount = count };

    static Goods? Find(Device device, int id) =>
        device.Call<Api.Shop.ResponseGet>("shop/get", new Api.Shop.RequestGet()).GoodsList.FirstOrDefault(
            goods => goods.Id == id);

    /// <summary>
    /// Only free crystals are given, so goods that want paid ones stay out of reach.
    /// </summary>
    Device Rich() =>
        server.NewPlayer(static player => (player.User.Money, player.User.FreeCrystal) = (1_000_000, 100_000));

    [Fact]
    public void Goods_cost_their_sale_price_and_come_back_the_next_day()
    {
        var device = Rich();
        // Read first, because a new player may already hold some. Five purchases add 25, so one
        // gives 5, and they cost 5 * 1600 = 8000.
        var held = device.Read(static player => player.Quantity(IronItem));
        var answer = device.Call<ResponseBuy>("shop/buy", Buying(Iron, 5));

        Assert.Equal(1_000_000 - 5 * 1600, answer.UserData.Money);
        Assert.Equal(held + 25, Assert.Single(answer.TUserItemInventoryList).Quantity);
        Assert.Equal(0, answer.GoodsList.Single(static goods => goods.Id == Iron).LimitCount);
        Assert.NotNull(device.Refusal("shop/buy", Buying(Iron)));
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(5, Find(device, Iron)!.LimitCount);
    }

    [Theory]
    [InlineData(Iron, 0)]
    [InlineData(Iron, -1)]
    [InlineData(Iron, 6)]             // beyond the stock
    [InlineData(SkipTickets, 1000)]   // beyond any dialog
    [InlineData(101, 1)]              // for paid crystals only
    [InlineData(WelcomeOffer, 1)]     // not offered yet
    [InlineData(PedlarsDew, 1)]       // the pedlar is away
    [InlineData(2501, 1)]             // no points, and its event rests
    [InlineData(99999, 1)]
    public void What_a_player_cannot_have_is_refused(int goods, int count) =>
        Assert.NotNull(Rich().Refusal("shop/buy", Buying(goods, count)));

    [Fact]
    public void Nothing_is_sold_that_has_no_room()
    {
        var device = Rich();
        // Filled up to 9990, two purchases would make 10000 and are refused, while one makes 9995
        // and fits. Refusal returns null when the call went through.
        device.Change(static player => player.Give(eRewardTypes.Item, IronItem, 9990 - player.Quantity(IronItem)));
        Assert.Contains("所持上限", device.Refusal("shop/buy", Buying(Iron, 2))?.Message);
        Assert.Null(device.Refusal("shop/buy", Buying(Iron, 1)));
    }

    [Fact]
    public void An_offer_runs_once_from_the_first_day()
    {
        var device = Rich();
        device.Change(static player => player.Raise(new CameHome(new())));
        Assert.Equal(server.Now.AddDays(3).ToUnixTimeSeconds(), Find(device, WelcomeOffer)!.LimitAt);
        server.Now += TimeSpan.FromDays(3);
        // The event that started the offer is raised again, so the missing offer shows that it
        // does not start a second time, and not just that it ran out.
        device.Change(static player => player.Raise(new CameHome(new())));
        Assert.Null(Find(device, WelcomeOffer));
    }

    [Fact]
    public void The_pedlar_comes_three_times_a_day_and_stays_an_hour()
    {
        var device = Rich();
        // One point short of a visit brings nobody; the single point that follows does.
        device.Change(static player => player.CountForPedlar(LimitedShop.StaminaPerVisit - 1));
        Assert.Null(Find(device, PedlarsDew));
        device.Change(static player => player.CountForPedlar(1));
        // Buys the whole stock of 2, so that the last line can show that a later visit brings it
        // anew.
        device.Call<ResponseBuy>("shop/buy", Buying(PedlarsDew, 2));
        server.Now += TimeSpan.FromHours(1);
        Assert.Null(Find(device, PedlarsDew));

        // With the visit above, these would make five, but the count stops at 3. Each visit is
        // closed before the next, so that one still open is not what holds the count back.
        for (var visit = 0; visit < 4; visit++)
        {
            device.Change(static player => player.CountForPedlar(LimitedShop.StaminaPerVisit));
            device.Call<ResponseClose>("shop/close", new RequestClose());
        }
        Assert.Equal(3, device.User.OpenLimitedCount);
        server.Now += TimeSpan.FromDays(1);
        device.Change(static player => player.CountForPedlar(LimitedShop.StaminaPerVisit));
        Assert.Equal((1, 2), (device.User.OpenLimitedCount, Find(device, PedlarsDew)!.LimitCount));
    }

    [Fact]
    public void Pieces_get_dearer_by_steps()
    {
        // Tops the pieces up to exactly 1000, whatever the player started with, for the sum at the
        // end.
        var device = server.NewPlayer(static player => player.Give(eRewardTypes.Item, 900, 1000 - player.Quantity(900)));
        var character = device.Read(static player => player.Characters.First().CharacterId);
        RequestExchange Taking(int count) => new() { CharacterId = character, GetFragmentNum = count };

        // A step holds 25 pieces, and one exchange may not reach beyond it.
        Assert.NotNull(device.Refusal("piece/exchange", Taking(26)));
        Assert.NotNull(device.Refusal("piece/exchange", new RequestExchange { CharacterId = 56, GetFragmentNum = 1 }));
        // The query is lazy: the exchanges happen only when ToList runs below, and enumerating it
        // again would exchange again.
        var steps = Enumerable.Range(0, 5).Select(_ => device.Call<ResponseExchange>("piece/exchange", Taking(25))
            .ExchangePieceList.Single(row => row.CharacterId == character)).Select(static row => (row.Rate, row.Stock));
        // Each answer tells the rate and stock of the next step; a stock of -1 has no end. The
        // rates paid are 1, 2, 3, 4 and 5, which makes 25 * 15 = 375 pieces.
        Assert.Equal([(2, 25), (3, 25), (4, 25), (5, -1), (5, -1)], steps.ToList());
        Assert.Equal(1000 - 25 * 15, device.Read(static player => player.Quantity(900)));
    }

    /// <summary>
    /// Whatever a player begins with: buying, exchanging, forging and selling never bring more of it back.
    /// </summary>
    [Fact]
    public void Nothing_can_be_traded_in_a_circle_for_a_gain()
    {
        const int LongestWay = 20;
        var offers = EndlessOffers().ToList();
        foreach (var first in offers.SelectMany(static offer => offer.Costs).Select(static cost => cost.Thing).Distinct())
        {
            // Holds, for each thing reached so far, the least amount of the first thing that buys
            // one of it.
            var prices = new Dictionary<(eRewardTypes, int), double> { [first] = 1 };
            // Each round can lengthen the chains of trades by at least one offer. The filter is
            // evaluated while prices grows, so an offer may already use what was priced earlier in
            // the same round.
            for (var step = 0; step < LongestWay; step++)
                foreach (var (name, costs, gain, quantity) in offers.Where(offer => offer.Costs.All(cost => prices.ContainsKey(cost.Thing))))
                {
                    var price = costs.Sum(cost => cost.Quantity * prices[cost.Thing]) / quantity;
                    // If 100 money bought an item that sells for 150, one money would cost 100 /
                    // 150 = 0.67 of itself, and the test would fail.
                    Assert.True(gain != first || price >= 1,
                        $"{name} ends a circle in which {price:0.00} {first} becomes a whole one.");
                    prices[gain] = Math.Min(price, prices.GetValueOrDefault(gain, double.MaxValue));
                }
        }
    }

    /// <summary>
    /// Lists the trades that can be repeated without end, each as its costs, its gain and the
    /// quantity gained. Thing brings the ids into one form, since a circle is only noticed when the
    /// same currency has the same key on both sides.
    /// </summary>
    static IEnumerable<(string Name, List<((eRewardTypes, int) Thing, int Quantity)> Costs, (eRewardTypes, int) Gain, int Quantity)> EndlessOffers()
    {
        var master = Testbed.Master;
        // Limited goods count too if they are replenished. A row with several rewards becomes one
        // offer for each of them, at the full price.
        foreach (var row in master.Rows<MShop>().Where(static row => row.LimitCount <= 0 || row.Replenishment > 0))
            foreach (var (kind, id, quantity) in Shops.RewardsOf(row))
                yield return ($"shop {row.Id}",
                    [(Thing(row.ConsumeType, row.ConsumeId), ShopRules.Discounted(row.ConsumeQuantity, row.ConsumeDiscount))],
                    Thing(kind, id), quantity);
        foreach (var row in master.Rows<MExchange>().Where(static row => row.LimitCount <= 0))
            yield return ($"exchange {row.Id}",
                [.. Trades.CostsOf(row).Select(static cost => (Thing(cost.ConsumeType, cost.ConsumeId), cost.ConsumeQuantity))],
                Thing(row.RewardType, row.RewardId), row.RewardQuantity);
        foreach (var row in master.Rows<MWeapon>())
        {
            var weapon = Thing((int)eRewardTypes.Weeapon, row.Id);
            yield return ($"the sale of weapon {row.Id}", [(weapon, 1)], Thing((int)eRewardTypes.Money, 0), Math.Max(row.SellPrice, 1));
            // A recipe that forges a weapon out of another one has that weapon among its costs, as
            // well as the materials.
            var lesser = row.ConsumeWeaponId == 0
                ? []
                : new[] { (Thing((int)eRewardTypes.Weeapon, row.ConsumeWeaponId), 1) };
            if (row.HasRecipe())
                yield return ($"the recipe of weapon {row.Id}",
                    [.. row.Materials().Select(static one => (Thing((int)one.Type, one.Id), one.Quantity)), .. lesser], weapon, 1);
        }

        // Currencies have ids that say nothing, but for crystals that were paid for.
        static (eRewardTypes, int) Thing(int kind, int id) => (eRewardTypes)kind switch
        {
            eRewardTypes.Money => (eRewardTypes.Money, 0),
            eRewardTypes.Crystal => (eRewardTypes.Crystal, id == Inventory.PaidCrystal ? id : 0),
            var other => (other, id)
        };
    }
}
