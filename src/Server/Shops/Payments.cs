using System.Text.Json;
using Nerith.Api.Paxora;
using Nerith.Api.Product;

namespace Nerith.Server;

/// <summary>
/// Purchases for money. Each is begun, paid at the store, and committed with the store's receipt. Every limit is
/// checked before the player pays; a true receipt is never refused, and never booked twice.
/// </summary>
static class Payments
{
    const string None = "none", Started = "start", Complete = "complete";

    /// <summary>The player's running purchase. It stays until the game deletes it or begins another.</summary>
    [State("payment")]
    public sealed class Payment
    {
        public string Id { get; set; } = "";
        public string Status { get; set; } = None;

        /// <summary>The month in which the player last told an age.</summary>
        public int AgeToldIn { get; set; }
    }

    /// <summary>
    /// An order at the store, kept by the realm under the store's id, so that no second account can use it.
    /// </summary>
    [State("store order")]
    sealed class Order
    {
        public int BookedFor { get; set; }
    }

    sealed record Receipt(string? OrderId, string? ProductId);

    [Operation("api/product/begin_purchase", IsPayment = true)]
    static ResponseBeginPurchase Begin(Player player, RequestBeginPurchase request)
    {
        if (request.PlatformReceipt == "")
            Admit(player, request);
        else
            Verify(player, request.PlatformReceipt, request.AndroidSignature);
        var payment = player.State<Payment>();
        payment.Id = Realm.NewSecret();
        payment.Status = Started;
        return new() { PaymentIdForPaxora = payment.Id };
    }

    [Operation("api/product/commit_purchase", IsPayment = true)]
    static ResponseCommitPurchase Commit(Player player, RequestCommitPurchase request)
    {
        Settle(player, request.PaymentIdForPaxora, request.PlatformReceipt, request.AndroidSignature);
        return player.Answer<ResponseCommitPurchase>();
    }

    [Operation("api/paxora/commit_transaction", IsPayment = true)]
    static ResponseCommitTransaction CommitTransaction(Player player, RequestCommitTransaction request)
    {
        Settle(player, request.PaymentIdForPaxora, request.PlatformReceipt, request.AndroidSignature);
        return new();
    }

    /// <summary>
    /// Refuses to pay with a platform's points: this server is tied to no platform, so nobody has any.
    /// </summary>
    [Operation("api/product/pay_purchase_orvex", IsPayment = true)]
    static ResponsePayPurchaseOrvex PayWithPoints(Player player, RequestPayPurchaseOrvex request) =>
        throw new GameError(ErrorCode.InsufficientFundsOrvexPoints, "Orvexポイントの残高が不足しています");

    [Operation("api/paxora/check_transaction", IsPayment = true)]
    static ResponseCheckTransaction Check(Player player, RequestCheckTransaction request)
    {
        var payment = player.State<Payment>();
        return new()
        {
            UserData = player.User, PaymentIdForPaxora = payment.Id, PaxoraStatus = payment.Status,
            PaxoraType = payment.Status == None ? None : "credit"
        };
    }

    [Operation("api/paxora/delete_payment", IsPayment = true)]
    static ResponseDeletePayment Delete(Player player, RequestDeletePayment request)
    {
        var payment = player.State<Payment>();
        payment.Id = "";
        payment.Status = None;
        return new();
    }

    static void Admit(Player player, RequestBeginPurchase request)
    {
        var user = player.User;
        // Without the store's key no receipt can be checked, and the player would pay for nothing.
        if (StoreSignature.Key is null)
            throw new GameError(ErrorCode.PaxoraInputFailed, "現在ストアはご利用いただけません");
        if (player.Realm.Master.Find<MProduct>(request.ProductId) is not { } row
            || !player.Realm.IsWithin(row.StartAt, row.EndAt)
            || player.Left(row) == 0)
            throw new GameError(ErrorCode.PaxoraInputFailed, "この商品は現在販売されていません");
        if (!ShopRules.HasRoomForCrystals(user.PaidCrystal + user.FreeCrystal, row.Crystals().Paid + row.Crystals().Free))
            throw new GameError(ErrorCode.PaxoraInputFailed, Refusals.TooManyCrystals);
        if (!BracketOf(player, request.AgeRange).MaySpend((long)user.PurchaseMonth + row.Price))
            throw new GameError(ErrorCode.PaxoraInputFailed, Refusals.MonthlyLimit)
            {
                // Otherwise the player could tell another age at the next try.
                KeptChange = realm => BracketOf(realm.ByFollowCode(user.FollowCode)!, request.AgeRange)
            };
    }

    /// <summary>
    /// The age bracket that limits the player's spending. The first age that is told in a month holds for all of it; a
    /// player who tells none counts as the youngest.
    /// </summary>
    static MProductAge BracketOf(Player player, int told)
    {
        var master = player.Realm.Master;
        var payment = player.State<Payment>();
        if (payment.AgeToldIn != player.Realm.Month() && master.Find<MProductAge>(told) is not null)
        {
            payment.AgeToldIn = player.Realm.Month();
            player.User.AgeRange = told;
        }
        return master.Find<MProductAge>(player.User.AgeRange)
            ?? master.Rows<MProductAge>().MinBy(static row => row.LowAge)!;
    }

    /// <summary>Books a receipt and delivers what it names, whatever purchase was begun.</summary>
    static void Settle(Player player, string paymentId, string receipt, string signature)
    {
        var payment = player.State<Payment>();
        if (payment.Status == None || payment.Id != paymentId)
            throw new GameError(ErrorCode.PaxoraGetPaymentFailed, "決済が見つかりません");
        var (order, product) = Verify(player, receipt, signature);
        if (order.BookedFor == 0)
            player.Deliver(product);
        order.BookedFor = player.Id;
        payment.Status = Complete;
    }

    /// <summary>
    /// Checks a receipt and finds its order and its product. If this refuses it, the game gives the receipt up.
    /// </summary>
    static (Order Order, MProduct Product) Verify(Player player, string receipt, string signature)
    {
        if (StoreSignature.Key is { } key && StoreSignature.Fits(receipt, signature, key)
            && Read(receipt) is { OrderId: { Length: > 0 } orderId, ProductId: var productId })
        {
            var order = player.Realm.States.Get<Order>(orderId);
            var product = player.Realm.Master.Rows<MProduct>()
                .FirstOrDefault(row => row.ProductIdForPlatform == productId);
            if (product is not null && (order.BookedFor == 0 || order.BookedFor == player.Id))
                return (order, product);
        }
        throw new GameError(ErrorCode.PaxoraReceiptVerificationFailed, "レシートの検証に失敗しました");
    }

    static Receipt? Read(string receipt)
    {
        try
        {
            return JsonSerializer.Deserialize<Receipt>(receipt, JsonSerializerOptions.Web);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
