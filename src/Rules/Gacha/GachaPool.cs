using Nerith.Gacha;
using static System.FormattableString;

namespace Nerith.Rules;

/// <summary>A pool of prizes with their weights, and how many of a sell's draws come from it.</summary>
public sealed record GachaPool(int LotGroupNo, IReadOnlyList<GachaPrize> Prizes, int Count)
{
    readonly int weight = Prizes.Sum(static prize => prize.Weight);

    public GachaItemType Kind => Prizes[0].Type.ToGachaItemType() ?? GachaItemType.Titem;

    /// <summary>The rarest first.</summary>
    public IEnumerable<IGrouping<int, GachaPrize>> ByRarity =>
        Prizes.GroupBy(static prize => prize.Rarity).OrderByDescending(static group => group.Key);

    /// <summary>
    /// The rarity that every draw from the pool has at least, as players read it; null if the lowest can come.
    /// </summary>
    public string? Guarantee
    {
        get
        {
            var least = Prizes.Min(static prize => prize.Rarity);
            if (least <= 1)
                return null;
            var isOnlyOne = Prizes.All(prize => prize.Rarity == least);
            return isOnlyOne ? NameOf(least) : $"{NameOf(least)}以上";
        }
    }

    /// <summary>Characters count stars and cards have letters; items have no rarity.</summary>
    public string NameOf(int rarity) =>
        Kind switch { GachaItemType.Character => $"★{rarity}", GachaItemType.Card => $"{(eCardRarity)rarity}", _ => "" };

    public GachaPrize Draw(IRandom random) => random.Pick(Prizes, static prize => prize.Weight);

    /// <summary>The chance of drawing any of these prizes, as players read it.</summary>
    public string RateOf(params IEnumerable<GachaPrize> prizes) =>
        Invariant($"{100.0 * prizes.Sum(static prize => prize.Weight) / weight:F2}%");
}

/// <summary>A prize of a gacha, with its weight in the draw.</summary>
/// <param name="Rarity">Items have none, which is 0.</param>
public sealed record GachaPrize(eRewardTypes Type, int Id, int Quantity, int Weight, int Rarity, string Name)
{
    internal static GachaPrize Of(MasterTables master, MGachaLot lot)
    {
        var (rarity, name) = (eRewardTypes)lot.Type switch
        {
            eRewardTypes.Character when master.Find<MCharacter>(lot.TargetId) is { } row =>
                (row.Rare, Named(row.HeroineId, row.Name)),
            eRewardTypes.Card when master.Find<MCard>(lot.TargetId) is { } row =>
                (row.Rare, Named(row.HeroineId, row.Name)),
            eRewardTypes.Item => (0, $"{master.Get<MItem>(lot.TargetId).Name} ×{lot.Quantity}"),
            _ => throw new InvalidDataException($"The lot {lot.Id} of the gachas names no character, card or item.")
        };
        return new((eRewardTypes)lot.Type, lot.TargetId, lot.Quantity, lot.Heavy, rarity, name);

        string Named(int heroineId, string unit) => $"{master.Get<MHeroine>(heroineId).PersonalName} {unit}";
    }
}
