using Nerith.Api.DataReward;

namespace Nerith.Rules;

/// <summary>What a quest pays for its first clear.</summary>
public static class QuestRewards
{
    /// <summary>
    /// The rewards of a row, without empty slots. Money and free crystals have the id 0, so the id does not tell.
    /// </summary>
    public static List<Reward> Rewards(this MQuestReward? row) =>
        [.. row.Slots().Where(static reward => reward is { RewardType: not (int)eRewardTypes.None, Quantity: > 0 })];
}
