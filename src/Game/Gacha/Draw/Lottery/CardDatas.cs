using Nerith.Api.Gacha;

namespace Nerith.Gacha;

public sealed partial class GachaProduction
{
    /// <summary>
    /// Lists the cards and characters of a draw, and chooses teasers by chance. Units without a master row are left
    /// out.
    /// </summary>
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
    /// The prizes of a draw and the teasers that are played before them. Each teaser makes the next one more likely.
    /// None has an effect on the prizes.
    /// </summary>
    public sealed class CardDatas
    {
        /// <summary>
        /// The loading animation and the colour of the gathered light that appear only before a rainbow prize.
        /// </summary>
        const int Certain = 3;

        readonly List<CardData> cardDatas = [];

        public IReadOnlyList<CardData> Units => cardDatas;

        public bool IsTen => cardDatas.Count > 1;

        /// <summary>The number of the loading animation, from 0 to 3.</summary>
        public int LoadingDirect { get; set; }

        /// <summary>Whether the heroine at the gate rejoices instead of smiling.</summary>
        public bool GateMotionDirect { get; set; }

        /// <summary>Whether the warp is golden.</summary>
        public bool WarpEffectDirect { get; set; }

        /// <summary>Whether a wink takes the place of the warp.</summary>
        public bool WinkDirect { get; set; }

        /// <summary>The colour of the light that the crystal gathers: 0 white, 1 gold, 2 purple, 3 rainbow.</summary>
        public int CommonEffectDirect { get; set; }

        /// <summary>Whether a scene with two heroines replaces the prayer.</summary>
        public bool DuoDirect { get; set; }

        /// <summary>
        /// The colour of the flash after the prayer, always that of the rarest prize: 0 white, 1 gold, 2 rainbow.
        /// </summary>
        public int CommonPrayerEffectDirect { get; set; }

        /// <summary>Whether any shard changes to a better colour while all are shown together.</summary>
        public bool ReviveDirect => cardDatas.Exists(static unit => unit.IsRankup);

        public void CardAdd(CardData unit) => cardDatas.Add(unit);

        public void CardClear() => cardDatas.Clear();

        /// <summary>Chooses the teasers by chance.</summary>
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

            var glimpse = roll();
            WarpEffectDirect = GateMotionDirect || glimpse < rates.WarpEffectDirect;
            WinkDirect = GateMotionDirect && (LoadingDirect == Certain || glimpse < rates.WinkEffectDirect);
            DebugLog.Log(LogMode.Gacha,
                $"GchaProduction:: {LoadingDirect}, {GateMotionDirect}, {WarpEffectDirect}, {WinkDirect}, {rates.WinkEffectDirect}");

            var afterWarp = WarpEffectDirect ? 1 : 0;
            var promised = WinkDirect ? 2 : afterWarp;
            var isRaised = roll() <= rates.CommonEffectDirect[promised];
            CommonEffectDirect = LoadingDirect == Certain ? Certain : promised + (isRaised ? 1 : 0);
            DebugLog.Log(LogMode.Gacha, $"GchaProduction:: {CommonEffectDirect}, {WarpEffectDirect}, {WinkDirect}");

            DuoDirect = cardDatas.Exists(static unit => unit.IsPickUp) && roll() < rates.DuoDirect;
            CommonPrayerEffectDirect = cardDatas.Select(static unit => (int)unit.ProductionType).DefaultIfEmpty().Max();
        }
    }
}
