using Nerith.Api.DataReward;
using Nerith.Date;

namespace Nerith.Rules;

/// <summary>What an outing brings with the presents that were given on it.</summary>
public sealed class OutingDay(MasterTables master, MDating outing, IReadOnlyList<(MDatingItem Item, int Count)> presents)
{
    readonly MDatingSpot spot = master.Get<MDatingSpot>(outing.SpotId);

    /// <summary>The heroine's satisfaction, from which the chances of the result follow.</summary>
    public int Evaluation => presents.Sum(given => given.Count * OutingRules.Evaluation(IsFavorite(given.Item)));

    public int SpotExp =>
        spot.SpotExp + presents.Sum(given => given.Count * OutingRules.SpotExp(IsFavorite(given.Item)));

    public int HeroineExp => spot.HeroineExp;

    /// <summary>The rewards of the place, and those for each present.</summary>
    public IEnumerable<Reward> Rewards =>
    [
        .. spot.Money > 0 ? [new Reward { RewardType = (int)eRewardTypes.Money, Quantity = spot.Money }] : (Reward[])[],
        .. spot.Slots().Named(),
        .. presents.SelectMany(given => Enumerable.Repeat(given.Item, given.Count))
            .SelectMany(static item => item.Slots().Named())
    ];

    /// <summary>What the heroine gives in return: a memento and something useful. Either may be null.</summary>
    public (MHeroineMemorabilia? Memento, Reward? Thanks) ReturnFor(DateResultRank rank, IRandom random)
    {
        var id = OutingRules.ToIDList(outing.DatingReturnMemorabiliaIds).ElementAtOrDefault((int)rank);
        if (master.Find<MDatingReturnMemorabilia>(id) is not { } row)
            return (null, null);
        var memento = row.ReturnMemorabiliaIdArray.Count > 0
            ? master.Find<MHeroineMemorabilia>(random.Pick(row.ReturnMemorabiliaIdArray)) : null;
        return (memento, master.Find<MDatingReturnReward>(row.DatingReturnRewardId)?.Draw(random));
    }

    bool IsFavorite(MDatingItem item) => OutingRules.IsFavorite(item.Favorite, outing.HeroineId);
}
