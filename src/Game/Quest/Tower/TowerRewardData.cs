using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>What a floor pays when it is won.</summary>
public sealed class TowerRewardData(MTowerHierarchy? data)
{
    /// <summary>What a number reads as when its row is missing.</summary>
    public const int ErrorInteger = 0;

    readonly MQuestReward? reward = data is null ? null : MasterData.GetMQuestReward(data.RewardId);

    public int ID => data?.Id ?? ErrorInteger;

    public Reward? Reward1 => Slot(0);
    public Reward? Reward2 => Slot(1);
    public Reward? Reward3 => Slot(2);

    /// <summary>Those of the three that are anything.</summary>
    public IReadOnlyList<Reward> Rewards => field ??=
        [.. new[] { Reward1, Reward2, Reward3 }.OfType<Reward>().Where(static slot => slot.RewardType > 0)];

    public override string ToString() => $"data:{data?.ToString() ?? "null"}";

    /// <summary>Money and free crystals have the id 0.</summary>
    Reward? Slot(int index) =>
        reward.Slots()[index] is ({ RewardId: > 0 } or { RewardType: > 0, Quantity: > 0 }) and var slot ? slot : null;
}
