using Nerith.Gacha;

namespace Nerith.Rules;

/// <summary>
/// What the gachas hold and how likely it is. The server draws from the same pools whose rates the game shows.
/// </summary>
public static class GachaRules
{
    public const int BeginnerGachaId = 1, MaterialGachaId = 5;

    public static IEnumerable<MGachaSell> SellsOf(this MasterTables master, int gachaId) =>
        master.Rows<MGachaSell>().Where(sell => sell.GachaId == gachaId);

    /// <summary>The pools of a sell, in the order in which they are drawn from.</summary>
    public static IReadOnlyList<GachaPool> PoolsOf(this MasterTables master, MGachaSell sell) =>
        [.. master.Derive(static tables => new Pools(tables)).BySet[sell.GachaLotsetGroupNo]];

    public static int DrawTimesOf(this MasterTables master, MGachaSell sell) =>
        master.PoolsOf(sell).Sum(static pool => pool.Count);

    /// <summary>
    /// Whether a gacha promises that a prize is likelier than others of its rarity. The beginners' gacha pictures
    /// characters without such a promise.
    /// </summary>
    public static bool IsFeatured(this MasterTables master, int gachaId, GachaPrize prize) => gachaId != BeginnerGachaId
        && master.Rows<MGachaFeatured>().Any(row => row.GachaId == gachaId && row.PickupTargetId == prize.Id
            && (GachaItemType)row.Type == prize.Type.ToGachaItemType());

    public static List<GachaPrize> Draw(this MasterTables master, MGachaSell sell, IRandom random) =>
        [.. master.PoolsOf(sell).SelectMany(pool => Enumerable.Range(0, pool.Count).Select(_ => pool.Draw(random)))];

    /// <summary>
    /// The rewards that a gacha's points buy. A slot whose reward cannot be traded is left out; the others keep their
    /// numbers.
    /// </summary>
    public static List<GachaBonusData> BonusesOf(this MasterTables master, int gachaId)
    {
        if (master.Find<MGachaBonus>(master.Find<MGacha>(gachaId)?.GachaBonusId ?? 0) is not { } row)
            return [];
        int[] prices = [row.SoulPoint1, row.SoulPoint2, row.SoulPoint3];
        var slots = row.Slots().Select((slot, index) =>
            new GachaBonusData(index + 1, (eRewardTypes)slot.RewardType, slot.RewardId, slot.Quantity, prices[index]));
        return [.. slots.Where(static slot => IsEnableTradeType(slot.RewardType))];
    }

    public static bool IsEnableTradeType(eRewardTypes type) => type.ToGachaItemType() is not null;

    sealed class Pools(MasterTables master)
    {
        public ILookup<int, GachaPool> BySet { get; } = master.Rows<MGachaLotset>()
            .GroupJoin(master.Rows<MGachaLot>(), static set => set.GachaLotGroupNo, static lot => lot.GroupNo, (set, lots) =>
                (set.GroupNo, Pool: new GachaPool(set.GachaLotGroupNo,
                    [.. lots.Select(lot => GachaPrize.Of(master, lot))], set.Count)))
            .ToLookup(static entry => entry.GroupNo, static entry => entry.Pool);
    }
}

/// <summary>A reward that comes with a number of draws.</summary>
/// <param name="TargetNo">Its slot in the gacha's bonus row, from 1 to 3.</param>
public sealed record GachaBonusData(int TargetNo, eRewardTypes RewardType, int Id, int RewardQuantity, int SoulPoint);
