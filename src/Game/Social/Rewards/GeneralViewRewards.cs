namespace Nerith.UI;

/// <summary>What the screens that hand out rewards are given.</summary>
public static class GeneralViewRewards
{
    public sealed record AwakeElement(eRewardTypes reward_type, int reward_id, int reward_quantity)
    {
        public static AwakeElement Of(Api.DataReward.Reward reward) =>
            new((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);
    }

    /// <summary>Rewards in the order in which they are shown; equal ones stay apart.</summary>
    public sealed class AwakeData
    {
        public AwakeData() { }

        public AwakeData(eRewardTypes type, int id, int quantity) => Add(type, id, quantity);

        public List<AwakeElement> AwakeElements { get; } = [];

        /// <summary>Whether some of them did not fit and went to the present box.</summary>
        public bool InPresentBox { get; set; }

        public void Add(eRewardTypes type, int id, int quantity) => AwakeElements.Add(new AwakeElement(type, id, quantity));

        /// <summary>Takes out what is shown elsewhere. False when there is none of it.</summary>
        public bool Subtract(eRewardTypes type, int id, int quantity)
        {
            // Of these there is one kind, whatever id a reward gives it.
            var isPlain = type is eRewardTypes.Money or eRewardTypes.RankMedal or eRewardTypes.FriendPoint;
            var index = AwakeElements.FindIndex(gain => gain.reward_type == type && (isPlain || gain.reward_id == id));
            if (index < 0)
                return false;
            if (AwakeElements[index].reward_quantity - quantity is > 0 and var left)
                AwakeElements[index] = AwakeElements[index] with { reward_quantity = left };
            else
                AwakeElements.RemoveAt(index);
            return true;
        }
    }
}
