using Nerith.Api.DataReward;

namespace Nerith.Rules;

/// <summary>What a quest pays for its first clear.</summary>
public static class QuestRewards
{
    /// <summary>The three places of a row, also the empty ones; without a row all are empty.</summary>
    public static Reward[] Slots(this MQuestReward? row) => row is null ? [new(), new(), new()] :
    [
        new() { RewardType = row.RewardType1, RewardId = row.RewardId1, Quantity = row.RewardQuantity1 },
        new() { RewardType = row.RewardType2, RewardId = row.RewardId2, Quantity = row.RewardQuantity2 },
        new() { RewardType = row.RewardType3, RewardId = row.RewardId3, Quantity = row.RewardQuantity3 }
    ];

    /// <summary>Those of its places that hold anything. Money and free crystals have the id 0, so that tells nothing.</summary>
    public static List<Reward> Rewards(this MQuestReward? row) =>
        [.. row.Slots().Where(static reward => reward is { RewardType: not (int)eRewardTypes.None, Quantity: > 0 })];
}
