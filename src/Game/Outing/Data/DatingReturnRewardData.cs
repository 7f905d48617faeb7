using Nerith.Api.DataReward;

namespace Nerith.Date;

/// <summary>Two possible rewards. One of them is drawn by weight.</summary>
public sealed class DatingReturnRewardData(MDatingReturnReward? row)
    : DatingRewardRow<MDatingReturnReward>(row, RewardSlots.Slots)
{
    public int Id => Row?.Id ?? 0;
    public int Weight1 => Row?.RewardWeight1 ?? 0;
    public int Weight2 => Row?.RewardWeight2 ?? 0;

    public Reward? GetReward() => Row?.Draw(GameRandom.Instance);
}
