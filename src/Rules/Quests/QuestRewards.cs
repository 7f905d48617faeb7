using Nerith.Api.DataReward;

namespace Nerith.Rules;

/// <summary>What a quest pays for its first clear.</summary>
public static class QuestRewards
{
    /// <summary>Those of its places that hold anything. Money and free crystals have the id 0, so that tells nothing.</summary>
    public static List<Reward> Rewards(this MQuestReward? row) =>
        [.. row.Slots().Where(static reward => reward is { RewardType: not (int)eRewardTypes.None, Quantity: > 0 })];
}
