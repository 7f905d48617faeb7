namespace Nerith.UI;

/// <summary>What the screens that hand out rewards are given.</summary>
public static class GeneralViewRewards
{
    public sealed record AwakeElement(eRewardTypes reward_type, int reward_id, int reward_quantity);

    /// <summary>Rewards in the order in which they are shown; equal ones stay apart.</summary>
    public sealed class AwakeData
    {
        public List<AwakeElement> AwakeElements { get; } = [];

        /// <summary>Whether some of them did not fit and went to the present box.</summary>
        public bool InPresentBox { get; set; }

        public void Add(eRewardTypes type, int id, int quantity) => AwakeElements.Add(new AwakeElement(type, id, quantity));
    }
}
