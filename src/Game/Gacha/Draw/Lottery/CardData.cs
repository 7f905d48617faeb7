namespace Nerith.Gacha;

public sealed partial class GachaProduction
{
    /// <summary>The colour that stands for a prize's rarity.</summary>
    public enum ProductionType { Normal, Gold, Rainbow }

    /// <summary>The first and the last colour of a shard, as R (rainbow), G (gold) or W (white).</summary>
    public enum ProductionFragmentType { ColorRR, ColorGR, ColorWR, ColorGG, ColorWG, ColorWW }

    /// <param name="isRebirth">Whether the prize hides its rarity at first.</param>
    public static ProductionType GetProductionType(int rarity, bool isRebirth = false) => rarity switch
    {
        _ when isRebirth => ProductionType.Normal,
        < 2 => ProductionType.Normal,
        2 => ProductionType.Gold,
        _ => ProductionType.Rainbow
    };

    public static ProductionType ProductionToFirstProductionFragment(ProductionFragmentType pair) => pair switch
    {
        ProductionFragmentType.ColorRR => ProductionType.Rainbow,
        ProductionFragmentType.ColorGR or ProductionFragmentType.ColorGG => ProductionType.Gold,
        _ => ProductionType.Normal
    };

    public static ProductionType ProductionToLastProductionFragment(ProductionFragmentType pair) => pair switch
    {
        <= ProductionFragmentType.ColorWR => ProductionType.Rainbow,
        <= ProductionFragmentType.ColorWG => ProductionType.Gold,
        _ => ProductionType.Normal
    };

    /// <summary>One prize, and the colours that its shard shows before it reveals the rarity.</summary>
    public sealed class CardData
    {
        /// <summary>For each rarity the colours that a shard may show, with their chances in percent.</summary>
        static readonly (ProductionFragmentType Pair, int Weight)[]
            RFragmentColorRateDic =
                [(ProductionFragmentType.ColorRR, 70), (ProductionFragmentType.ColorGR, 15),
                    (ProductionFragmentType.ColorWR, 15)],
            GFragmentColorRateDic = [(ProductionFragmentType.ColorGG, 85), (ProductionFragmentType.ColorWG, 15)],
            WFragmentColorRateDic = [(ProductionFragmentType.ColorWW, 100)];

        /// <param name="roll">Gives a number from 0 to 99.</param>
        public CardData(GachaItemType type, int id, ProductionType color, Func<int> roll)
        {
            Type = type;
            Id = id;
            ProductionType = color;
            ProductionFragmentIndividualType = GetProductionFragmentType(color, roll());
            // While all shards are shown together, this one ends in the colour with which its own reveal begins.
            ProductionFragmentReviveType =
                GetProductionFragmentType(ProductionToFirstProductionFragment(ProductionFragmentIndividualType), roll());
        }

        public GachaItemType Type { get; }
        public int Id { get; }
        public ProductionType ProductionType { get; }
        public bool NewCard { get; init; }
        public bool IsPickUp { get; init; }

        /// <summary>The colours of its shard while all shards are shown together.</summary>
        public ProductionFragmentType ProductionFragmentReviveType { get; set; }

        /// <summary>The colours of its shard in its own reveal.</summary>
        public ProductionFragmentType ProductionFragmentIndividualType { get; set; }

        public bool IsRankup => ProductionToFirstProductionFragment(ProductionFragmentReviveType)
            != ProductionToLastProductionFragment(ProductionFragmentReviveType);

        public bool IsRainbow => ProductionType == ProductionType.Rainbow;

        public bool HasMovingStill => Type == GachaItemType.Card && GameDefine.SHOW_SKELETAL_LIST.Contains(Id);

        public static ProductionFragmentType GetProductionFragmentType(ProductionType color, int roll)
        {
            var rates = GetFragmentColorRateDic(color);
            var index = RandomDraws.IndexOf(roll, rates.Select(static rate => rate.Weight));
            return index >= 0 ? rates[index].Pair : ProductionFragmentType.ColorWW;
        }

        public string GetRankupPath() =>
            PathOf(DrawNames.Pieces.Rankup(Type == GachaItemType.Character, GetFragmentRank()));

        /// <summary>Shows the colour of a rainbow prize from the start, not only when it is revealed.</summary>
        public void SetProductionRainbow()
        {
            if (IsRainbow)
                ProductionFragmentReviveType = ProductionFragmentIndividualType = ProductionFragmentType.ColorRR;
        }

        static (ProductionFragmentType Pair, int Weight)[] GetFragmentColorRateDic(ProductionType color) => color switch
        {
            ProductionType.Rainbow => RFragmentColorRateDic,
            ProductionType.Gold => GFragmentColorRateDic,
            _ => WFragmentColorRateDic
        };

        string GetFragmentRank() => ProductionFragmentIndividualType switch
        {
            ProductionFragmentType.ColorWW => "0_0",
            ProductionFragmentType.ColorGG => "0_1",
            ProductionFragmentType.ColorRR => "0_2",
            ProductionFragmentType.ColorWG => "1",
            ProductionFragmentType.ColorGR => "2",
            _ => "3"
        };
    }
}
