using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>All that the first clear of a quest pays.</summary>
public sealed class QuestFirstRewardPresenter : UIPresenter<QuestFirstRewardPresenter.Context>
{
    /// <param name="IsClear">Whether the player has got them already.</param>
    public sealed record Context(IReadOnlyList<Reward> Rewards, bool IsClear);

    [Authored] readonly QuestFirstRewardView view = null!;

    /// <summary>Opens the screen for a row of the rewards, unless that is empty.</summary>
    public static void Open(int rewardId, bool isClear)
    {
        if (MasterData.GetMQuestReward(rewardId).Rewards() is [_, ..] rewards)
            MainCanvas.AddQuestFirstRewardView(new(rewards, isClear));
    }

    protected override void OnAwake(Context data) => view.CreateList(data.Rewards, data.IsClear);
}

/// <summary>Lists the rewards for clearing a quest for the first time.</summary>
public sealed class QuestFirstRewardView : UIView
{
    [Authored] readonly QuestRewardIcon defaultRewardObject = null!;

    public void CreateList(IEnumerable<Reward> rewards, bool isClear)
    {
        foreach (var reward in rewards.Where(static reward => reward is { RewardType: > 0, Quantity: > 0 }))
            defaultRewardObject.Another().Show(reward, isClear);
    }
}
