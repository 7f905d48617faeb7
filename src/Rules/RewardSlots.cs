using Nerith.Api.DataReward;
using Nerith.Master;

namespace Nerith.Rules;

/// <summary>
/// Rewards that a row names in numbered columns: RewardType1, RewardId1, RewardQuantity1 and so on. The lists have all
/// slots of the row; an empty one has the type 0.
/// </summary>
public static class RewardSlots
{
    public static Reward[] Slots(this ITwoRewards row)
    {
        List<Reward> rewards =
        [
            Slot(row.RewardType1, row.RewardId1, row.RewardQuantity1),
            Slot(row.RewardType2, row.RewardId2, row.RewardQuantity2)
        ];
        if (row is IThreeRewards three)
            rewards.Add(Slot(three.RewardType3, three.RewardId3, three.RewardQuantity3));
        if (row is ISixRewards six)
        {
            rewards.Add(Slot(six.RewardType4, six.RewardId4, six.RewardQuantity4));
            rewards.Add(Slot(six.RewardType5, six.RewardId5, six.RewardQuantity5));
            rewards.Add(Slot(six.RewardType6, six.RewardId6, six.RewardQuantity6));
        }
        return [.. rewards];
    }

    /// <summary>The three slots of a quest's rewards. Without a row, all of them are empty.</summary>
    public static Reward[] Slots(this MQuestReward? row) => ((ITwoRewards)(row ?? new())).Slots();

    static Reward Slot(int type, int id, int quantity) =>
        new() { RewardType = type, RewardId = id, Quantity = quantity };
}
