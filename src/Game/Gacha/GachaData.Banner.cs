using Offer = Nerith.Api.Gacha.Gacha;

namespace Nerith.Gacha;

public sealed partial class GachaData
{
    /// <summary>One gacha, with its entries in the server's order. It has at least one.</summary>
    public sealed class Banner(List<ApiGacha> entries)
    {
        public List<ApiGacha> ApiGachas => entries;

        public int GachaId => entries[0].GachaId;
        public GachaItemType Type => entries[0].Type;
        public CostType CostType => entries[0].CostType;
        public IReadOnlyList<int> Pickups => entries[0].Pickups;
        public int SoulPoint => entries[0].SoulPoint;
        public DateTime CloseAt => entries[0].CloseAt;
        public bool IsNew => entries[0].IsNew;
        public string Name => Type.Name();

        /// <summary>
        /// The master rows of the characters, cards or items that it features, in the server's order.
        /// </summary>
        public IEnumerable<MGachaFeatured> Featured => Pickups
            .Select(id => MasterData.GetMGachaFeaturedAll()
                .LastOrDefault(row => row.GachaId == GachaId && row.PickupTargetId == id))
            .OfType<MGachaFeatured>();
    }

    /// <summary>An entry of a gacha: a number of draws for a price.</summary>
    public sealed class ApiGacha(Offer offer, bool isDisable)
    {
        public Offer Offer => offer;
        public int GachaId => offer.GachaId;
        public int GachaSellId => offer.GachaSellId;
        public int GachaTicketId => offer.GachaTicketId;
        public GachaItemType Type => (GachaItemType)offer.Type;
        public CostType CostType => (CostType)offer.PriceType;
        public int Cost => offer.Price;
        public int DrawTimes => offer.DrawTimes;
        public IReadOnlyList<int> Pickups => offer.PickupList;
        public string Name => offer.Name;
        public int SoulPoint => offer.SoulPoint;
        public bool IsNew => offer.IsNew == 1;

        /// <summary>Whether it can be paid only with crystals that were bought.</summary>
        public bool IsPaid => offer.PaidFlag == 1;

        /// <summary>Whether it is used up for today. It is shown all the same.</summary>
        public bool IsDisable => isDisable;

        /// <summary>When the gacha closes, in UTC.</summary>
        public DateTime CloseAt => DateTime.UnixEpoch.AddSeconds(offer.CloseUnixTime);

        public bool IsValidCloseAt => offer.CloseUnixTime > 0;

        public TimeSpan Remaining => TimeSpan.FromSeconds(TimeEx.SecondsUntil(offer.CloseUnixTime));

        /// <summary>The number of the draw button that offers it, from 1; −1 without a master row.</summary>
        public int GroupNo => MasterData.GetMGachaSell(GachaSellId)?.GroupNo ?? -1;

        public bool IsSame(ApiGacha? other) => other?.Terms == Terms;

        (int, int, GachaItemType, CostType, int, int, bool) Terms =>
            (GachaId, GachaSellId, Type, CostType, Cost, DrawTimes, IsPaid);
    }
}
