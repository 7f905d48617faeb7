using Nerith.Api.Shop;

namespace Nerith.Server;

/// <summary>Goods for the game's own currencies. A player can buy what the list shows, and nothing else.</summary>
static class Shops
{
    enum Replenishment { Never, Daily, Weekly, Monthly }

    /// <param name="Delivery">Names the stock that the count belongs to, such as a day's or an opening's.</param>
    sealed record Tally(string Delivery, int Count);

    [State("goods bought")]
    sealed class Bought
    {
        public Dictionary<int, Tally> Goods { get; init; } = [];
    }

    public static IEnumerable<Goods> GoodsOf(this Player player, int eventId) =>
        from row in player.Realm.Master.Rows<MShop>()
        where row.EventId == eventId && IsOnSale(player, row)
        select Describe(player, row);

    [Operation("api/shop/get")]
    static ResponseGet Get(Player player, RequestGet request) =>
        new() { GoodsList = { player.GoodsOf(request.EventId) } };

    [Operation("api/shop/buy")]
    static ResponseBuy Buy(Player player, RequestBuy request)
    {
        var count = request.BuyCount;
        if (player.Realm.Master.Find<MShop>(request.ShopId) is not { } row || !IsOnSale(player, row))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "この商品は現在販売されていません");
        if (count > (row.LimitCount > 0 ? Left(player, row) : GameDefine.MAX_SHOP_LIMIT_NUM))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "購入できる個数を超えています");

        var price = ShopRules.Discounted(row.ConsumeQuantity, row.ConsumeDiscount);
        player.Take((eRewardTypes)row.ConsumeType, row.ConsumeId, player.Times(count, price));
        foreach (var (kind, id, quantity) in RewardsOf(row))
            player.Give((eRewardTypes)kind, id, player.Times(count, quantity));
        player.RefuseOverflow();
        if (row.LimitCount > 0)
            player.State<Bought>().Goods[row.Id] = new(DeliveryOf(player, row),
                row.LimitCount - Left(player, row) + count);
        player.Raise(new GoodsBought(row.Id, count));

        var answer = player.Answer<ResponseBuy>();
        answer.GoodsList.Add(player.GoodsOf(row.EventId));
        return answer;
    }

    /// <summary>Fails if some of what was bought went to the present box for lack of room: that is not sold.</summary>
    public static void RefuseOverflow(this Player player)
    {
        if (player.Announced<PresentSent>().Any())
            throw new GameError(ErrorCode.InvalidInventoryOperation, Refusals.TooManyCrystals);
    }

    static bool IsOnSale(Player player, MShop row) => player.Realm.IsWithin(row.StartAt, row.EndAt)
        && (row.ConditionId == 0 || player.Realm.IsRunningUntil(player.EndOfOffer(row.ConditionId)))
        && (row.CategoryId != LimitedShop.Category || LimitedShop.Sells(player, row));

    static int Left(Player player, MShop row) =>
        player.State<Bought>().Goods.GetValueOrDefault(row.Id) is { } tally && tally.Delivery == DeliveryOf(player, row)
            ? Math.Max(row.LimitCount - tally.Count, 0)
            : row.LimitCount;

    /// <summary>
    /// The name of the stock that is on sale now. Goods that are never replenished still come anew with each round of
    /// their event.
    /// </summary>
    static string DeliveryOf(Player player, MShop row) => (Replenishment)row.Replenishment switch
    {
        _ when row.CategoryId == LimitedShop.Category =>
            $"opening {player.User.OpenLimitedCount} until {player.User.CloseLimitedAt}",
        Replenishment.Daily => $"day {player.Realm.Today}",
        Replenishment.Weekly => $"week {GameCalendar.WeekOf(player.Realm.Today)}",
        Replenishment.Monthly =>
            FormattableString.Invariant($"month {DateTime.UnixEpoch.AddDays(player.Realm.Today):yyyy-MM}"),
        _ => row.EventId == 0 ? "" : row.StartAt
    };

    public static IEnumerable<(int Kind, int Id, int Quantity)> RewardsOf(MShop row) =>
        from reward in row.Slots()
        where reward.RewardType != (int)eRewardTypes.None
        select (reward.RewardType, reward.RewardId, reward.Quantity);

    /// <summary>A row as the list shows it. Rewards and price have the same field names in both.</summary>
    static Goods Describe(Player player, MShop row)
    {
        var goods = new Goods();
        foreach (var field in Goods.Descriptor.Fields.InFieldNumberOrder())
            if (MShop.Descriptor.FindFieldByName(field.Name) is { } column)
                field.Accessor.SetValue(goods, column.Accessor.GetValue(row));
        goods.LimitCount = row.LimitCount > 0 ? Left(player, row) : ShopRules.Unlimited;
        goods.LimitAt = (int)player.EndOfOffer(row.ConditionId);
        return goods;
    }
}
