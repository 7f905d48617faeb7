using Nerith.Api.DataReward;
using Nerith.Api.Ranking;

namespace Nerith.General;

/// <summary>What the places of a ranking win, and what the points on the way bring.</summary>
public sealed class RankingRewardData
{
    /// <param name="response">Its lines count; without any, those of the event in the master data do.</param>
    public RankingRewardData(ResponseGetRewardList? response, int eventId)
    {
        var places = MasterData.GetMRankingRewardAll().Where(row => row.EventId == eventId);
        RankingRewardList = response is { RankingRewardList: { Count: > 0 } lines }
            ? [.. lines.Select(static line => new RankingRewardOneData(line))]
            : [.. places.Select(static row => new RankingRewardOneData(row))];
        PointRewardList = [.. MasterData.Tables.RankPointRewardsOf(eventId).Select(static row => new RankingRewardOneData(row))];
    }

    public IReadOnlyList<RankingRewardOneData> RankingRewardList { get; }
    public IReadOnlyList<RankingRewardOneData> PointRewardList { get; }
}

/// <param name="Upper">The best rank that wins this, or the points that do.</param>
/// <param name="Lower">The worst rank, or the points again.</param>
public sealed record RankingRewardOneData(int Upper, int Lower, IReadOnlyList<Reward> Rewards)
{
    public RankingRewardOneData(RankingReward line)
        : this(line.Upper, line.Lower, [Of(line.ItemType, line.ItemId, line.Quantity)]) { }

    public RankingRewardOneData(MRankingReward row) : this(row.Upper, row.Lower,
    [
        Of(row.ItemType1, row.ItemId1, row.Quantity1),
        Of(row.ItemType2, row.ItemId2, row.Quantity2),
        Of(row.ItemType3, row.ItemId3, row.Quantity3)
    ]) { }

    public RankingRewardOneData(MRankPointReward row)
        : this(row.EventPoint, row.EventPoint, [Of(row.RewardType, row.RewardId, row.RewardQuantity)]) { }

    /// <summary>Whether an order is among the ranks that win this.</summary>
    public bool IsWonBy(int order) => Upper <= order && order <= Lower;

    static Reward Of(int type, int id, int quantity) => new() { RewardType = type, RewardId = id, Quantity = quantity };
}
