using Nerith.Api.Gacha;
using Nerith.UI;
using Offer = Nerith.Api.Gacha.Gacha;

namespace Nerith.Gacha;

/// <summary>
/// The gachas that the server offers, and the draw that the player has chosen. It is destroyed with the gacha's scene.
/// </summary>
public sealed partial class GachaData : Component
{
    public const string DATA_KEY_GACHA_ID = nameof(GachaFirstViewData), DATA_KEY_NOT_FIND_PERMISSION = "NotFindPermission";
    public const int BeginnerGachaId = GachaRules.BeginnerGachaId, MaterialGachaId = GachaRules.MaterialGachaId;

    static readonly PerGame<GachaData?> instance = new(static () => null);

    public static GachaData Instance =>
        instance.Value.Alive() ?? (instance.Value = new Scenode(nameof(GachaData)).Add<GachaData>());

    /// <summary>The gachas that the server offers, in the order in which they are shown.</summary>
    public List<Banner> Banners { get; private set; } = [];

    public ApiGacha? DrawApiGacha { get; set; }

    /// <summary>
    /// The index of the banner that the top screen opens with. After a draw it is the one that was drawn from.
    /// </summary>
    public int DrawIndex { get; set; }

    /// <summary>Whether the scene was asked for a gacha that is not offered.</summary>
    public bool GachaNotFound { get; private set; }

    /// <summary>
    /// Stands in for the free draw of the day once that is used: the server leaves it out then, but its banner stays
    /// and says that it is used.
    /// </summary>
    static Offer UsedMaterialGacha => new()
    {
        GachaId = MaterialGachaId, GachaSellId = 8, PriceType = (int)CostType.Crystal, DrawTimes = 10,
        Type = (int)GachaItemType.Titem, PickupList = { 13 }
    };

    public static List<Banner> CreateData(IEnumerable<Offer> offers)
    {
        var banners = offers.Where(IsSoldHere).GroupBy(static offer => offer.GachaId)
            .Select(static sells => new Banner([.. sells.Select(static offer => new ApiGacha(offer, isDisable: false))]))
            .ToList();
        if (!banners.Exists(static banner => banner.GachaId is BeginnerGachaId or MaterialGachaId))
            banners.Add(new([new(UsedMaterialGacha, isDisable: true)]));
        banners.RemoveAll(IsHidden);
        return [.. banners.OrderByDescending(static banner => MasterData.GetMGacha(banner.GachaId)!.Priority)];
    }

    /// <summary>Fills the banners. While the beginner's gacha is offered, it is the only one.</summary>
    public void CreateBannerData(ResponseGet response, IReadOnlyDictionary<string, object?> arguments)
    {
        var first = response.GachaList.Where(static offer => offer.GachaId == BeginnerGachaId).ToList();
        Banners = CreateData(first is [] ? response.GachaList : first);
        if (Banners is [])
            throw new InvalidOperationException("ガチャデータがない");
        if (first is not [] || !arguments.ContainsKey(DATA_KEY_GACHA_ID))
            return;
        var index = IndexOf(arguments.GetGachaID());
        GachaNotFound = index < 0 && !arguments.ContainsKey(DATA_KEY_NOT_FIND_PERMISSION);
        if (index >= 0)
            DrawIndex = index;
    }

    public void CreateBannerData(ResponseDraw response) => Banners = CreateData(response.GachaList);

    public void CreateBannerData(Api.Soul.ResponseTrade response) => Banners = CreateData(response.GachaList);

    /// <summary>The index of a gacha's banner; −1 if it has none.</summary>
    public int IndexOf(int gachaId) => Banners.FindIndex(banner => banner.GachaId == gachaId);

    public Banner? BannerOf(int gachaId) => Banners.Find(banner => banner.GachaId == gachaId);

    public bool IsExistBanners(ApiGacha entry) => Banners.Exists(banner => banner.ApiGachas.Exists(entry.IsSame));

    public int GetCurrentSoulPoint(int gachaId) => BannerOf(gachaId)?.SoulPoint ?? -1;

    /// <summary>
    /// Whether the gacha's scene sells an entry. Draws for an event's medals are sold in that event's shop.
    /// </summary>
    static bool IsSoldHere(Offer offer)
    {
        if (MasterData.GetMGachaSell(offer.GachaSellId) is { } sell && MasterData.GetMGacha(offer.GachaId) is not null)
            return sell.CostType != (int)CostType.EventPoint;
        Log.Warn($"The server offers the sell {offer.GachaSellId} of gacha {offer.GachaId}, which the master data don't have.");
        return false;
    }

    /// <summary>Whether a banner is hidden because it is shown only to players who have its ticket.</summary>
    static bool IsHidden(Banner banner) =>
        banner.ApiGachas is [{ CostType: CostType.Ticket } only]
        && MasterData.GetMGachaTicket(only.GachaTicketId) is { Hide: 1 } && only.CostValue() == 0;
}
