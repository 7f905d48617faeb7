namespace Nerith.UI;

/// <summary>The rewards that a reward screen is opened with.</summary>
public static class GeneralViewRewards
{
    public sealed record AwakeElement(eRewardTypes reward_type, int reward_id, int reward_quantity)
    {
        public static AwakeElement Of(Api.DataReward.Reward reward) =>
            new((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);
    }

    /// <summary>Rewards in the order in which they are shown. Equal ones are not combined.</summary>
    public sealed class AwakeData
    {
        public AwakeData() { }

        public AwakeData(eRewardTypes type, int id, int quantity) => Add(type, id, quantity);

        public List<AwakeElement> AwakeElements { get; } = [];

        /// <summary>Whether some rewards exceeded the limit of the inventory and went to the present box.</summary>
        public bool InPresentBox { get; set; }

        public void Add(eRewardTypes type, int id, int quantity) =>
            AwakeElements.Add(new AwakeElement(type, id, quantity));

        /// <summary>Removes an amount of a reward that is shown elsewhere.</summary>
        /// <returns>Whether the list had that reward.</returns>
        public bool Subtract(eRewardTypes type, int id, int quantity)
        {
            // There is only one kind of each of these, so the id doesn't matter.
            var isPlain = type is eRewardTypes.Money or eRewardTypes.RankMedal or eRewardTypes.FriendPoint;
            var index = AwakeElements.FindIndex(gain => gain.reward_type == type && (isPlain || gain.reward_id == id));
            if (index < 0)
                return false;
            var left = AwakeElements[index].reward_quantity - quantity;
            if (left > 0)
                AwakeElements[index] = AwakeElements[index] with { reward_quantity = left };
            else
                AwakeElements.RemoveAt(index);
            return true;
        }
    }
}
