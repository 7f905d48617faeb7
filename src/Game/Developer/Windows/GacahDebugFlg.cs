using System.Globalization;
using static Nerith.Gacha.GachaProduction;

namespace Nerith.Gacha;

/// <summary>The variant of each stage of a draw, as its place in the list of choices.</summary>
public sealed class GacahDebugFlg
{
    public static readonly IReadOnlyList<string> E_CARD_TYPE = ["キャラ", "カード"];
    public static readonly IReadOnlyList<string> E_LOADING = ["通常", "期待値小", "期待値中", "確定演出あり"];
    public static readonly IReadOnlyList<string> E_GATE = ["通常", "スマイル"];
    public static readonly IReadOnlyList<string> E_WORP = ["通常", "金"];
    public static readonly IReadOnlyList<string> E_GESTURE_TEASER = ["通常", "ウィンク"];
    public static readonly IReadOnlyList<string> E_PAIR_TEASER = ["通常", "存在"];
    public static readonly IReadOnlyList<string> E_COMMON = ["青", "金", "紫", "虹"];
    public static readonly IReadOnlyList<string> E_PRAYER = ["青", "金", "虹"];
    public static readonly IReadOnlyList<string> E_FRAGMENT = ["虹→虹", "金→虹", "白→金→虹", "金→金", "白→金", "白→白"];
    public static readonly IReadOnlyList<string> E_REVIVE = ["なし", "あり"];

    /// <summary>The id of the drawn character or card, as the player of the tool types it.</summary>
    public string id { get; set; } = "41";

    public int chardType { get; set; }
    public int loading { get; set; }
    public int gate { get; set; }
    public int warp { get; set; }
    public int gestureTeaser { get; set; }
    public int pairTeaser { get; set; }
    public int common { get; set; }
    public int prayer { get; set; }
    public int revive { get; set; }
    public int ReviveType { get; set; }
    public int IndividualType { get; set; }

    public GachaItemType type() => chardType == 0 ? GachaItemType.Character : GachaItemType.Card;

    /// <summary>
    /// Shows the chosen prize and teasers in place of those of a draw. What was drawn stays the player's.
    /// </summary>
    public void Force(CardDatas draw)
    {
        var number = int.Parse(id, CultureInfo.InvariantCulture);
        var exists = type() == GachaItemType.Character
            ? MasterData.GetMCharacter(number) is not null
            : MasterData.GetMCard(number) is not null;
        if (exists)
        {
            var own = (ProductionFragmentType)IndividualType;
            var prize = new CardData(type(), number, ProductionToLastProductionFragment(own), static () => 0);
            // Among the others its shard stays as it is, unless it is to crack there too.
            prize.ProductionFragmentReviveType = revive == 1 ? (ProductionFragmentType)ReviveType
                : CardData.GetProductionFragmentType(ProductionToFirstProductionFragment(own), roll: 0);
            prize.ProductionFragmentIndividualType = own;
            draw.CardClear();
            draw.CardAdd(prize);
        }
        draw.LoadingDirect = loading;
        draw.GateMotionDirect = gate == 1;
        draw.WarpEffectDirect = warp == 1;
        draw.WinkDirect = gestureTeaser == 1;
        draw.DuoDirect = pairTeaser == 1;
        draw.CommonEffectDirect = common;
        draw.CommonPrayerEffectDirect = prayer;
    }
}
