using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>The rewards of a tower floor.</summary>
public sealed class TowerRewardData(MTowerHierarchy? data)
{
    /// <summary>The value of a number if its row is missing.</summary>
    public const int ErrorInteger = 0;

    readonly MQuestReward? reward = data is null ? null : MasterData.GetMQuestReward(data.RewardId);

    public int ID => data?.Id ?? ErrorInteger;

    public Reward? Reward1 => Slot(0);
    public Reward? Reward2 => Slot(1);
    public Reward? Reward3 => Slot(2);

    /// <summary>The rewards that are not empty.</summary>
    public IReadOnlyList<Reward> Rewards => field ??=
        [.. new[] { Reward1, Reward2, Reward3 }.OfType<Reward>().Where(static slot => slot.RewardType > 0)];

    public override string ToString() => $"data:{data?.ToString() ?? "null"}";

    /// <summary>
    /// A reward by its index in the row; null for an empty one. Money and free crystals have the id 0, but a quantity.
    /// </summary>
    Reward? Slot(int index)
    {
        var slot = reward.Slots()[index];
        return slot is { RewardId: > 0 } or { RewardType: > 0, Quantity: > 0 } ? slot : null;
    }
}
