using Nerith.Api.DataReward;
using Nerith.Api.Ranking;

namespace Nerith.General;

/// <summary>The rewards of a ranking: for final places, and for reached points.</summary>
public sealed class RankingRewardData
{
    /// <param name="response">The server's rewards for places. If it is null or empty, those in the master data are
    /// used.</param>
    public RankingRewardData(ResponseGetRewardList? response, int eventId)
    {
        var rewards = MasterData.GetMRankingRewardAll().Where(row => row.EventId == eventId);
        RankingRewardList = response is { RankingRewardList: { Count: > 0 } lines }
            ? [.. lines.Select(static line => new RankingRewardOneData(line))]
            : [.. rewards.Select(static row => new RankingRewardOneData(row))];
        PointRewardList = [.. MasterData.Tables.RankPointRewardsOf(eventId)
            .Select(static row => new RankingRewardOneData(row))];
    }

    public IReadOnlyList<RankingRewardOneData> RankingRewardList { get; }
    public IReadOnlyList<RankingRewardOneData> PointRewardList { get; }
}

/// <param name="Upper">The best place that wins the rewards, or the points for them.</param>
/// <param name="Lower">The worst place that wins them, or the same points.</param>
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

    /// <summary>Whether a place wins the rewards.</summary>
    public bool IsWonBy(int order) => Upper <= order && order <= Lower;

    static Reward Of(int type, int id, int quantity) => new() { RewardType = type, RewardId = id, Quantity = quantity };
}
