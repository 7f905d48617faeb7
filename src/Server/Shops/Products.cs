using System.Globalization;
using Nerith.Api.Debugcrystal;
using Nerith.Api.Product;

namespace Nerith.Server;

/// <summary>The packs of crystals that are sold for money, and which of them a player has bought.</summary>
static class Products
{
    const int PurchasesOnPage = 10;

    enum Listing { All = 1, Held, Expired }

    sealed record Booking(int ProductId, Purchase Purchase);

    [State("purchases")]
    sealed class History
    {
        /// <summary>Oldest first.</summary>
        public List<Booking> Bookings { get; init; } = [];
    }

    /// <summary>The crystals in a pack, as its id at the platform tells them: varcite_{paid}_{free on top}.</summary>
    public static (int Paid, int Free) Crystals(this MProduct row)
    {
        var words = row.ProductIdForPlatform.Split('_');
        return (int.Parse(words[1], CultureInfo.InvariantCulture), int.Parse(words[2], CultureInfo.InvariantCulture));
    }

    /// <summary>The month in which money is counted now; see <see cref="ShopRules.MonthOf"/>.</summary>
    public static int Month(this Realm realm) => MonthOf(realm.Now);

    /// <summary>How often the player may still buy a pack.</summary>
    public static int Left(this Player player, MProduct row) => row.LimitCount <= 0 ? ShopRules.Unlimited
        : Math.Max(row.LimitCount - player.State<History>().Bookings.Count(booking => booking.ProductId == row.Id), 0);

    /// <summary>Begins the month's spending anew when a new month has begun.</summary>
    public static void RenewSpending(this Player player)
    {
        if (player.User.PurchaseMonth > 0 && player.State<History>().Bookings is [.., var last]
            && MonthOf(last.Purchase.BuyAt) != player.Realm.Month())
            player.User.PurchaseMonth = 0;
    }

    /// <summary>Hands over what has been paid for.</summary>
    public static void Deliver(this Player player, MProduct row)
    {
        var (paid, free) = row.Crystals();
        player.Give(eRewardTypes.Crystal, GameDefine.PAY_CRYSTAL_ID, paid);
        player.Give(eRewardTypes.Crystal, GameDefine.FREE_CRYSTAL_ID, free);
        player.User.PurchaseMonth += row.Price;
        player.User.TotalPurchase += row.Price;
        player.State<History>().Bookings.Add(new(row.Id, new Purchase
        {
            Name = row.Name, Price = row.Price, Icon = row.Icon, Disp = row.Disp, BuyAt = player.Realm.Now,
            Crystal = paid, FreeCrystal = free
        }));
    }

    [Operation("api/product/get_list", IsPayment = true)]
    static ResponseGetList List(Player player, RequestGetList request) => new()
    {
        ProductList =
        {
            from row in player.Realm.Master.Rows<MProduct>()
            where player.Realm.IsWithin(row.StartAt, row.EndAt)
            select new Product
            {
                ProductId = row.Id, Name = row.Name, Price = row.Price, Icon = int.Parse(row.Icon, CultureInfo.InvariantCulture),
                Disp = row.Disp, LimitType = row.LimitType, LimitCount = player.Left(row),
                CreditJewelNum = row.Crystals().Paid, BonusJewelNum = row.Crystals().Free,
                ProductIdForPlatform = row.ProductIdForPlatform,
                StartAt = GameCalendar.UnixTimeOf(row.StartAt) ?? 0, EndAt = GameCalendar.UnixTimeOf(row.EndAt) ?? long.MaxValue
            }
        }
    };

    /// <summary>
    /// The player's purchases, newest first, with the crystals that are left of each. The oldest are spent first, and
    /// none expire.
    /// </summary>
    [Operation("api/product/get_history", IsPayment = true)]
    static ResponseGetHistory ListHistory(Player player, RequestGetHistory request)
    {
        var held = player.User.PaidCrystal;
        var purchases = player.State<History>().Bookings.ConvertAll(static booking => booking.Purchase.Clone());
        purchases.Reverse();
        foreach (var purchase in purchases)
        {
            purchase.Remain = Math.Min(held, purchase.Crystal);
            held -= purchase.Remain;
        }
        var pages = purchases.Where(purchase => (Listing)request.Type switch
        {
            Listing.All => true,
            Listing.Held => purchase.Remain > 0,
            _ => false
        }).Chunk(PurchasesOnPage).ToList();
        return new() { TotalPageNum = pages.Count,
            PurchaseList = { pages.ElementAtOrDefault(request.PageNo - 1) ?? [] } };
    }

    [Operation("api/debugcrystal/add_crystal")]
    static ResponseAddCrystal Grant(Player player, RequestAddCrystal request)
    {
        if (!player.Realm.IsForDevelopment)
            throw new GameError(ErrorCode.UserAuthenticationError, "この操作は開発用のサーバーでのみ使えます");
        player.Give(eRewardTypes.Crystal, request.IsFree == 1 ? GameDefine.FREE_CRYSTAL_ID : GameDefine.PAY_CRYSTAL_ID,
            player.Times(request.Quantity, 1));
        return new();
    }

    static int MonthOf(long unixSeconds) => ShopRules.MonthOf(GameCalendar.DateOf(unixSeconds));
}
