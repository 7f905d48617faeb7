/*
 * Builds the requests for purchases, shops, exchanges, draws and the battle pass. Lookups go
 * through Read, calls that take something from the player mostly through Spend, and the rest
 * through Post. A RequestObject fixes its time and vector when it is built and keeps them for its
 * retries, by which the server tells a repeat from a second purchase; buying again therefore needs
 * a new call of the method. A request marked as spending logs an error if it starts from a named
 * button that is not marked as costing something.
 */
using Nerith.Api.Product;

namespace Nerith.Networking;

/// <summary>Everything that is bought, drawn or traded.</summary>
public static partial class API
{
    public static RequestObject<ResponseGetList> GetProductList() =>
        Read("api/product/get_list", new RequestGetList(), ResponseGetList.Parser);

    /// <param name="type">1 purchases, 2 those whose currency is still held, 3 those whose currency has expired.</param>
    public static RequestObject<ResponseGetHistory> GetProductHistory(int type, int page) =>
        Read("api/product/get_history", new RequestGetHistory { Type = type, PageNo = page }, ResponseGetHistory.Parser);

    /// <summary>
    /// The three optional texts become "" because protobuf string fields reject null. With a single
    /// attempt, a failure reaches the subscriber at once as a failed completion, instead of waiting
    /// for the player to choose a retry.
    /// </summary>
    public static RequestObject<ResponseBeginPurchase> BeginPurchase(
        int productId, string? receipt, string? signature, string? message, int ageRange = 0) =>
        Spend("api/product/begin_purchase", new RequestBeginPurchase
        {
            ProductId = productId, PlatformReceipt = receipt ?? "", AndroidSignature = signature ?? "",
            Message = message ?? "", AgeRange = ageRange
        }, ResponseBeginPurchase.Parser, attempts: 1);

    /// <summary>
    /// Only the receipt, signature and message may be null; paxoraId has no fallback, so null
    /// throws while the message is being built. It is tried once, like BeginPurchase, so the
    /// subscriber must handle a failed completion.
    /// </summary>
    public static RequestObject<ResponseCommitPurchase> CommitPurchase(
        string paxoraId, string? receipt, string? signature, string? message) =>
        Post("api/product/commit_purchase", new RequestCommitPurchase
        {
            PaymentIdForPaxora = paxoraId, PlatformReceipt = receipt ?? "", AndroidSignature = signature ?? "",
            Message = message ?? ""
        }, ResponseCommitPurchase.Parser, attempts: 1);

    /// <summary>
    /// Carries nothing but the product id, with no receipt or signature. The single attempt hands a
    /// failure to the subscriber here too.
    /// </summary>
    public static RequestObject<ResponsePayPurchaseOrvex> PayPurchaseOrvex(int productId) =>
        Spend("api/product/pay_purchase_orvex", new RequestPayPurchaseOrvex { ProductId = productId },
            ResponsePayPurchaseOrvex.Parser, attempts: 1);

    /// <param name="eventId">0 for the regular shops.</param>
    public static RequestObject<Api.Shop.ResponseGet> ShopGet(int eventId) =>
        Read("api/shop/get", new Api.Shop.RequestGet { EventId = eventId }, Api.Shop.ResponseGet.Parser);

    /// <summary>
    /// One request covers the whole amount: ShopBuy(4, 3) sends ShopId 4 and BuyCount 3 in a single
    /// call, not three calls.
    /// </summary>
    public static RequestObject<Api.Shop.ResponseBuy> ShopBuy(int shopId, int amount) =>
        Spend("api/shop/buy", new Api.Shop.RequestBuy { ShopId = shopId, BuyCount = amount }, Api.Shop.ResponseBuy.Parser);

    public static RequestObject<Api.Shop.ResponseClose> ShopClose() =>
        Post("api/shop/close", new Api.Shop.RequestClose(), Api.Shop.ResponseClose.Parser);

    public static RequestObject<Api.Piece.ResponseGet> PieceGet() =>
        Read("api/piece/get", new Api.Shop.RequestGet(), Api.Piece.ResponseGet.Parser);

    public static RequestObject<Api.Piece.ResponseExchange> PieceExchange(int characterId, int amount) =>
        Spend("api/piece/exchange", new Api.Piece.RequestExchange { CharacterId = characterId, GetFragmentNum = amount },
            Api.Piece.ResponseExchange.Parser);

    public static RequestObject<Api.Exchange.ResponseGet> ExchangeGet() =>
        Read("api/exchange/get", new Api.Exchange.RequestGet(), Api.Exchange.ResponseGet.Parser);

    public static RequestObject<Api.Exchange.ResponseChange> ExchangeChange(int exchangeId, int changeCount) =>
        Spend("api/exchange/change", new Api.Exchange.RequestChange { ExchangeId = exchangeId, ChangeCount = changeCount },
            Api.Exchange.ResponseChange.Parser);

    /// <summary>
    /// TargetNo is a repeated field and the braces add one element to it, so SoulTrade(3, 8) sends
    /// GachaId 3 and TargetNo [8]. Each call names just one target.
    /// </summary>
    public static RequestObject<Api.Soul.ResponseTrade> SoulTrade(int gachaId, int targetNo) =>
        Spend("api/soul/trade", new Api.Soul.RequestTrade { GachaId = gachaId, TargetNo = { targetNo } },
            Api.Soul.ResponseTrade.Parser);

    public static RequestObject<Api.Gacha.ResponseGet> GachaGet() =>
        Read("api/gacha/get", new Api.Gacha.RequestGet(), Api.Gacha.ResponseGet.Parser);

    /// <summary>
    /// Build a new request for each draw. Subscribing again to one that has ended only delivers the
    /// earlier answer and draws nothing.
    /// </summary>
    public static RequestObject<Api.Gacha.ResponseDraw> GachaDraw(int gachaSellId) =>
        Spend("api/gacha/draw", new Api.Gacha.RequestDraw { GachaSellId = gachaSellId }, Api.Gacha.ResponseDraw.Parser);

    /// <summary>
    /// The request names neither a pass nor a price, so what is bought is up to the server.
    /// </summary>
    public static RequestObject<Api.Battlepass.ResponseBuyPass> BattlePassBuy() =>
        Spend("api/battlepass/buy_pass", new Api.Battlepass.RequestBuyPass(), Api.Battlepass.ResponseBuyPass.Parser);

    public static RequestObject<Api.Battlepass.ResponseBuyXp> BattlePassXpBuy(int quantity) =>
        Spend("api/battlepass/buy_xp", new Api.Battlepass.RequestBuyXp { BuyQuantity = quantity },
            Api.Battlepass.ResponseBuyXp.Parser);

    public static RequestObject<Api.Battlepass.ResponseReward> BattlePassReward() =>
        Read("api/battlepass/reward", new Api.Battlepass.RequestReward(), Api.Battlepass.ResponseReward.Parser);

    public static RequestObject<Api.Campaign.ResponseGet> CampaignGet() =>
        Read("api/campaign/get", new Api.Campaign.RequestGet(), Api.Campaign.ResponseGet.Parser);

    /// <summary>
    /// Uses Post and not Spend, as it adds crystals instead of taking them. The isFree number is
    /// passed on unchanged.
    /// </summary>
    public static RequestObject<Api.Debugcrystal.ResponseAddCrystal> DebugCrystalAddCrystal(int quantity, int isFree) =>
        Post("api/debugcrystal/add_crystal",
            new Api.Debugcrystal.RequestAddCrystal { Quantity = quantity, IsFree = isFree },
            Api.Debugcrystal.ResponseAddCrystal.Parser);
}
