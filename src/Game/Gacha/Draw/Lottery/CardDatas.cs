using Nerith.Api.Gacha;

namespace Nerith.Gacha;

public sealed partial class GachaProduction
{
    /// <summary>The cards and characters of a draw, with teasers by chance. Those without a master row are left out.</summary>
    public static CardDatas CreateCardDatas(ResponseDraw draw, int gachaId, Func<int> roll)
    {
        var featured = MasterData.GetMGachaFeaturedAll().Where(row => row.GachaId == gachaId).ToList();
        var datas = new CardDatas();
        foreach (var (type, id, rarity, isNew) in UnitsOf(draw))
            datas.CardAdd(new CardData(type, id, GetProductionType(rarity), roll)
            {
                NewCard = isNew,
                IsPickUp = featured.Exists(row => row.PickupTargetId == id && row.Type == (int)type)
            });
        datas.CreateProb(roll);
        return datas;
    }

    public static bool IsHighRarity(ResponseDraw draw) =>
        UnitsOf(draw).Any(static unit => GetProductionType(unit.Rarity) == ProductionType.Rainbow);

    static IEnumerable<(GachaItemType Type, int Id, int Rarity, bool IsNew)> UnitsOf(ResponseDraw draw)
    {
        foreach (var shown in draw.ResultList.SelectMany(static result => result.DisplayList))
        {
            var id = shown.ResultData.RewardId;
            var (type, rarity) = (eRewardTypes)shown.ResultData.RewardType switch
            {
                eRewardTypes.Card => (GachaItemType.Card, MasterData.GetMCard(id)?.Rare),
                eRewardTypes.Character => (GachaItemType.Character, MasterData.GetMCharacter(id)?.Rare),
                _ => default
            };
            if (rarity is not null)
                yield return (type, id, rarity.Value, shown.IsNew == 1);
        }
    }

    /// <summary>
    /// The prizes of a draw and the teasers before them. Each teaser makes the next more likely, and none changes what was drawn.
    /// </summary>
    public sealed class CardDatas
    {
        /// <summary>The loading animation, and the colour of the facet, that only a rainbow prize can bring.</summary>
        const int Certain = 3;

        readonly List<CardData> cardDatas = [];

        public IReadOnlyList<CardData> Units => cardDatas;

        public bool IsTen => cardDatas.Count > 1;

        /// <summary>The loading animation, from 0 to 3.</summary>
        public int LoadingDirect { get; set; }

        /// <summary>Whether she rejoices at the gate.</summary>
        public bool GateMotionDirect { get; set; }

        /// <summary>Whether the warp is golden.</summary>
        public bool WarpEffectDirect { get; set; }

        /// <summary>Whether a wink takes the place of the warp.</summary>
        public bool WinkDirect { get; set; }

        /// <summary>The light that the facet gathers: white, gold, purple, rainbow.</summary>
        public int CommonEffectDirect { get; set; }

        /// <summary>Whether two heroines take the place of the prayer.</summary>
        public bool DuoDirect { get; set; }

        /// <summary>The flash that ends the prayer, which never lies: white, gold, rainbow.</summary>
        public int CommonPrayerEffectDirect { get; set; }

        /// <summary>Whether any shard cracks into a better colour while all are seen together.</summary>
        public bool ReviveDirect => cardDatas.Exists(static unit => unit.IsRankup);

        public void CardAdd(CardData unit) => cardDatas.Add(unit);

        public void CardClear() => cardDatas.Clear();

        /// <param name="roll">Gives a number from 0 to 99.</param>
        public void CreateProb(Func<int> roll)
        {
            var rainbow = cardDatas.Find(static unit => unit.IsRainbow);
            var rates = rainbow is null ? GachaProbabilityParam.WithoutRainbow : GachaProbabilityParam.WithRainbow;

            var loading = roll();
            LoadingDirect = Array.FindIndex(rates.LoadingDirect, bound => loading <= bound);
            if (LoadingDirect == Certain)
                rainbow!.SetProductionRainbow();
            GateMotionDirect = LoadingDirect == 1 ? roll() < rates.GateMotionDirect : LoadingDirect > 1;

            var way = roll();
            WarpEffectDirect = GateMotionDirect || way < rates.WarpEffectDirect;
            WinkDirect = GateMotionDirect && (LoadingDirect == Certain || way < rates.WinkEffectDirect);
            DebugLog.Log(LogMode.Gacha, $"GchaProduction:: {LoadingDirect}, {GateMotionDirect}, {WarpEffectDirect}, {WinkDirect}, {rates.WinkEffectDirect}");

            var promised = WinkDirect ? 2 : WarpEffectDirect ? 1 : 0;
            var isRaised = roll() <= rates.CommonEffectDirect[promised];
            CommonEffectDirect = LoadingDirect == Certain ? Certain : promised + (isRaised ? 1 : 0);
            DebugLog.Log(LogMode.Gacha, $"GchaProduction:: {CommonEffectDirect}, {WarpEffectDirect}, {WinkDirect}");

            DuoDirect = cardDatas.Exists(static unit => unit.IsPickUp) && roll() < rates.DuoDirect;
            CommonPrayerEffectDirect = cardDatas.Select(static unit => (int)unit.ProductionType).DefaultIfEmpty().Max();
        }
    }
}
